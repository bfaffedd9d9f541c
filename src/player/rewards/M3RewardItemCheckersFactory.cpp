/*
 * Answers for the names of match-3 items, reading their amounts from M3User at the time of the
 * question. Type and checker are looked up separately, so a name can have a type here without
 * having a checker.
 */
#include "player/rewards/M3RewardItemCheckersFactory.h"

#include <algorithm>

#include "player/rewards/Reward.h"
#include "player/user/M3User.h"

namespace game::player {

namespace {

constexpr std::string_view m3UserFields[] = {RewardNames::UNLIMITED_LIVES, RewardNames::LEVEL, RewardNames::LIFE,
                                             RewardNames::RESTORE_LIFE, "locationKey"};
/// The boosters that can be costs. Bonus moves can only be granted.
constexpr std::string_view boosterFields[] = {"wand",      "move",         "paw",          "lollipop",
                                              "makeSuper", "makeIceCream", "explodeSquare"};

}  // namespace

std::optional<RewardItemChecker> M3RewardItemCheckersFactory::getChecker(std::string_view rewardItemName) const {
    const std::string name(rewardItemName);
    // This must come before the search in m3UserFields, which holds the level too and would give
    // it a checker without an amount.
    if (name == RewardNames::LEVEL) {
        return RewardItemChecker(name, [] { return M3User::instance().findLastLevel(); });
    }
    if (std::ranges::count(boosterFields, name) > 0) {
        return RewardItemChecker(name, [name] { return M3User::instance().boosters().getCount(name); });
    }
    // These can be granted, but asking such a checker for its current value throws.
    if (std::ranges::count(m3UserFields, name) > 0) {
        return RewardItemChecker(name);
    }
    return std::nullopt;
}

std::optional<RewardItemType> M3RewardItemCheckersFactory::getRewardItemType(std::string_view rewardItemName) const {
    // This covers more names than boosterFields: "bonusMoves" and "bonusAskedMoves" get a type
    // here, but no checker.
    if (Reward::isBoosterByName(rewardItemName) || std::ranges::count(m3UserFields, rewardItemName) > 0) {
        return RewardItemType::M3User;
    }
    return std::nullopt;
}

}  // namespace game::player
