/*
 * Ages the ink on the board at the end of a cycle and keeps the ink counter in step.
 * fillInkElements changes cells and stones first; the cycle-end step then shows the effects,
 * delays the redraws and recounts. Ink reported from outside goes through addInkCount, which
 * raises the counter without a recount.
 */
#include "match3/mechanics/ink/InkController.h"

#include "match3/ai/BossFightController.h"
#include "match3/board/ColumnData.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/timeline/BossDamageAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

constexpr int MOVES_UNTIL_INK_GROWS = 4;

// Stones for which the age of the ink below is held at 0. A net does so only while the stone is
// not an ink element itself.
bool keepsInkDown(const GameStone* stone) {
    return stone->isSand() || stone->isAmber() || (stone->isNet() && !stone->isInkElement()) ||
           stone->countsAs() == StoneType::PLATE;
}

}  // namespace

const ClassInfo& InkController::info() {
    static const ClassInfo info = ClassInfo::of<InkController, Object>("match3.mechanics.ink.InkController")
                                      .inject(&InkController::_field)
                                      .inject(&InkController::_timeline)
                                      .inject(&InkController::_effects)
                                      .inject(&InkController::_counter)
                                      .inject(&InkController::_bossFightController);
    return info;
}

// Cells without a stone are left out, so callers may use getStone() unchecked.
std::vector<GameCell*> InkController::growingCells() const {
    const auto isGrowing = [](GameCell* cell) { return cell->getStone() && selectors::INK_FOR_CONTROLLER(cell); };
    return _field->fieldTable()->selectCells(isGrowing, SelectType::ACTIVE_FIELD);
}

void InkController::updateInkCounter() {
    for (GameCell* cell : growingCells()) {
        if (keepsInkDown(cell->getStone())) {
            cell->inkCounter = 0;
        }
    }
}

void InkController::updateInkElementsCount(bool onInitialise) {
    int count = 0;
    _field->fieldTable()->walk(SelectType::ALL_FIELD, nullptr, [&count](const GameCell* cell) {
        const GameStone* stone = cell->isNull ? nullptr : cell->getStone();
        // A cell adds up to two: one for its own ink and one for an ink element on it.
        count += cell->hasInk() + (stone && stone->isInkElement() && !stone->isDestroyed());
        return true;
    });
    const int before = _counter->getValue(KEY);
    _canExecute = count > 0;
    if (count != before) {
        _counter->setCounterValue(KEY, count);
    }
    // Ink already announced through addInkCount is no rise here. If the counter stood at 3 and two
    // cells were added, it is at 5, and a recount of 5 queues no damage.
    if (count > before && !onInitialise) {
        _timeline->addAction(make<BossDamageAction>(nullptr), 0);
    }
    // A rise from 0 sends no counter update from here.
    if (count > before && before > 0) {
        _timeline->show(UpdateCounterAction{KEY});
    }
}

void InkController::addInkCount(int count) {
    _canExecute = true;
    _counter->addCounterValue(KEY, count);
    if (_bossFightController->isBossLevel()) {
        // The boss counter is set to the new total, not raised by count, so the two cannot drift
        // apart.
        _bossFightController->bossCounter()->setCounterValue(KEY, _counter->getValue(KEY));
    }
    _timeline->show(UpdateCounterAction{KEY, count});
}

CycleEndMechanicResult InkController::internalExecuteCycleEndMechanic() {
    const std::vector<GameCell*> cells = fillInkElements();
    if (cells.empty()) {
        return CycleEndMechanicResult::NONE;
    }
    std::vector<GameStone*> stones;
    for (const GameCell* cell : cells) {
        const GameStone* stone = stones.emplace_back(cell->getStone());
        _timeline->show(PlayConcrateEffectAction{ConcreteEffect::INK_ELEMENT_CREATE, cell->posX(), cell->posY(),
                                                 stone->inkElementLevel});
    }
    // The model has changed already; the redraws wait until the climbing effect has played, or the
    // result would be seen too early.
    const float climbing = _effects->getConcreteEffectDuration(ConcreteEffect::INK_ELEMENT_CREATE);
    _timeline->show(UpdateCellsAction{cells}, climbing);
    _timeline->show(UpdateStonesAction{stones}, climbing);
    updateInkElementsCount(false);
    return CycleEndMechanicResult::BREAK;
}

/// Counts one more move for all ink, and returns the cells where it has grown.
std::vector<GameCell*> InkController::fillInkElements() {
    std::vector<GameCell*> grown;
    for (GameCell* cell : growingCells()) {
        GameStone* stone = cell->getStone();
        if (keepsInkDown(stone) || stone->countsAs() == StoneType::GHOST || isBrokenPartOfColumn(cell)) {
            // The counter goes up before the check for an empty stone, so ink under an empty one
            // keeps ageing past 4 and climbs at the first count that finds a real stone there.
            cell->inkCounter = 0;
        } else if (++cell->inkCounter >= MOVES_UNTIL_INK_GROWS && stone->countsAs() != StoneType::EMPTY) {
            ++stone->inkElementLevel;
            cell->inkLevel = 0;
            // Fresh ink at 0 climbs on the fourth count. The first layer restarts the counter at
            // 1, so the second follows after three more counts (2, 3, 4); from then on it restarts
            // at 0.
            cell->inkCounter = stone->inkElementLevel < 2 ? 1 : 0;
            grown.push_back(cell);
        }
    }
    return grown;
}

}  // namespace game::match3
