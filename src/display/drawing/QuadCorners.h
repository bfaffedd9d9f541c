#pragma once

#include <array>

#include "platform/engine/Transform.h"

namespace game::display {

/// The corners of a quad in the order that all quads of the display list have: bottom-left, bottom-right, top-left,
/// top-right. For positions and for texture coordinates alike, y points up.
using QuadCorners = std::array<engine::Vec2, 4>;

}  // namespace game::display
