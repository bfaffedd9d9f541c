/*
 * Translates reward names into picture names by looking them up in one constant table. The public
 * methods differ in which column they read and in what they return for a name that has no entry.
 */
#include "widgets/rewards/DovizudivRewardsIconHelper.h"

#include <algorithm>

#include "player/rewards/Reward.h"

namespace game::widgets {

namespace {

constexpr const char* UNKNOWN_REWARD_ICON = "CoinsPackImageBg_3";
constexpr int COIN_PACKS = 5;

struct RewardIcons {
    std::string_view reward;
    const char* icon;
    // Empty means that the reward has no large picture.
    const char* largeBooster = "";
};

constexpr RewardIcons ICONS[] = {
    {"coin_one", "IconOneCoin"},
    {"coins", "CoinsPackImageBg_3"},
    {"unlimitedLives", "HeartIconInfiniteSmall"},
    {"Life", "HeartIconBlank"},
    {"move", "BoosterIconMoveBg", "BoosterMoveBigBgShadow"},
    {"paw", "BoosterIconPawBg", "BoosterPawBigBgShadow"},
    {"wand", "BoosterIconWandBg", "BoosterWandBigBgShadow"},
    {"lollipop", "BoosterIconLollipopBg", "BoosterLollipopBigBgShadow"},
    {"makeSuper", "makeSuperSmall", "makeSuperBig"},
    {"makeIceCream", "makeIceCreamSmall", "makeIceCreamBig"},
    {"explodeSquare", "explodeSquareSmall", "explodeSquareBig"},
    {"farmMoney", "farmMoney"},
    {"IconCoinBig", "IconCoinBig"},
    {"IconExpBig", "IconExpBig"},
    {"farmStars", "farmStars"},
    {"farmLevel", "farmLevel"},
    {"xp", "farmLevel"},
    {"surprise", "RewardSurprise"},
    {"BoosterAllSpeedUp", "BoosterAllSpeedUp"},
    {"BoosterBuildSpeedUp", "BoosterBuildSpeedUp"},
};

// Names must match exactly, including case: "Life" is found, "life" is not. The result points into
// the constant table, so it stays valid; it is null for an unknown name.
const RewardIcons* iconsOf(std::string_view reward) {
    const auto found = std::ranges::find(ICONS, reward, &RewardIcons::reward);
    return found == std::end(ICONS) ? nullptr : found;
}

}  // namespace

std::string DovizudivRewardsIconHelper::getIcon(std::string_view rewardName, bool allowNull) const {
    if (const RewardIcons* const icons = iconsOf(rewardName)) {
        return icons->icon;
    }
    return allowNull ? "" : UNKNOWN_REWARD_ICON;
}

std::string DovizudivRewardsIconHelper::getCoinIcon(int index) const {
    // Indexes 1 to 5 are kept and others fall back to 1: 3 gives "CoinsPackImage_3", while 0 and 6
    // give "CoinsPackImage_1".
    return "CoinsPackImage_" + std::to_string(index >= 1 && index <= COIN_PACKS ? index : 1);
}

// An unknown name and a known one without a large picture both give an empty string, which
// getDaylyBonusIcon() relies on.
std::string DovizudivRewardsIconHelper::getBoosterLargeIcon(std::string_view boosterName) const {
    const RewardIcons* const icons = iconsOf(boosterName);
    return icons ? icons->largeBooster : "";
}

// Prefers the large picture: "paw" gives "BoosterPawBigBgShadow". "farmStars" has none and gives
// its ordinary icon, and an unknown name ends at the coin pack. Unlimited lives are handled first,
// with a picture that isn't in the table.
std::string DovizudivRewardsIconHelper::getDaylyBonusIcon(std::string_view rewardName) const {
    if (rewardName == player::RewardNames::UNLIMITED_LIVES) {
        return "LifeBigBgShadow";
    }
    const std::string large = getBoosterLargeIcon(rewardName);
    return large.empty() ? getIcon(rewardName) : large;
}

}  // namespace game::widgets
