#include "dialogs/offers/OfferRewards.h"

#include <algorithm>

namespace game::dialogs {

using player::Reward;
using player::RewardNames;

void OfferRewards::show(display::DisplayObjectContainer& livesAndCoins, display::DisplayObjectContainer& others,
                        player::Rewards rewards) {
    constexpr float WIDTH = 640;
    constexpr float ROW_SHIFT = 70;
    const auto coins = std::stable_partition(rewards.begin(), rewards.end(), [](const Reward& reward) {
        return reward.name == RewardNames::UNLIMITED_LIVES || reward.name == RewardNames::LIFE;
    });
    const auto rest = std::stable_partition(coins, rewards.end(),
                                            [](const Reward& reward) { return reward.name == RewardNames::COINS; });
    _livesAndCoins.show<widgets::ItemCountLong>(livesAndCoins, {rewards.begin(), rest}, {.maxWidth = WIDTH});
    _others.show<widgets::ItemCount>(others, {rest, rewards.end()}, {.maxWidth = WIDTH});
    if (rest != rewards.begin() && rest != rewards.end()) {
        for (const Ref<widgets::ItemCount>& item : _livesAndCoins.items()) {
            item->setY(-ROW_SHIFT);
        }
        for (const Ref<widgets::ItemCount>& item : _others.items()) {
            item->setY(ROW_SHIFT);
        }
    }
}

std::vector<player::RewardAnimationData> OfferRewards::flights() const {
    std::vector<player::RewardAnimationData> flights = _livesAndCoins.flights();
    std::ranges::move(_others.flights(), std::back_inserter(flights));
    return flights;
}

}  // namespace game::dialogs
