/*
 * Combines rectangles by their edges instead of their sizes: the intersection takes the inner
 * edges of both, the union the outer ones, and the result is turned back into a position and a
 * size.
 */
#include "platform/geom/Rectangle.h"

#include <algorithm>

namespace game {

namespace {

Rectangle between(float left, float top, float right, float bottom) {
    return {left, top, right - left, bottom - top};
}

}  // namespace

// Shared edges count as inside, so a rectangle contains itself.
bool Rectangle::contains(const Rectangle& other) const {
    return other.x >= x && other.y >= y && other.right() <= right() && other.bottom() <= bottom();
}

Rectangle Rectangle::intersection(const Rectangle& other) const {
    const Rectangle common = between(std::max(x, other.x), std::max(y, other.y), std::min(right(), other.right()),
                                     std::min(bottom(), other.bottom()));
    // Rectangles apart give a negative size: 0 to 10 and 20 to 30 have a common width of 10 - 20 =
    // -10, which counts as empty.
    return common.isEmpty() ? Rectangle() : common;
}

Rectangle Rectangle::unionWith(const Rectangle& other) const {
    if (isEmpty()) {
        return other;
    }
    if (other.isEmpty()) {
        return *this;
    }
    return between(std::min(x, other.x), std::min(y, other.y), std::max(right(), other.right()),
                   std::max(bottom(), other.bottom()));
}

Rectangle Rectangle::inflated(float dx, float dy) const {
    return {x - dx, y - dy, width + 2 * dx, height + 2 * dy};
}

}  // namespace game
