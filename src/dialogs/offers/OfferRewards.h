#pragma once

#include "widgets/rewards/RewardRow.h"

namespace game::dialogs {

/// The rewards of an offer in two rows: lives and coins on long cards, and everything else below them. Both containers
/// stand in the same place, so a row that is alone is centred.
class OfferRewards {
public:
    void show(display::DisplayObjectContainer& livesAndCoins, display::DisplayObjectContainer& others,
              player::Rewards rewards);
    /// One for each reward, starting at its widget.
    std::vector<player::RewardAnimationData> flights() const;

private:
    widgets::RewardRow _livesAndCoins;
    widgets::RewardRow _others;
};

}  // namespace game::dialogs
