#pragma once

#include "platform/base/Value.h"

namespace game::player {

/// Merges the "diff" of a reply to "user.sync" into the offline record, saves that, and makes it the model's player.
/// Returns the bits of LocalSyncProcessor::applyDiff(); 0 when there is no diff.
int applySyncDiff(const Value& diff);

/// For a MethodUserSync that nobody waits for: does so with its reply, once the player is loaded. During the start
/// "user.get" brings the merged record.
void applySyncReply(const Value& reply);

}  // namespace game::player
