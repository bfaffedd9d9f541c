/*
 * Decides whether a reward is claimable: unclaimed, and allowed by flag or completed level.
 */
#include "player/billing/RewardEvent.h"

#include "player/user/M3User.h"

namespace game::player {

bool RewardEvent::canClaimReward() const {
    return !_isClaimed && (_canClaimReward || M3User::instance().isCompleteConcreteLevel(_level));
}

}  // namespace game::player
