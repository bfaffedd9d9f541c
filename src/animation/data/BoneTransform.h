#pragma once

#include "platform/geom/Matrix.h"

namespace game::animation {

/// How a bone or a picture stands, is turned and scaled, with y down and angles in radians, clockwise. It is slanted
/// where the two skews differ.
struct BoneTransform {
    float x = 0;
    float y = 0;
    float skewX = 0;
    float skewY = 0;
    float scaleX = 1;
    float scaleY = 1;

    /// Puts an offset on top: scales multiply, all else adds up.
    void add(const BoneTransform& offset);
    /// Leaves the offset from the other one, as add() takes it.
    void minus(const BoneTransform& other);

    /// Goes from being seen from the parent to being seen from where the parent is.
    void leaveParent(const BoneTransform& parent, const Matrix& parentMatrix);
    /// The way back. Where the parent is scaled to nothing, any answer looks the same.
    void divParent(const BoneTransform& parent);

    Matrix matrix() const;

    friend bool operator==(const BoneTransform&, const BoneTransform&) = default;
};

/// The same direction from -pi to pi.
float normalizeRotation(float radians);

}  // namespace game::animation
