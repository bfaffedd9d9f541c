// The rewards that only the server pays, and whose replies may be lost.
#pragma once

#include <functional>
#include <string>

#include "player/rewards/Reward.h"

namespace game::stand_in {

/// Whether a reward with this id has been paid.
bool isPaid(const std::string& id);

/// Pays a reward, and returns the answer that tells the device of it. `pay` changes the player, and returns whether it
/// could. For an id that was paid before, the answer is the same, and nothing more is paid.
///
/// A device that never gets the answer will upload a record without the reward. So the record lists the ids of the
/// rewards that it holds, and payWhatWasLost() pays again what an upload doesn't list.
Value payOnce(const std::string& id, const std::function<bool()>& pay);
Value payOnce(const std::string& id, const player::Rewards& rewards);

/// To be called when an upload has replaced the player's record. Adds what it pays to the "diff" for the device.
void payWhatWasLost(Value diff);

}  // namespace game::stand_in
