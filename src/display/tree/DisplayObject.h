#pragma once

#include <string>
#include <string_view>

#include "display/tree/EventDispatcher.h"
#include "display/tree/MaskId.h"
#include "platform/engine/Node.h"
#include "platform/geom/Matrix.h"
#include "platform/geom/Point.h"
#include "platform/geom/Rectangle.h"

namespace game::engine {
class Mesh;
class MeshRenderer;
}  // namespace game::engine

namespace game::display {

class DisplayObjectContainer;
class FragmentFilter;
class ShaderFilter;
class Stage;

/// Whether an object shows its picture or cuts others to its shape.
enum DrawMode : uint8_t { DRAW_MODE_REGULAR, DRAW_MODE_STENCIL };

/// Everything on the screen is one of these, in one tree. Here y points down and angles are radians, clockwise; the
/// scene object below has y up and degrees.
///
/// Plain pointers never own; ownership is passed as a Ref. An object without a parent isn't drawn. A disposed one can
/// still be called, and does nothing.
class DisplayObject : public EventDispatcher {
public:
    bool touchable = true;          ///< if false, touches pass through the object and all its content
    bool takesDoubleClicks = true;  ///< if false, a press counts only after a pause

    DisplayObject();
    ~DisplayObject() override;

    /// Disposes the object, its filter and its listeners. It stays its parent's child.
    void dispose() override;
    bool disposed() const { return _disposed; }

    // The tree

    DisplayObjectContainer* parent() const { return _parent; }
    /// The stage, if the object is attached to it.
    Stage* stage() const;
    /// The object's ancestor directly below the stage; null if it isn't on a stage.
    DisplayObject* root() const;
    /// The top of the tree, whatever it is.
    DisplayObject* baseObj() const;
    const std::string& name() const { return _sceneObject.name(); }
    void setName(std::string_view name) { _sceneObject.setName(name); }
    /// An object without a parent is only disposed, if `dispose` is set.
    void removeFromParent(bool dispose = false);
    /// Called by containers; other code uses addChild() and removeChild().
    virtual void SetParent(DisplayObjectContainer* parent);

    engine::Node& sceneObject() { return _sceneObject; }
    const engine::Node& sceneObject() const { return _sceneObject; }

    // Transform within the parent

    float x() const { return _sceneObject.position().x; }
    void setX(float x) { _sceneObject.setPosition({x, _sceneObject.position().y}); }
    float y() const { return -_sceneObject.position().y; }
    void setY(float y) { _sceneObject.setPosition({_sceneObject.position().x, -y}); }
    float scale() const { return _sceneObject.scale().x; }
    void setScale(float scale) { _sceneObject.setScale({scale, scale}); }
    float scaleX() const { return _sceneObject.scale().x; }
    void setScaleX(float scale) { _sceneObject.setScale({scale, _sceneObject.scale().y}); }
    float scaleY() const { return _sceneObject.scale().y; }
    void setScaleY(float scale) { _sceneObject.setScale({_sceneObject.scale().x, scale}); }
    float rotation() const { return _sceneObject.rotation() * -RADIANS_PER_DEGREE; }
    void setRotation(float radians) { _sceneObject.setRotation(radians * -DEGREES_PER_RADIAN); }

    /// The origin of the object's position, scale and rotation.
    float pivotX() const { return _pivot.x; }
    void setPivotX(float x);
    float pivotY() const { return _pivot.y; }
    void setPivotY(float y);
    /// Moves the pivot, or the content around it, to align the bounds: "left", "center", "right" and "top", "center",
    /// "bottom".
    virtual void alignPivot(std::string_view /*hAlign*/ = "center", std::string_view /*vAlign*/ = "center") {}

    /// The size in the parent. Setting it scales the object, from its unscaled size.
    virtual float width();
    virtual void setWidth(float width);
    virtual float height();
    virtual void setHeight(float height);

    float globalScaleX() const { return _sceneObject.worldScale().x; }
    float globalScaleY() const { return _sceneObject.worldScale().y; }

    /// Position, scale and rotation in one. Drawing leaves can also hold a skew, which others drop.
    virtual Matrix transformationMatrix() const;
    virtual void setTransformationMatrix(const Matrix& matrix);

    /// Resets the object to visible, opaque, at the origin, unrotated and unscaled. For objects taken from a pool.
    virtual void resetToOrigin();

    // Appearance

    float alpha() const { return _alpha; }
    void setAlpha(float alpha);
    /// The effective alpha: its own multiplied by that of all ancestors.
    float realAlpha() const { return _realAlpha; }
    void updateAlphaInternal(float parentAlpha);
    bool visible() const { return _visible; }
    void setVisible(bool visible);
    /// One of BlendMode's names. Throws std::invalid_argument for any other.
    std::string_view blendMode() const { return _blendMode; }
    void setBlendMode(std::string_view blendMode);
    const Ref<ShaderFilter>& shaderFilter() const { return _shaderFilter; }
    virtual void setShaderFilter(const Ref<ShaderFilter>& filter);
    /// A replaced filter must be disposed by the caller; the current one is disposed with the object.
    const Ref<FragmentFilter>& filter() const { return _filter; }
    void setFilter(const Ref<FragmentFilter>& filter);
    bool useHandCursor() const { return _useHandCursor; }
    void setUseHandCursor(bool use) { _useHandCursor = use; }

