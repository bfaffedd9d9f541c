// Values that several reports put among their parameters in the same way.
#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

/// Sets "Replay_1", "Replay_2" ... to the pieces of the text, because the services take only short values.
void addReplayPieces(Value& params, std::string_view replay);

/// "unlim" while the player has unlimited lives, else their number as a text.
std::string livesText();

/// The number that a float is written as: 0.45, where a plain conversion would give 0.449999988.
double decimalValue(float number);

}  // namespace game::player
