#pragma once

#include "platform/geom/Matrix.h"

namespace game::animation {

/// Position, rotation and scale of a bone or a picture, with y down and angles in radians, clockwise. It is sheared if
/// the two skews differ.
struct BoneTransform {
    float x = 0;
    float y = 0;
    float skewX = 0;
    float skewY = 0;
    float scaleX = 1;
    float scaleY = 1;

    /// Applies an offset: scales multiply, all else adds up.
    void add(const BoneTransform& offset);
    /// Subtracts the other transform, leaving an offset as add() takes it.
    void minus(const BoneTransform& other);

    /// Converts from the parent's local space to the space that the parent is in.
    void leaveParent(const BoneTransform& parent, const Matrix& parentMatrix);
    /// The inverse of leaveParent(). If the parent's scale is 0, any result looks the same.
    void divParent(const BoneTransform& parent);

    Matrix matrix() const;

    friend bool operator==(const BoneTransform&, const BoneTransform&) = default;
};

/// Normalizes an angle to the range from -pi to pi.
float normalizeRotation(float radians);

}  // namespace game::animation
