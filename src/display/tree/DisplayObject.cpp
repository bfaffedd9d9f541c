/*
 * Holds what a node of the display tree has in common with all others: its link to the parent,
 * transform, alpha, blend mode, mask and place in the redraw queue. Effective values come from
 * above: SetParent() pulls the parent's alpha, sorting layer and clipping, and later changes
 * arrive through the same virtual methods. Each change is stored first and then announced by a
 * hook such as UpdateColor() or updateDrawMode(), where subclasses update what they draw. Costly
 * work is put off by invalidate(), which enters the object in the stage's queue until redraw()
 * takes it out.
 */
#include "display/tree/DisplayObject.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "display/drawing/BlendMode.h"
#include "display/filters/FragmentFilter.h"
#include "display/filters/ShaderFilter.h"
#include "display/tree/MatrixHelper.h"
#include "display/tree/Stage.h"
#include "platform/engine/MeshRenderer.h"

namespace game::display {

DisplayObject::DisplayObject() : _blendMode(BlendMode::NORMAL) {
    // Stays inactive until SetParent() attaches the object, so that one without a parent isn't
    // drawn.
    _sceneObject.setActive(false);
}

/// Disposes again even if that was done before: the object may have been given a mask or a filter since.
DisplayObject::~DisplayObject() {
    DisplayObject::dispose();
}

void DisplayObject::dispose() {
    // Set first, so that nothing called further down can enter the object in the redraw queue
    // again through invalidate().
    _disposed = true;
    leaveRedrawQueue();
    if (const Ref<FragmentFilter> filter = std::exchange(_filter, nullptr)) {
        filter->setTarget(nullptr);
        filter->dispose();
    }
    dropMask();
    _written.reset();
    EventDispatcher::dispose();
    _sceneObject.destroy();
}

Stage* DisplayObject::stage() const {
    const DisplayObject* const top = baseObj();
    return top == Stage::globalStage ? Stage::globalStage : nullptr;
}

DisplayObject* DisplayObject::root() const {
    const DisplayObject* object = this;
    // Stops at the child of the stage. In a detached tree it stops at the top, which has no
    // parent, and the result is null; the same goes for the stage itself.
    while (object->_parent && object->_parent != Stage::globalStage) {
        object = object->_parent;
    }
    return object->_parent ? const_cast<DisplayObject*>(object) : nullptr;
}

DisplayObject* DisplayObject::baseObj() const {
    const DisplayObject* top = this;
    while (top->_parent) {
        top = top->_parent;
    }
    return const_cast<DisplayObject*>(top);
}

EventDispatcher* DisplayObject::bubblesTo() const {
    return _parent;
}

void DisplayObject::collectListening(EventType type, std::vector<Ref<DisplayObject>>& found) {
    if (hasEventListener(type)) {
        found.push_back(refTo(this));
    }
}

void DisplayObject::removeFromParent(bool dispose) {
    if (_parent) {
        _parent->removeChild(this, dispose);
    } else if (dispose) {
        this->dispose();
    }
}

// Changes only the child's side of the link; the containers keep their lists themselves. Without a
// parent it returns early, so the effective alpha, layer and clipping of the last parent stay
// until the next one replaces them.
void DisplayObject::SetParent(DisplayObjectContainer* parent) {
    _sceneObject.setParent(parent ? &parent->sceneObject() : nullptr);
    _sceneObject.setActive(parent && _visible);
    _parent = parent;
    // The parent's layer may differ from the usual one: a filter hides its target that way while it draws a picture of
    // it.
    if (const int layer = parent ? parent->sceneObject().layer() : 0; layer != _sceneObject.layer()) {
        _sceneObject.setLayerWithDescendants(layer);
    }
    if (!parent) {
        return;
    }
    if (parent->shaderFilter()) {
        setShaderFilter(parent->shaderFilter());
    }
    updateAlphaInternal(parent->realAlpha());
    parentChanged();
    setTarnLayer(parent->tarnLayer());
    takeParentsClipping();
}

void DisplayObject::setPivotX(float x) {
    setPivot({x, _pivot.y});
}

void DisplayObject::setPivotY(float y) {
    setPivot({_pivot.x, y});
}

void DisplayObject::setPivot(Point pivot) {
    if (pivot != _pivot) {
        _pivot = pivot;
        UpdatePivot();
    }
}

float DisplayObject::width() {
    return bounds().width;
}

void DisplayObject::setWidth(float width) {
    // The size has to be measured at scale 1, or the old scale would enter the result: an object
    // 50 wide at scale 1 that is set to 100 gets scale 2, whatever it had before. If it measures
    // 0, the scale stays 1.
    setScaleX(1);
    if (const float unscaled = this->width(); unscaled != 0) {
        setScaleX(width / unscaled);
    }
}

float DisplayObject::height() {
    return bounds().height;
}

void DisplayObject::setHeight(float height) {
    setScaleY(1);
    if (const float unscaled = this->height(); unscaled != 0) {
        setScaleY(height / unscaled);
    }
}

Matrix DisplayObject::transformationMatrix() const {
    Matrix matrix;
    matrix.scale(scaleX(), scaleY());
    matrix.rotate(rotation());
    matrix.translate(x(), y());
    return matrix;
}

void DisplayObject::setTransformationMatrix(const Matrix& matrix) {
    MatrixHelper parts;
    parts.rotation = rotation();
    parts.setMatrix(matrix);
    _sceneObject.setPosition(parts.translate);
    _sceneObject.setScale(parts.scale);
    setRotation(parts.rotation);
}

void DisplayObject::resetToOrigin() {
    // The pivot, blend mode, filters and mask aren't touched. An object without a parent becomes
    // visible here only as a flag; its scene object stays inactive.
    setVisible(true);
    setAlpha(1);
    setRotation(0);
    setScale(1);
    _sceneObject.setPosition({});
}

void DisplayObject::setAlpha(float alpha) {
    if (alpha == _alpha) {
        return;
    }
    _alpha = alpha;
    // Without a parent the value is only stored, and SetParent() works it in later.
    if (_parent) {
        updateAlphaInternal(_parent->realAlpha());
    }
}

void DisplayObject::updateAlphaInternal(float parentAlpha) {
    const float product = _alpha * parentAlpha;
    // Clamps to 0 to 1; NaN fails the comparison and becomes 0. With an own alpha of 0.5 under a
    // parent of 0.5 the result is 0.25. If it is unchanged, UpdateColor() isn't called, and
    // containers don't walk their content.
    const float alpha = product > 0 ? std::min(product, 1.0F) : 0;
    if (alpha != _realAlpha) {
        _realAlpha = alpha;
        UpdateColor();
    }
}

void DisplayObject::setVisible(bool visible) {
    if (visible != _visible) {
        _visible = visible;
        // The stage is the one object that may be active without a parent.
        _sceneObject.setActive(visible && (_parent || this == Stage::globalStage));
    }
}

void DisplayObject::setBlendMode(std::string_view blendMode) {
    if (!blendMode.empty() && blendMode != _blendMode) {
        // The member is a view that owns no text, so it takes what BlendMode::named() returns and
        // not the argument, whose characters may be gone after the call.
        _blendMode = BlendMode::named(blendMode);
        updateDrawMode();
    }
}

void DisplayObject::setShaderFilter(const Ref<ShaderFilter>& filter) {
    _shaderFilter = filter;
    updateDrawMode();
}

void DisplayObject::setFilter(const Ref<FragmentFilter>& filter) {
    // Needed for more than speed: with the same filter, the steps below would set its target and
    // then clear it again.
    if (filter == _filter) {
        return;
    }
    if (filter) {
        filter->setTarget(this);
    }
    if (_filter) {
        _filter->setTarget(nullptr);
    }
    _filter = filter;
}

void DisplayObject::setTarnLayer(int layer) {
    _layer = layer;
}

void DisplayObject::setDrawIndex(int index) {
    _drawIndex = index;
    UpdateDrawIndex();
}

void DisplayObject::setMask(DisplayObject* mask) {
    // Null goes on even when there seems to be no mask: the old one may have been destroyed, and
    // _clipping would still hold its id.
    if (mask && mask == _mask.lock().get()) {
        return;
    }
    dropMask();
    if (mask) {
        // Must come before _written is read, since it takes the id that both objects then share.
        mask->makeMask();
        _mask = refTo(mask);
        _clipping = mask->_written;
    }
    refreshClipping();
}

void DisplayObject::dropMask() {
    // Released before endMask(), which counts the holders of the id; otherwise this object would
    // still count as a user.
    _clipping.reset();
    if (const Ref<DisplayObject> mask = std::exchange(_mask, {}).lock()) {
        mask->endMask();
    }
}

void DisplayObject::makeMask() {
    // One mask can serve several objects, which then share its id. A call that gets no id leaves
    // _written empty and uses 0, and the next call tries again.
    if (_written) {
        return;
    }
    _written = MaskId::take();
    _drawRoot = true;
    maskMode(_written ? _written->value : uint8_t{0});
}

/// The object stays a mask that draws nothing; otherwise it would show up as a picture.
void DisplayObject::endMask() {
    // The mask holds one reference and each object clipped by it another. With two such objects
    // the count is 3; when the first lets go it is 2 and the id stays, when the second does it is
    // 1 and the id is given up.
    const bool othersUseIt = _written.use_count() > 1;
    if (!othersUseIt) {
        _written.reset();
        maskMode(0);
    }
}

void DisplayObject::maskMode(uint8_t maskId) {
    _maskId = maskId;
    _drawMode = DRAW_MODE_STENCIL;
    updateDrawMode();
}

void DisplayObject::updateClipping(uint8_t maskId) {
    // The mode is compared too, because an object that was writing an id may now have to be
    // clipped to the same one.
    if (_drawMode != DRAW_MODE_REGULAR || _maskId != maskId) {
        _drawMode = DRAW_MODE_REGULAR;
        _maskId = maskId;
        updateDrawMode();
    }
}

void DisplayObject::refreshClipping() {
    if (_written) {
        return;  // a mask itself isn't cut
    }
    const uint8_t own = ownClipping();
    // Set before takeParentsClipping(), which does nothing while the flag is on. An own mask thus
    // wins over the parent's clipping, and losing it lets the parent's through again.
    _drawRoot = own != 0;
    if (own) {
        updateClipping(own);
    } else if (_parent) {
        takeParentsClipping();
    } else {
        updateClipping(0);
    }
}

void DisplayObject::takeParentsClipping() {
    if (_drawRoot) {
        return;
    }
    // Below a mask everything writes the same id, so that the shape is that of the whole subtree.
    // Elsewhere the parent's clipping is inherited.
    if (_parent->drawMode() == DRAW_MODE_STENCIL) {
        maskMode(_parent->maskId());
    } else {
        updateClipping(_parent->maskId());
    }
}

void DisplayObject::invalidate() {
    // The slot is -1 while the object isn't queued, which keeps it from being entered twice. It
    // needn't be attached to the stage, but a stage must exist.
    if (_redrawSlot < 0 && !_disposed && Stage::globalStage) {
        _redrawSlot = static_cast<int>(Stage::globalStage->_onRedraw.size());
        Stage::globalStage->_onRedraw.push_back(this);
    }
}

void DisplayObject::forceRedraw() {
    if (_redrawSlot >= 0) {
        redraw();
    }
}

void DisplayObject::redraw() {
    leaveRedrawQueue();
}

void DisplayObject::leaveRedrawQueue() {
    if (_redrawSlot >= 0) {
        // The entry is nulled, not erased, because the other objects remember their places by
        // index. Without this the queue would keep a plain pointer to an object that may be
        // destroyed.
        Stage::globalStage->_onRedraw[static_cast<size_t>(std::exchange(_redrawSlot, -1))] = nullptr;
    }
}

Rectangle DisplayObject::bounds() {
    return getBounds(_parent);
}

DisplayObject* DisplayObject::hitTest(Point localPoint, bool forTouch) {
    if (forTouch && !(_visible && touchable)) {
        return nullptr;
    }
    return getBounds(this).contains(localPoint) ? this : nullptr;
}

DisplayObject* DisplayObject::getObjectUnderPoint(Point globalPoint) {
    return getBounds(stage()).contains(globalPoint) ? this : nullptr;
}

Point DisplayObject::globalToLocal(Point globalPoint) const {
    // The sign of y is turned on the way in and again on the way out, since y points up in the
    // scene object.
    const engine::Vec2 local = _sceneObject.toLocal({globalPoint.x, -globalPoint.y});
    return {local.x, -local.y};
}

Point DisplayObject::localToGlobal(Point localPoint) const {
    const engine::Vec2 world = _sceneObject.toWorld({localPoint.x, -localPoint.y});
    return {world.x, -world.y};
}

Point DisplayObject::parentToLocal(Point parentPoint) const {
    const Point offset = parentPoint - Point{x(), y()};
    const float angle = rotation();
    if (angle == 0) {
        return {offset.x / scaleX(), offset.y / scaleY()};
    }
    // Undoes the transform backwards: position, rotation, scale. For an object at (10, 0), turned
    // by a quarter and scaled by 2, the parent's point (10, 20) gives the offset (0, 20) and then
    // (10, 0).
    const float cosine = std::cos(angle);
    const float sine = std::sin(angle);
    return {(cosine * offset.x + sine * offset.y) / scaleX(), (cosine * offset.y - sine * offset.x) / scaleY()};
}

Rectangle DisplayObject::meshBoundsToRectabgle(const engine::Mesh& mesh) {
    const engine::Bounds box = mesh.bounds();
    // The top edge is the greatest y with its sign turned: a mesh from -30 to 10 gives y = -10 and
    // height 40.
    return {box.min.x, -box.max.y, box.size().x, box.size().y};
}

Rectangle DisplayObject::rendererBoundsToTargetRectabgle(const engine::MeshRenderer& renderer,
                                                         const DisplayObject* targetSpace) {
    const auto seen = [targetSpace](engine::Vec2 world) {
        return targetSpace ? targetSpace->sceneObject().toLocal(world) : world;
    };
    const engine::Bounds box = renderer.worldBounds();
    const engine::Vec2 a = seen(box.min);
    const engine::Vec2 b = seen(box.max);
    // A negative scale in the target can swap the two corners, hence the min, max and abs.
    return {std::min(a.x, b.x), -std::max(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

}  // namespace game::display
