#pragma once

#include "platform/base/Value.h"

namespace game::player {

/// Whether those entries of a "response" that would replace parts of the player are maps and lists where they must be.
/// Entries that are missing or null are fine.
bool isWellFormedUserData(const Value& response);

/// The same for the "diff" of "user.sync", which names only what has changed.
bool isWellFormedDiff(const Value& diff);

/// Whether it is a whole user record, which may replace the stored one.
bool isWholeUserRecord(const Value& response);

// The next starts run on these replies, also without a connection. One that the game can't start with must not be
// saved.

/// Whether the start parameters are a phone's, with a token and a server.
bool isUsableLogin(const Value& response);
/// Whether the configuration has a map to play on.
bool isUsableConfiguration(const Value& response);

}  // namespace game::player
