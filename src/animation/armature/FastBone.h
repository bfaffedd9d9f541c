#pragma once

#include "animation/data/SkeletalData.h"
#include "display/tree/DisplayObject.h"

namespace game::animation {

class BaseAnimationState;
class FastArmature;
class FastSlot;

/// A bone of one figure. It moves with its parent, and its slots with it.
class FastBone {
public:
    FastBone(FastArmature& armature, const BoneData& data, const FastBone* parent);

    const std::string& name() const { return _data->name; }
    const FastBone* parent() const { return _parent; }

    /// Where it is in the figure, since that was last advanced.
    const BoneTransform& global() const { return _global; }
    const Matrix& globalTransformMatrix() const { return _globalTransformMatrix; }

    /// Hides all that its slots show.
    bool visible() const { return _visible; }
    void setVisible(bool visible);

    /// The first and the last of its slots; null where there is none.
    FastSlot* slot() const;
    FastSlot* lastSlot() const;
    Ref<display::DisplayObject> display() const;
    void setDisplay(const Ref<display::DisplayObject>& display);
    FastArmature* childArmature() const;

    // What moves it

    /// Where it is beside its own place, and where the pictures on it are moved to before all else.
    void setOffset(const BoneTransform& offset, Point pivot);
    void arriveAtFrame(const KeyFrame& frame, const BaseAnimationState& state);
    void update();
    bool hasMoved() const { return _hasMoved; }  ///< in the last update()
    Point tweenPivot() const { return _tweenPivot; }

private:
    FastArmature* _armature;
    const BoneData* _data;
    const FastBone* _parent;
    BoneTransform _offset;
    Point _tweenPivot;
    BoneTransform _global;
    Matrix _globalTransformMatrix;
    bool _visible = true;
    bool _needUpdate = true;
    bool _hasMoved = false;
};

}  // namespace game::animation
