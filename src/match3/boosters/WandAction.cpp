/*
 * Picks one of three outcomes for a stone under the wand. The hit is tested against a table of
 * goals that it could advance, and an entry counts only while its goal is unfinished. If none
 * counts, the stone's level and plainness decide.
 */
#include "match3/boosters/WandAction.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/mechanics/LevelCompleteController.h"

namespace game::match3 {

namespace {

bool isPlainStone(const GameStone& stone) {
    return stone.countsAs()->regular && stone.effect() == StoneEffect::NONE;
}

bool isGoalOpen(const LevelCompleteController& judge, bool isPlayer, std::string_view type, std::string_view subType) {
    const LevelRequirement* goal = judge.getRequirmentByType(type, isPlayer);
    // An empty subtype accepts whatever goal the type finds; a given one must equal the goal's
    // subtype or its stone.
    return goal && (subType.empty() || goal->getSubType() == subType || goal->getStone() == subType) &&
           !judge.isRequirementComplete(*goal);
}

/// Whether one hit on the stone collects something for an unfinished goal.
bool isGoalStone(const GameField& field, const LevelCompleteController& judge, const GameStone& stone) {
    using T = StoneType;
    static const StoneTypeSet collected{T::INKWELL, T::PLATE, T::GNOME, T::LOCK, T::CRAFT, T::FISH, T::GHOST};
    const GameCell* cell = field.getCell(stone.posX(), stone.posY());
    const T* kind = stone.countsAs();
    const bool isLastHit = stone.getTotalLevel() == 1;
    const bool isUnderLayers = stone.isAmber() || stone.isInkElement();
    // Tests the cell for null first, so the puddle and ice entries below can read it once this
    // holds.
    const bool reachesCell = cell && !stone.isBarrier() && stone.notBlocked() && !cell->hasInk();

    // One hit takes one level, so a layer must be at exactly 1 with no other layer over it: under
    // amber, a net at level 1 doesn't count for "destroyNet".
    const struct {
        bool isCollected;
        std::string_view type;
        std::string_view subType = {};
    } goals[] = {
        {isLastHit && (isPlainStone(stone) || collected.contains(kind)), kind->name, kind->name},
        {stone.amberLevel == 1, "destroyAmber", "destroyAmber"},
        {stone.netLevel == 1 && !isUnderLayers, "destroyNet", "destroyNet"},
        {stone.sandLevel == 1 && !isUnderLayers && !stone.isNet(), "destroySand", "destroySand"},
        {stone.inkElementLevel == 1 && !stone.isAmber(), "ink_element"},
        {stone.mark && stone.notBlocked(), "mark"},
        {isLastHit && kind == T::FISH, "fish"},
        {reachesCell && cell->puddleLevel == 1, "puddle"},
        {reachesCell && !cell->hasPuddle() && cell->iceLevel == 1, "ice"},
        {isLastHit && stone.effect() == StoneEffect::CLIMB, "climb"},
        {isLastHit && stone.effect() == StoneEffect::ENERGY, "energy"},
        {isLastHit && stone.effect() == StoneEffect::KEY, "key"},
    };
    return std::ranges::any_of(goals, [&](const auto& goal) {
        return goal.isCollected && isGoalOpen(judge, field.player, goal.type, goal.subType);
    });
}

}  // namespace

WandAction getWandAction(const GameField& field, const LevelCompleteController& judge, const GameStone& stone) {
    if (isGoalStone(field, judge, stone)) {
        return WandAction::FLY;
    }
    // No open goal wants the stone here. A plain one at total level 1 is eaten; at level 2, or
    // with an effect, it is destroyed.
    return stone.getTotalLevel() == 1 && isPlainStone(stone) ? WandAction::EAT : WandAction::DESTROY;
}

}  // namespace game::match3
