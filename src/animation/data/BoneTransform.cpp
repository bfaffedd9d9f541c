/*
 * Combines and separates bone transforms and turns them into matrices. add() and minus() work on
 * each component by itself, while leaveParent() and divParent() also carry the position through
 * the parent's matrix. For example, with an unrotated parent at x 10 with scale 2, a child at x 3
 * moves to 16, and back to 3.
 */
#include "animation/data/BoneTransform.h"

#include <cmath>
#include <numbers>

namespace game::animation {

void BoneTransform::add(const BoneTransform& offset) {
    x += offset.x;
    y += offset.y;
    skewX += offset.skewX;
    skewY += offset.skewY;
    scaleX *= offset.scaleX;
    scaleY *= offset.scaleY;
}

void BoneTransform::minus(const BoneTransform& other) {
    x -= other.x;
    y -= other.y;
    skewX -= other.skewX;
    skewY -= other.skewY;
    scaleX /= other.scaleX;
    scaleY /= other.scaleY;
}

void BoneTransform::leaveParent(const BoneTransform& parent, const Matrix& parentMatrix) {
    // The matrix must be that of the parent's transform. Both coordinates are worked out before
    // either is overwritten, as each can depend on the other.
    const Point place = parentMatrix.transform({x, y});
    x = place.x;
    y = place.y;
    skewX += parent.skewX;
    skewY += parent.skewY;
    scaleX *= parent.scaleX;
    scaleY *= parent.scaleY;
}

void BoneTransform::divParent(const BoneTransform& parent) {
    // A matrix with a zero scale has no inverse, and the divisions below would fail too.
    if (parent.scaleX == 0 || parent.scaleY == 0) {
        *this = {};
        return;
    }
    const Point place = parent.matrix().inverted().transform({x, y});
    x = place.x;
    y = place.y;
    skewX -= parent.skewX;
    skewY -= parent.skewY;
    scaleX /= parent.scaleX;
    scaleY /= parent.scaleY;
}

Matrix BoneTransform::matrix() const {
    const float cosineX = std::cos(skewX);
    const float sineX = std::sin(skewX);
    // Equal skews are a plain rotation, so one sine and one cosine serve both axes.
    if (skewX == skewY) {  // nearly always
        return {cosineX * scaleX, sineX * scaleX, -sineX * scaleY, cosineX * scaleY, x, y};
    }
    return {std::cos(skewY) * scaleX, std::sin(skewY) * scaleX, -sineX * scaleY, cosineX * scaleY, x, y};
}

float normalizeRotation(float radians) {
    // Takes away the nearest whole number of turns: 1.5 pi becomes -0.5 pi.
    return std::remainder(radians, 2 * std::numbers::pi_v<float>);
}

}  // namespace game::animation
