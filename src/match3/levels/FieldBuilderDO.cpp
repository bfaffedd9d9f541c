/*
 * Copies a level's data into the form a board is built from, and answers questions that combine it
 * with the player's record. The lost attempts that count select an ease, and the ease may in turn
 * replace the level's own settings for unique stones.
 */
#include "match3/levels/FieldBuilderDO.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/generation/StoneGenerator.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

// Returns the first match in the order of the list. The goal still belongs to the list, and the
// pointer allows changing it even though the lookups are const.
template <class Rule>
LevelRequirement* findGoal(const LevelRequirements& requirements, Rule rule) {
    const auto found = std::ranges::find_if(requirements, [&](const auto& goal) { return rule(*goal); });
    return found != requirements.end() ? found->get() : nullptr;
}

}  // namespace

// The goals go through copyRequirements because their counts change during play. A level without
// boosters of its own gets the usual ones.
FieldBuilderDO::FieldBuilderDO(const DataSources& data)
    : levelVersion(data.levelVersion),
      gameModeDifficulty(data.levelDifficulty),
      mechanicsMode(data.mechanicsMode),
      levelSource{data.levelData, data.levelSize.width, data.levelSize.height, data.levelSize.activeWidth,
                  data.levelSize.activeHeight},
      saveColor(data.saveColor),
      randomizeColor(data.randomizeColor),
      motionPriorityFree(data.motionPriorityFree),
      balanceData(data.balanceData),
      requirements(copyRequirements(data.requirements)),
      starsData(data.starsData),
      cameras(data.cameras),
      climbPenalty(data.climbPenalty),
      climbNeighbourOnly(data.climbNeighbourOnly),
      hornData(data.horn),
      inkwellData(data.inkwell),
      ghostData(data.ghostData),
      postersLimit(data.postersLimit),
      shuffleData(data.shuffleData),
      boosters(data.boosters.value_or(StartBoosterDataSource::usual())),
      simplification(data.simplification),
      hand(data.isEvilHandEnabled) {}

LevelRequirement* FieldBuilderDO::getRequirementByType(std::string_view type) const {
    return findGoal(requirements, [&](const LevelRequirement& goal) { return goal.getType() == type; });
}

LevelRequirement* FieldBuilderDO::getRequirementBySubtype(std::string_view subtype) const {
    return findGoal(requirements, [&](const LevelRequirement& goal) { return goal.getSubType() == subtype; });
}

LevelRequirement* FieldBuilderDO::getRequirementByStone(std::string_view stoneType) const {
    return findGoal(requirements, [&](const LevelRequirement& goal) {
        // A goal of another type is passed over even if it names the same stone.
        return goal.getType() == "stone" && goal.getStone() == stoneType;
    });
}

int FieldBuilderDO::getLoseStreak() const {
    Cc::log(fmt::format("getLoseStreak loseAttempts: {}, freezeAttempts: {}, easesFreezing: {}, loseStreak: {}",
                        loseAttempts, freezeAttempts, easesFreezingCount, loseStreak));
    // With a streak of 2 and 5 lost attempts, the result is 2 while easesFreezingCount is 0, and 5
    // once it is 1 or more. ALL_HELP is returned in both cases. The freezeAttempts are logged but
    // don't affect the result.
    return loseStreak == ALL_HELP || easesFreezingCount < 1 ? loseStreak : loseAttempts;
}

const EaseData* FieldBuilderDO::getEase() const {
    return StoneGenerator::easeByAttemps(balanceData.eases, getLoseStreak());
}

int FieldBuilderDO::getUniqueStonePercent() const {
    const EaseData* ease = getEase();
    // The flag ue decides, not the number: an ease that sets ue but leaves out un gives 0 percent.
    return ease && ease->ue ? ease->un : balanceData.stones.uniqueStonePercent;
}

bool FieldBuilderDO::getFallingUniqueStones() const {
    const EaseData* ease = getEase();
    // Depends on the same flag ue, so an ease replaces both settings or neither.
    return ease && ease->ue ? ease->uf : balanceData.stones.fallingUniqueStones;
}

}  // namespace game::match3
