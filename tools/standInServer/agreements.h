// What each device has of the player, as far as the server can know. An upload holds the whole record, but it counts
// only for what the device has changed since they last agreed: the rest may have been changed by another device.
//
// So the server keeps that common state, and gives it a number, which the device keeps in its record. The farm, levels
// and locations are no part of it; they have rules of their own.
#pragma once

#include <functional>
#include <string>

#include "tools/standInServer/ServerPlayer.h"

namespace game::stand_in {

/// The player's record after an upload. Where nobody knows what the device has changed, one of the two goes on as it
/// is.
Value mergedRecord(ServerPlayer& player, const Value& upload);

/// Runs the answer of any command, and notes what the device has after it. Adds the number of a new state to the
/// response. `isByBoth`: the device makes the same change by itself, at the latest when the reply is lost.
Value withAgreements(ServerPlayer& player, const std::string& command, const Value& params, bool isByBoth,
                     const std::function<Value()>& answer);

}  // namespace game::stand_in
