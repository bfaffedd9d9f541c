// The rewards and payments that only the server can grant, and whose replies may be lost.
#pragma once

#include <functional>
#include <string>

#include "player/rewards/Reward.h"

namespace game::stand_in {

/// Whether a reward with this id has been paid, here or by another server from which the player has come.
bool isPaid(const std::string& id);

/// Pays a reward, and returns the answer that tells the device of it. `pay` changes the player, and returns whether it
/// could. For an id that was paid before, the answer is the same, and nothing more is paid.
///
/// An upload that replaces the player's record may come from a device that has never got the answer. So the record
/// lists the ids of the latest rewards that it holds, and payWhatWasLost() pays again what an upload doesn't list.
Value payOnce(const std::string& id, const std::function<bool()>& pay);
Value payOnce(const std::string& id, const player::Rewards& rewards);

/// Answers with `credit`, and remembers in the same way what it brings. The record has a list of payments of its own.
Value rememberPayment(const std::string& id, const std::function<Value()>& credit);

/// The state that the device and the server had in common, with the rewards that both have paid since: where a reply is
/// lost, the device may grant the reward by itself.
Value withWhatBothHavePaid(Value common, const Value& known, const Value& upload);

/// To be called when an upload has been merged. Adds what it pays to the "diff" for the device.
void payWhatWasLost(Value diff);

}  // namespace game::stand_in
