#pragma once

#include "animation/data/SkeletalData.h"
#include "animation/recorded/SlotFrameCache.h"
#include "display/tree/DisplayObject.h"

namespace game::animation {

class FastArmature;
class FastBone;

/// Shows one of several displays on a bone: a picture, or a child armature. Subclasses know how they are drawn.
class FastSlot {
public:
    FastSlot(FastArmature& armature, const FastBone& parent, const SlotData& data);
    virtual ~FastSlot() = default;
    FastSlot(const FastSlot&) = delete;
    FastSlot& operator=(const FastSlot&) = delete;

    const std::string& name() const { return _data->name; }
    const FastBone& parent() const { return _parent; }
    /// Slots are drawn from the lowest to the highest.
    int zOrder() const { return _data->zOrder; }

    /// The position in armature space.
    Point global() const { return {_globalTransformMatrix.tx, _globalTransformMatrix.ty}; }

    /// The current display; may be null. A new display takes over the transform and the order of the former one, which
    /// leaves the armature. Armatures drawn as one mesh have pictures only, and nothing can be put into them.
    virtual Ref<display::DisplayObject> display() const { return nullptr; }
    virtual void setDisplay(const Ref<display::DisplayObject>&) {}
    FastArmature* childArmature() const { return armatureAt(_displayIndex); }
    /// The child armature of a display, shown or not; null if that display isn't an armature.
    virtual FastArmature* armatureAt(int /*displayIndex*/) const { return nullptr; }

    virtual int displayCount() const = 0;
    int displayIndex() const { return _displayIndex; }
    /// An index outside the slot's displays shows nothing.
    void changeDisplayIndex(int index);
    void updateDisplayColor(const ColorTransformLite& color);
    /// Restores the state before any animation.
    void resetToOrigin();

    // Called by the armature

    /// Builds the wanted displays that don't exist yet; all of them if `wanted` is null.
    void buildDisplays(const std::set<int>* wanted);
    /// Moves the slot above all others in the armature.
    virtual void moveToTop() = 0;
    virtual void disposeDisplays() {}
    void arriveAtFrame(const KeyFrame& frame);
    /// Call after the slot's bone has been updated.
    void update();
    void updateDisplayVisible();
    /// The child's listeners may change anything in the parent armature too.
    void advanceChildArmature(float passedTime);
    /// Hides the slot of a bone that the animation omits. An object that a caller put into an empty slot stays.
    void hide();
    SlotFrameCache recorded() const { return {_globalTransformMatrix, _color, _displayIndex}; }
    void updateByCache(const SlotFrameCache& frame);

protected:
    FastArmature& armature() const { return _armature; }
    const SlotData& data() const { return *_data; }
    const Matrix& globalTransformMatrix() const { return _globalTransformMatrix; }
    const ColorTransformLite& color() const { return _color; }
    /// The colour transform, clamped to 0..1 for drawing.
    ColorTransformLite drawnColor() const;

    virtual bool hasDisplay(size_t index) const = 0;
    virtual void buildDisplay(size_t index) = 0;

    // These act on the display at displayIndex(), if there is one

    virtual void showDisplay(bool shown) = 0;
    virtual void updateTransform() = 0;
    virtual void updateColor() = 0;

    /// Puts the display with this index into its place and shows it.
    void initCurrentDisplay(int index);
    /// Hides the display and restores its colours.
    void clearCurrentDisplay();

private:
    void updateMatrix();

    FastArmature& _armature;
    const FastBone& _parent;
    const SlotData* _data;
    Matrix _globalTransformMatrix;
    ColorTransformLite _color;
    int _displayIndex = -1;
    // the animation that the child armature starts with; its first if empty
    std::optional<std::string> _childAnimation;
};

}  // namespace game::animation
