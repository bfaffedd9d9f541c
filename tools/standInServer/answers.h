#pragma once

#include "tools/standInServer/ServerPlayer.h"

namespace game::stand_in {

/// The "response" to a command of a player who is logged in. Commands that have nothing to do here get an empty map.
Value answer(ServerPlayer& player, const std::string& command, const Value& params);

/// The next "user.sync" of the current player pays the coins for the first login to a social network.
void promiseLoginBonus();

}  // namespace game::stand_in
