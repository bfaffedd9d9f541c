#pragma once

#include "animation/data/SkeletalData.h"
#include "display/tree/DisplayObject.h"

namespace game::animation {

class BaseAnimationState;
class FastArmature;
class FastSlot;

/// A bone of one armature. It moves with its parent, and its slots with it.
class FastBone {
public:
    FastBone(FastArmature& armature, const BoneData& data, const FastBone* parent);

    const std::string& name() const { return _data->name; }
    const FastBone* parent() const { return _parent; }

    /// The bone's transform in armature space, as of the last advance.
    const BoneTransform& global() const { return _global; }
    const Matrix& globalTransformMatrix() const { return _globalTransformMatrix; }

    /// An invisible bone hides the displays of its slots.
    bool visible() const { return _visible; }
    void setVisible(bool visible);

    /// The first and the last of its slots; null where there is none.
    FastSlot* slot() const;
    FastSlot* lastSlot() const;
    Ref<display::DisplayObject> display() const;
    void setDisplay(const Ref<display::DisplayObject>& display);
    FastArmature* childArmature() const;

    // Called by the animation

    /// Sets the offset from the bone's rest transform, and the pivot by which its pictures are shifted before any
    /// transform.
    void setOffset(const BoneTransform& offset, Point pivot);
    void arriveAtFrame(const KeyFrame& frame, const BaseAnimationState& state);
    void update();
    bool hasMoved() const { return _hasMoved; }  ///< whether it moved in the last update()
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
