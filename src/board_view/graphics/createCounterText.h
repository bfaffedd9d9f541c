#pragma once

#include <cstdint>

#include "display/text/TextField.h"

namespace game::board_view {

/// An empty text field for a number on a piece, centred on its position, in the board's font and with an outline.
Ref<display::TextField> createCounterText(float size, uint32_t color, uint32_t outline);

}  // namespace game::board_view
