#pragma once

#include <optional>

#include "platform/geom/Rectangle.h"

namespace game::display {

/// Rectangles that share less than a hundredth of a square pixel count as apart.
struct RectangleUtil {
    RectangleUtil() = delete;

    /// Empty, with all values 0, if the rectangles don't overlap.
    static Rectangle intersect(const Rectangle& a, const Rectangle& b);
    static std::optional<Rectangle> intersectNull(const Rectangle& a, const Rectangle& b);
    static bool haveIntersect(const Rectangle& a, const Rectangle& b) { return intersectNull(a, b).has_value(); }

    /// The same area with a width and a height that aren't negative.
    static Rectangle normalize(const Rectangle& rectangle);

    /// The nearest whole number, or one divided by a whole number, at or above the factor, or else at or below it.
    static float nextSuitableScaleFactor(float factor, bool up);
};

}  // namespace game::display
