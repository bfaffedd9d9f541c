#pragma once

#include "platform/base/Value.h"

namespace game::player {

/// Merges the "diff" of a reply to "user.sync" into the offline record, saves that, and makes it the model's player.
/// Returns the bits of LocalSyncProcessor::applyDiff(); 0 when there is no diff.
int applySyncDiff(const Value& diff);

}  // namespace game::player
