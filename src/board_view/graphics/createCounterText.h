#pragma once

#include <cstdint>

#include "display/text/TextField.h"

namespace game::board_view {

/// An empty text field for a number in a slot of an armature: centred on its position, in the board's font and with an
/// outline. The size is in pixels of the board.
Ref<display::TextField> createCounterText(float size, uint32_t color, uint32_t outline);

}  // namespace game::board_view
