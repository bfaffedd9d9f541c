#pragma once

#include "platform/base/Value.h"

namespace game::player {

/// Adds the wins of a known player to the lists "levels" and "locations" of a received one, marked for the next upload,
/// and returns whether any was missing there. Whatever brings a player who lacks wins, be it a server that has lost
/// them or a device that is out of date, must not take them back. Events end, and take their levels along.
bool keepWins(const Value& known, const Value& received);

}  // namespace game::player
