#pragma once

#include "animation/data/SkeletalData.h"
#include "animation/recorded/SlotFrameCache.h"
#include "display/tree/DisplayObject.h"

namespace game::animation {

class FastArmature;
class FastBone;

/// Shows one of several displays on a bone: a picture, or a figure of its own. Subclasses know how they are drawn.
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

    /// The place in the figure.
    Point global() const { return {_globalTransformMatrix.tx, _globalTransformMatrix.ty}; }

    /// What it shows now; null for nothing. Another display takes over the place and the order of the former one, which
    /// leaves the figure. Figures drawn as one mesh have pictures only, and nothing can be put into them.
    virtual Ref<display::DisplayObject> display() const { return nullptr; }
    virtual void setDisplay(const Ref<display::DisplayObject>&) {}
    FastArmature* childArmature() const { return armatureAt(_displayIndex); }
    /// Whether it is shown or not; null where that display is no figure.
    virtual FastArmature* armatureAt(int /*displayIndex*/) const { return nullptr; }

    int displayIndex() const { return _displayIndex; }
    /// What isn't one of its displays is nothing.
    void changeDisplayIndex(int index);
    void updateDisplayColor(const ColorTransformLite& color);
    /// As it was before any animation.
    void resetToOrigin();

    // What the figure calls

    /// Makes the displays that are wanted and not there yet; all without a list.
    void buildDisplays(const std::set<int>* wanted);
    /// Over all else in the figure.
    virtual void moveToTop() = 0;
    virtual void disposeDisplays() {}
    void arriveAtFrame(const KeyFrame& frame);
    /// After its bone.
    void update();
    void updateDisplayVisible();
    /// Its own listeners may then change anything in this figure too.
    void advanceChildArmature(float passedTime);
    /// For a bone that an animation leaves out. What others put into an empty slot stays.
    void hide();
    SlotFrameCache recorded() const { return {_globalTransformMatrix, _color, _displayIndex}; }
    void updateByCache(const SlotFrameCache& frame);

protected:
    FastArmature& armature() const { return _armature; }
    const SlotData& data() const { return *_data; }
    const Matrix& globalTransformMatrix() const { return _globalTransformMatrix; }
    const ColorTransformLite& color() const { return _color; }
    /// The same as it can be drawn: from 0 to 1.
    ColorTransformLite drawnColor() const;

    virtual int displayCount() const = 0;
    virtual bool hasDisplay(size_t index) const = 0;
    virtual void buildDisplay(size_t index) = 0;

    // For the display with displayIndex(), where there is one

    virtual void showDisplay(bool shown) = 0;
    virtual void updateTransform() = 0;
    virtual void updateColor() = 0;

    /// Puts the display with this index into its place and shows it.
    void initCurrentDisplay(int index);
    /// Hides the display and gives it back its own colours.
    void clearCurrentDisplay();

private:
    void updateMatrix();

    FastArmature& _armature;
    const FastBone& _parent;
    const SlotData* _data;
    Matrix _globalTransformMatrix;
    ColorTransformLite _color;
    int _displayIndex = -1;
    std::optional<std::string> _childAnimation;  // that the figure shown is to begin with; its own first when empty
};

}  // namespace game::animation
