#pragma once

#include "widgets/rewards/RewardRow.h"

namespace game::dialogs {

/// The rewards of an offer: lives and coins on long cards, then everything else. They fill one line, or two if they are
/// too many. Both containers must stand in the same place.
class OfferRewards {
public:
    void show(display::DisplayObjectContainer& livesAndCoins, display::DisplayObjectContainer& others,
              player::Rewards rewards);
    /// One for each reward, starting at its widget.
    std::vector<widgets::RewardAnimationData> flights() const;

private:
    std::vector<Ref<widgets::ItemCount>> items() const;
    float widthInOneLine() const;
    void layOutInOneLine();
    void layOutInTwoLines();

    widgets::RewardRow _livesAndCoins;
    widgets::RewardRow _others;
};

}  // namespace game::dialogs
