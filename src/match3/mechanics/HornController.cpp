/*
 * Lets the horns on the active field blow bonuses away at the end of a cycle. A turn first raises
 * the counter of each active bonus, then the horns take their share one after another from a
 * single sorted list. Each bonus taken becomes a RANDOM stone with a queued explosion, and the
 * turn returns BREAK so that the cycle waits for it.
 */
#include "match3/mechanics/HornController.h"

#include "match3/board/GameField.h"
#include "match3/board/StartEffect.h"
#include "match3/board/StoneCounter.h"
#include "match3/board/gameStoneSorters.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/Exploder.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/quickSort.h"

namespace game::match3 {

const ClassInfo& HornController::info() {
    static const ClassInfo info = ClassInfo::of<HornController, Object>("match3.mechanics.HornController")
                                      .inject(&HornController::_field)
                                      .inject(&HornController::_builderDO)
                                      .inject(&HornController::_exploder)
                                      .inject(&HornController::_timeline)
                                      .inject(&HornController::_stoneCounter);
    return info;
}

// Without force, a mechanic that is switched off stays off, even if horns have appeared since.
// With it, the board is searched in any case.
void HornController::updateHornCount(bool force) {
    if (force || _canExecute) {
        _canExecute = !_field->fieldTable()->selectStones(selectors::HORN_STONES).empty();
    }
}

// Notes the horns and bonuses before the camera moves. The next turn checks its stones against
// these notes.
void HornController::cameraIsChanging() {
    if (_canExecute) {
        _seenHorns.note(*_field->fieldTable(), selectors::HORN_STONES);
        _seenBonuses.note(*_field->fieldTable(), selectors::HORN_BONUS);
    }
}

CycleEndMechanicResult HornController::internalExecuteCycleEndMechanic() {
    const bool hasBlown = createHornExplosions();
    // The notes are cleared after the explosions are created, because those still consult them,
    // and even if no horn has blown.
    _seenHorns.clear();
    _seenBonuses.clear();
    return hasBlown ? CycleEndMechanicResult::BREAK : CycleEndMechanicResult::NONE;
}

bool HornController::createHornExplosions() {
    const FieldTable& table = *_field->fieldTable();
    const std::vector<GameStone*> horns = table.selectStones(selectors::HORN_STONES, SelectType::ACTIVE_FIELD);
    // Leaving here keeps the counters as they are: bonuses don't age in a turn without horns.
    if (horns.empty()) {
        return false;
    }
    std::vector<GameStone*> bonuses = table.selectStones(selectors::HORN_BONUS, SelectType::ACTIVE_FIELD);
    quickSort(bonuses, GameStoneHornEffectSorter);
    // Counted once a turn, however many horns there are, and before blow compares. With
    // settings.move at 2, a new bonus reaches 1 and stays, and can go in the next turn.
    for (GameStone* bonus : bonuses) {
        ++bonus->hornCounter;
    }

    bool hasBlown = false;
    // The horns share the list, so no bonus is taken twice. With a count of 2 and five suitable
    // bonuses, three horns take 2, 2 and 1, and a fourth doesn't blow.
    for (GameStone* horn : horns) {
        if (_seenHorns.allows(horn) && blow(horn, bonuses)) {
            _timeline->show(PlayConcrateEffectAction{ConcreteEffect::HORN, horn->posX(), horn->posY(), 0});
            hasBlown = true;
        }
    }
    return hasBlown;
}

/// Removes bonuses from the end of the list until the horn has blown away as many as it may. Returns whether there were
/// any.
bool HornController::blow(GameStone* horn, std::vector<GameStone*>& bonuses) {
    const HornDataSource& settings = _builderDO->hornData;
    int taken = 0;
    // A bonus that fails the checks is dropped from the list too, so later horns don't try it
    // again in this turn.
    for (; taken < settings.count && !bonuses.empty(); bonuses.pop_back()) {
        GameStone* bonus = bonuses.back();
        if (_seenBonuses.allows(bonus) && bonus->notBlocked() && bonus->hornCounter >= settings.move) {
            blowAway(horn, bonus);
            ++taken;
        }
    }
    return taken > 0;
}

void HornController::blowAway(GameStone* horn, GameStone* bonus) {
    // The bonus turns into a stone of the kind RANDOM, so the counts of both kinds change. The explosion will subtract
    // the new one.
    _stoneCounter->decreaseStoneCounter(bonus);
    bonus->setEffect(StoneEffect::NONE);
    bonus->setStoneType(StoneType::RANDOM);
    _stoneCounter->increaseStoneCounter(bonus);
    bonus->silentExplode = true;

    Explosion* explosion = _exploder->createExplosion(bonus, ExplosionEffect::NONE_OUT_CELL);
    explosion->barrierExploderFlag = 0;
    explosion->startEffect = StartEffect::HORN_CHILD;
    explosion->parentStone = horn;
    // Queued without delay; this is the action that the BREAK of the turn waits for.
    _exploder->addActionToTimeline(_exploder->createExplodeAction(explosion), 0);
}

}  // namespace game::match3
