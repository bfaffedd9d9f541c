#pragma once

#include "player/rewards/RewardRequirementCheckParams.h"

namespace game::player {

/// Checks the recorded costs again at the multiplier and opens the dialog for the first item that is missing. Farm
/// resources have no dialog of their own: they are listed together when nothing else is missing.
void onUserMissingItems(const Ref<RewardRequirementCheckParams>& checkParams, int multiplier);

}  // namespace game::player
