/*
 * Shows an offer's rewards as cards in two rows that share one centre. The list is split between
 * the rows, and then all the cards are measured together: if they fit, both rows are placed as one
 * continuous line, otherwise one row moves up and the other down.
 */
#include "dialogs/offers/OfferRewards.h"

#include <algorithm>

namespace game::dialogs {

using player::Reward;
using player::RewardNames;

namespace {

constexpr float ROOM = 740;
constexpr float GAP = 16;

}  // namespace

void OfferRewards::show(display::DisplayObjectContainer& livesAndCoins, display::DisplayObjectContainer& others,
                        player::Rewards rewards) {
    // Lives come to the front, then coins right behind them. Both partitions are stable, so the
    // offer's own order holds inside each group.
    const auto coins = std::stable_partition(rewards.begin(), rewards.end(), [](const Reward& reward) {
        return reward.name == RewardNames::UNLIMITED_LIVES || reward.name == RewardNames::LIFE;
    });
    const auto rest = std::stable_partition(coins, rewards.end(),
                                            [](const Reward& reward) { return reward.name == RewardNames::COINS; });
    _livesAndCoins.show<widgets::ItemCountLong>(livesAndCoins, {rewards.begin(), rest}, {.maxWidth = ROOM});
    _others.show<widgets::ItemCount>(others, {rest, rewards.end()}, {.maxWidth = ROOM});
    // When the cards are too wide but all in one row, neither branch runs and that row keeps the
    // layout from its own show().
    if (widthInOneLine() <= ROOM) {
        layOutInOneLine();
    } else if (!_livesAndCoins.items().empty() && !_others.items().empty()) {
        layOutInTwoLines();
    }
}

std::vector<Ref<widgets::ItemCount>> OfferRewards::items() const {
    std::vector<Ref<widgets::ItemCount>> items = _livesAndCoins.items();
    std::ranges::copy(_others.items(), std::back_inserter(items));
    return items;
}

float OfferRewards::widthInOneLine() const {
    // Starts one gap short, as n cards have n - 1 gaps: two cards of 100 give -16 + 116 + 116 =
    // 216.
    float width = -GAP;
    for (const Ref<widgets::ItemCount>& item : items()) {
        width += item->width() / item->scale() + GAP;
    }
    return width;
}

void OfferRewards::layOutInOneLine() {
    constexpr float LARGEST = 1.4F;
    // A line of 600 grows by 740 / 600 = 1.23, while one of 400 would grow by 1.85 and is held at
    // 1.4.
    const float scale = std::min(LARGEST, ROOM / widthInOneLine());
    float left = -scale * widthInOneLine() / 2;
    for (const Ref<widgets::ItemCount>& item : items()) {
        item->setScale(scale);
        item->setX(left + item->width() / 2);
        left += item->width() + GAP * scale;
    }
}

void OfferRewards::layOutInTwoLines() {
    constexpr float SHIFT = 70;
    for (const Ref<widgets::ItemCount>& item : _livesAndCoins.items()) {
        item->setY(-SHIFT);
    }
    for (const Ref<widgets::ItemCount>& item : _others.items()) {
        item->setY(SHIFT);
    }
}

std::vector<widgets::RewardAnimationData> OfferRewards::flights() const {
    std::vector<widgets::RewardAnimationData> flights = _livesAndCoins.flights();
    std::ranges::move(_others.flights(), std::back_inserter(flights));
    return flights;
}

}  // namespace game::dialogs