    // Draw order: the sorting layer, and the order within it

    int tarnLayer() const { return _layer; }
    virtual void setTarnLayer(int layer);
    int drawIndex() const { return _drawIndex; }
    virtual void setDrawIndex(int index);
    /// The highest draw index of the object and its content.
    virtual int maxDrawIndex() const { return _drawIndex; }

    // Masks

    /// Shows the object and its content only where the mask has its shape. The mask must be in the tree as well, and
    /// drawn earlier.
    DisplayObject* mask() const { return _mask.lock().get(); }
    void setMask(DisplayObject* mask);
    DrawMode drawMode() const { return _drawMode; }
    /// The stencil id that the object writes or is clipped to; 0 for none.
    uint8_t maskId() const { return _maskId; }
    /// Turns the object into a mask that clips others to its shape.
    virtual void makeMask();
    virtual void maskMode(uint8_t maskId);
    virtual void updateClipping(uint8_t maskId);

    // Work deferred to the end of the frame

    /// Asks for one redraw() before the frame is drawn, however often it is called.
    void invalidate();
    /// Performs the redraw that invalidate() deferred, at once.
    void forceRedraw();
    /// Overrides do their work and call this one.
    virtual void redraw();

    // Geometry

    /// The bounding box in another object's space. With a null target, a leaf uses its parent's space and a container
    /// its own.
    virtual Rectangle getBounds(const DisplayObject* targetSpace) = 0;
    /// The bounding box in the parent's space.
    Rectangle bounds();

    /// The object at a point in its own coordinates: itself, one of its content, or null. For touches, hidden and
    /// untouchable objects are ignored.
    virtual DisplayObject* hitTest(Point localPoint, bool forTouch);
    virtual DisplayObject* getObjectUnderPoint(Point globalPoint);

    virtual Point globalToLocal(Point globalPoint) const;
    Point localToGlobal(Point localPoint) const;
    /// A point of the parent's coordinates in this object's own; NaN if its scale is 0.
    virtual Point parentToLocal(Point parentPoint) const;

protected:
    void setPivot(Point pivot);

    static constexpr float DEGREES_PER_RADIAN = 57.29578F;
    static constexpr float RADIANS_PER_DEGREE = 0.0174532924F;

    // Hooks that subclasses override to react to changes
    virtual void UpdatePivot() {}
    virtual void UpdateColor() {}      ///< realAlpha() changed
    virtual void UpdateDrawIndex() {}  ///< drawIndex() changed
    virtual void updateDrawMode() {}   ///< drawMode(), maskId(), blendMode() or shaderFilter() changed
    virtual void parentChanged() {}
    /// Overridden by layers, which take the sorting layer `next` and increment it.
    virtual void takeSortingLayers(int& /*next*/) {}

    /// The stencil id that the object clips itself to, regardless of its ancestors; 0 for none.
    virtual uint8_t ownClipping() const { return _clipping ? _clipping->value : 0; }
    /// Applies ownClipping(), or else the parent's clipping.
    void refreshClipping();

    static Rectangle meshBoundsToRectabgle(const engine::Mesh& mesh);
    /// In the world's coordinates when the target is null.
    static Rectangle rendererBoundsToTargetRectabgle(const engine::MeshRenderer& renderer,
                                                     const DisplayObject* targetSpace);

    EventDispatcher* bubblesTo() const override;

private:
    friend class DisplayObjectContainer;
    friend class Stage;

    void takeParentsClipping();
    void dropMask();
    void endMask();
    void leaveRedrawQueue();
    virtual void collectListening(EventType type, std::vector<Ref<DisplayObject>>& found);

    DisplayObjectContainer* _parent = nullptr;
    Point _pivot;
    float _alpha = 1;
    float _realAlpha = 1;
    std::string_view _blendMode;
    int _drawIndex = 0;
    int _layer = 0;
    int _redrawSlot = -1;  // index in the stage's redraw queue
    bool _saidRedrawFailed = false;
    DrawMode _drawMode = DRAW_MODE_REGULAR;
    uint8_t _maskId = 0;
    bool _drawRoot = false;  // has its own clipping, or is a mask: doesn't take that of its ancestors
    bool _visible = true;
    bool _useHandCursor = false;
    bool _disposed = false;
    Ref<ShaderFilter> _shaderFilter;
    Ref<FragmentFilter> _filter;
    Weak<DisplayObject> _mask;
    Ref<MaskId> _clipping;      // the stencil id of its mask
    Ref<MaskId> _written;       // the stencil id that it writes as a mask
    engine::Node _sceneObject;  // last, so that it lies beside the renderer of a leaf
};

}  // namespace game::display
