#pragma once

#include "platform/geom/Point.h"

namespace game::board_view {

/// A view's state when an animator began to carry it, and what the animator may do to it.
struct ViewPoint {
    Point start;
    /// The view returns to its start when the move ends.
    bool revert = false;
    bool rotate = false;
    bool changeVisible = true;
    bool visible = true;
    float dRotation = 0;
};

}  // namespace game::board_view
