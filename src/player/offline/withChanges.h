#pragma once

#include "platform/base/Value.h"

namespace game::player {

/// Repeats on one player's record what has changed another from `before` to `after`, so that nothing else in it is
/// lost. Coins and boosters change by the difference, but never below 0. Lists gain and lose the same entries, which
/// are told apart by their "name" if they have one. Everything else gets its new value.
Value withChanges(const Value& record, const Value& before, const Value& after);

}  // namespace game::player
