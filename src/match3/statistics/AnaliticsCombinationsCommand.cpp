/*
 * Sorts the matches of one event into the level's statistics. Each match is first counted for its
 * bonus, and the matches are tested for a goal until one serves it. Then, for a player's swap
 * alone, the whole set is judged once: as progress, as a bonus or as a missed chance. The flag
 * superComboUserMove in CategoryLevels steers both halves and is used up on the way.
 */
#include "match3/statistics/AnaliticsCombinationsCommand.h"

#include <algorithm>

#include "match3/ai/HintsManager.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/GameStone.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/matching/BonusCollector.h"
#include "match3/matching/Combination.h"
#include "match3/statistics/CategoryLevels.h"

namespace game::match3 {

const ClassInfo& AnaliticsCombinationsCommand::info() {
    static const ClassInfo info =
        ClassInfo::of<AnaliticsCombinationsCommand, Object>("match3.statistics.AnaliticsCombinationsCommand")
            .inject(&AnaliticsCombinationsCommand::_event)
            .inject(&AnaliticsCombinationsCommand::_statistics)
            .inject(&AnaliticsCombinationsCommand::_bonusCollector)
            .inject(&AnaliticsCombinationsCommand::_hintsManager)
            .inject(&AnaliticsCombinationsCommand::_builderDO);
    return info;
}

void AnaliticsCombinationsCommand::execute() {
    const std::vector<Combination*>& combinations = _event->combinations;
    bool madeBonus = false;
    bool isForGoal = false;
    for (Combination* combination : combinations) {
        // The call stands left of || so that it runs for every match. The other way round, the
        // first bonus would keep the later ones from being counted.
        madeBonus = countBonus(*combination) || madeBonus;
        isForGoal = isForGoal || servesGoal(*combination);
    }
    // Read and cleared only after the loop, because countBonus() still needs the flag. Matches
    // that come with the flag down have their bonuses counted but end here, so a cascade adds no
    // move.
    if (!std::exchange(_statistics->superComboUserMove, false)) {
        return;
    }
    _statistics->addMoves();
    if (isForGoal) {
        _statistics->checkGoal();
    } else if (!madeBonus) {
        _statistics->checkBonusMissed();
        _statistics->checkGoalMissed(combinations);
    }
}

/// Counts a bonus that the player made or a pair of bonuses that they swapped. Returns whether it was either.
bool AnaliticsCombinationsCommand::countBonus(const Combination& combination) {
    // For a super match subType alone decides: an empty one gives false, and the bonus collector
    // isn't asked.
    if (combination.isSuper) {
        if (!combination.subType.empty()) {
            _statistics->addSuperCombo();
        }
        return !combination.subType.empty();
    }
    const StoneEffect* bonus = _bonusCollector->getBonus(combination);
    if (bonus == StoneEffect::NONE) {
        return false;
    }
    const bool isManual = _statistics->superComboUserMove;
    _statistics->addCombo(isManual ? _statistics->superComboManual : _statistics->superComboAuto, bonus->name);
    // A cascade's bonus has been tallied in superComboAuto, yet it doesn't count as made by the
    // player.
    return isManual;
}

bool AnaliticsCombinationsCommand::servesGoal(Combination& combination) const {
    // A copy, because the centre stone is put in front of the others for the hints manager and for
    // the search below.
    std::vector<GameStone*> exploded = combination.stones();
    exploded.insert(exploded.begin(), combination.stone());
    switch (_hintsManager->getBehaviorType(combination, exploded)) {
        case BehaviorType::Mark:
        case BehaviorType::BonusesMerge:
            return true;
        case BehaviorType::Radius3:
            // This type serves a goal only when a big bomb is among the stones, the centre
            // included.
            return std::ranges::find(exploded, StoneEffect::BIG_BOMB, &GameStone::effect) != exploded.end();
        case BehaviorType::Bottom:
            return _builderDO->getRequirementByType("rune");
        case BehaviorType::Radius2:
            return _builderDO->getRequirementByType("milk") || _builderDO->getRequirementByType("water");
        default:
            return false;
    }
}

}  // namespace game::match3
