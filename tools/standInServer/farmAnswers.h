// The server's side of the farm. Its rules are the game's local answers; what it adds is the numbers of entities, the
// merging of uploads, and the knowledge of which devices hold an outdated farm.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "tools/standInServer/ServerPlayer.h"

namespace game::stand_in {

/// The whole farm, as "builder.get" gives it under "builder"; null for a player without one.
Value farmRecord();

/// The "response" of a command of the farm; nothing for any other. Throws std::runtime_error where the rules refuse it.
std::optional<Value> answerFarmCommand(ServerPlayer& player, const std::string& command, const Value& params);

/// Runs the answer of any command, since most can change the farm, and makes the response's "builder" a server's.
Value withServersFarm(const std::function<Value()>& answer);

/// The commands that follow count as this device's.
void setCurrentDevice(const std::string& deviceId);
/// The same for one that has logged in before, and whose session has this mark; an unknown mark changes nothing.
void setDeviceOfSession(std::string_view mark);
std::string currentDevice();
/// Eight hexadecimal digits.
std::string markOfDevice(const std::string& deviceId);

}  // namespace game::stand_in
