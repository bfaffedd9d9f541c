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

}  // namespace game::player
