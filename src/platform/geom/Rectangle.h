#pragma once

#include "platform/geom/Point.h"

namespace game {

/// A rectangle with the y axis pointing down. The left and the top edge belong to it, the right and the bottom one
/// don't.
struct Rectangle {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    float left() const { return x; }
    float top() const { return y; }
    float right() const { return x + width; }
    float bottom() const { return y + height; }
    Point center() const { return {x + width / 2, y + height / 2}; }

    bool isEmpty() const { return !(width > 0 && height > 0); }
    bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < bottom(); }
    bool contains(const Rectangle& other) const;

    /// Empty, with all values 0, if the rectangles don't overlap or merely touch.
    Rectangle intersection(const Rectangle& other) const;
    bool intersects(const Rectangle& other) const { return !intersection(other).isEmpty(); }
    /// The smallest rectangle around both; an empty one adds nothing.
    Rectangle unionWith(const Rectangle& other) const;
    Rectangle inflated(float dx, float dy) const;

    friend bool operator==(const Rectangle&, const Rectangle&) = default;
};

}  // namespace game
