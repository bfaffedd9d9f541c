#pragma once

#include "platform/geom/Point.h"

namespace game::board_view {

/// How a view was when an animator began to carry it, and what the animator may do to it.
struct ViewPoint {
    Point start;
    /// It goes back to the start in the end.
    bool revert = false;
    bool rotate = false;
    bool changeVisible = true;
    bool visible = true;
    float dRotation = 0;
};

}  // namespace game::board_view
