/*
 * Keeps the counters of a level attempt and works out the figures that take more than an
 * increment. The available moves and the hint are noted before a swap, and the check methods then
 * hold them against what the swap made. addMoves() has to run before checkGoal(), which takes the
 * current swap off the total again.
 */
#include "match3/statistics/CategoryLevels.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "match3/board/StoneEffect.h"
#include "match3/board/Utils.h"
#include "match3/matching/BonusCollector.h"
#include "match3/matching/Combination.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

// Hints and made matches both go through here, so that the two sides compared in checkGoalMissed()
// are built alike.
std::vector<const GameStone*> stonesWithCentre(const Combination& combination) {
    std::vector<const GameStone*> stones(combination.stones().begin(), combination.stones().end());
    stones.push_back(combination.stone());
    return stones;
}

}  // namespace

void CategoryLevels::setAvailableBonusCombinations(Moves combinations, const BonusCollector& bonusCollector) {
    // A null list gives false, which also replaces the answer for the previous swap.
    hasBonusCombination = combinations && std::ranges::any_of(*combinations, [&](const Combination* move) {
                              return bonusCollector.getBonus(*move) != StoneEffect::NONE;
                          });
}

void CategoryLevels::setHintManagerCombination(const Combination& combination) {
    hintManagerCombination = stonesWithCentre(combination);
}

void CategoryLevels::addAvailableMovesList(Moves combinations) {
    // An empty list is entered as 0 and lowers the average, whereas -1 is left out of it.
    availableMovesList.push_back(combinations ? static_cast<int>(combinations->size()) : -1);
}

void CategoryLevels::addCombo(BonusCounts& counts, std::string_view bonusName) {
    ++counts[std::string(bonusName)];
    // The flag adds 1 for the player's own swap and 0 for a cascade.
    simpleCombBonus += superComboUserMove;
}

void CategoryLevels::checkGoal() {
    if (movesBeforeGoal < 0) {
        // The current swap is already in moves: when the third swap is the first to serve a goal,
        // 3 - 1 = 2 came before it.
        movesBeforeGoal = moves - 1;
    }
}

void CategoryLevels::checkGoalMissed(const std::vector<Combination*>& combinations) {
    // Taken out even when a match turns out to equal it, so that one hint judges one swap at most.
    const auto hinted = std::exchange(hintManagerCombination, std::nullopt);
    if (!hinted) {
        return;
    }
    failGoalMissed += std::ranges::none_of(combinations, [&](const Combination* made) {
        // The stones are compared as pointers and in any order, so it doesn't matter which of them
        // is the centre.
        return std::ranges::is_permutation(stonesWithCentre(*made), *hinted);
    });
}

void CategoryLevels::addBuyedBooster(const std::string& booster, bool isFuuu) {
    fuuuBooster[booster].push_back(isFuuu);
    goalsBooster[booster].push_back(getProgressRound());
}

void CategoryLevels::addRealSpent(float value) {
    realSpent += value;
    Cc::log(fmt::format("addRealSpent value: {}, total: {}", value, realSpent));
}

void CategoryLevels::setVideoAdsGenerated(std::string_view name) {
    ++videoAdsGenerated;
    videoAdsName.append(name).append(", ");
}

float CategoryLevels::getProgressRound() const {
    return Utils::numberRoundTo(static_cast<float>(progress), 2);
}

float CategoryLevels::getAvailableMovesListAvg() const {
    int sum = 0;
    int known = 0;
    for (const int count : availableMovesList) {
        if (count >= 0) {
            sum += count;
            ++known;
        }
    }
    // For the entries 4, -1 and 0 the sum is 4 over 2 known ones, which gives 2. Without a known
    // entry the division by zero is avoided.
    return known > 0 ? Utils::numberRoundTo(static_cast<float>(sum) / static_cast<float>(known), 2) : 0;
}

}  // namespace game::match3
