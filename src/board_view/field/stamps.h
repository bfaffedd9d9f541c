// The ground, its border and the masks are copies of a few pictures, side by side in batches.
#pragma once

#include "display/drawing/QuadBatch.h"

namespace game::board_view {

/// A picture of the board's atlas without its outermost pixels. Those blend with the emptiness around them, and would
/// show as hairlines between copies that touch.
Ref<display::Image> getPixelImage(std::string_view name);

/// Adds a copy of an image that is stretched over a place, clipped to the cut rectangle.
void stamp(display::QuadBatch& batch, display::Image& image, const Rectangle& place, const Rectangle& cut);

}  // namespace game::board_view
