#pragma once

#include "tools/standInServer/ServerPlayer.h"

namespace game::stand_in {

/// The "response" to a command of a player who is logged in. Commands that have nothing to do here get an empty map.
Value answer(ServerPlayer& player, const std::string& command, const Value& params);

/// Gives the current player the coins that the first login to a social network promises.
void payLoginBonus();

}  // namespace game::stand_in
