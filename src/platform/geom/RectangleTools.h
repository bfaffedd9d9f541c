#pragma once

#include <algorithm>

#include "platform/geom/Rectangle.h"

namespace game::RectangleTools {

/// The point of the area, with all its edges, that is nearest to this one.
inline Point clampPoint(const Rectangle& area, Point point) {
    return {std::clamp(point.x, area.x, area.right()), std::clamp(point.y, area.y, area.bottom())};
}

/// Whether the left, top, right or bottom edges of both lie at the same coordinate.
inline bool edgeOverlaps(const Rectangle& a, const Rectangle& b) {
    return a.x == b.x || a.y == b.y || a.right() == b.right() || a.bottom() == b.bottom();
}

}  // namespace game::RectangleTools
