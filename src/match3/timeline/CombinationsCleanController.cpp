/*
 * Collects the stones that have just come to rest and queues the explosion of the matches they
 * form. The flag lastStepMove carries the news: other code sets it on a stone, and the search here
 * takes it back. Matches go through CombinationsCleanAction, which checks them again after the
 * delay, while completed runes go straight to ExplodeCombinationsAction.
 */
#include "match3/timeline/CombinationsCleanController.h"

#include "match3/board/GameField.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/DelayedExploderController.h"
#include "match3/mechanics/RuneController.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/CombinationsCleanAction.h"
#include "match3/timeline/CycleLimit.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

// The injected pointers are null until they have been filled in, and the other methods use them
// without a check.
const ClassInfo& CombinationsCleanController::info() {
    static const ClassInfo info =
        ClassInfo::of<CombinationsCleanController, Object>("match3.timeline.CombinationsCleanController")
            .inject(&CombinationsCleanController::_field)
            .inject(&CombinationsCleanController::_runeController)
            .inject(&CombinationsCleanController::_gameTimeline)
            .inject(&CombinationsCleanController::_delayerExploder)
            .inject(&CombinationsCleanController::_fieldBuilderDo)
            .inject(&CombinationsCleanController::_statistics)
            .inject(&CombinationsCleanController::_limit)
            .inject(&CombinationsCleanController::_fallController);
    return info;
}

void CombinationsCleanController::execute() {
    // Whoever holds the stones in their places also holds back their matches.
    if (!lock && !_fallController->isHeld()) {
        explodeMatches();
    }
}

bool CombinationsCleanController::manualExecute() {
    const bool hasMatches = explodeMatches();
    // explodeDelayed() must stay on the left of the ||, as it would be skipped after a successful
    // search if the two were exchanged.
    return _delayerExploder->explodeDelayed() || hasMatches;
}

/// Explodes the matches of stones that have come to rest. Returns whether there were any.
bool CombinationsCleanController::explodeMatches() {
    _selectedStones.clear();
    // Outside a cycle, or when the limit forbids cascades, no stone is collected. The stones then
    // keep lastStepMove, so a later search can still find them.
    if (_gameTimeline->cycleStarted() && _limit->allowsCascades()) {
        _field->fieldTable()->walk(SelectType::ACTIVE_FIELD, nullptr, [this](GameCell* cell) {
            GameStone* stone = cell->getStone();
            if (selectors::LAST_STEP_FINISH_MOVE(cell, stone) && !cell->isNull && !stone->isDestroyed()) {
                _selectedStones.push_back(stone);
            }
            return true;
        });
    }
    // Runes too are looked at only when some stone has come to rest.
    if (_selectedStones.empty()) {
        return false;
    }
    // The flags are cleared whether or not a match turns up, so that the same stones aren't
    // searched again in the next frame.
    for (GameStone* stone : _selectedStones) {
        stone->lastStepMove = false;
    }
    _statistics->superComboUserMove = false;
    const std::vector<Combination*> matches = _field->findCombinations(_selectedStones, false, false);
    std::vector<Combination*> runes;
    _runeController->haveCompletedRunes(runes);

    const bool isOldMode = _fieldBuilderDo->oldMode();
    const float delay = isOldMode ? 0.2f : 0.35f;
    if (!matches.empty()) {
        _gameTimeline->addAction(make<CombinationsCleanAction>(matches), delay);
    }
    if (!runes.empty()) {
        _gameTimeline->addAction(make<ExplodeCombinationsAction>(runes, !isOldMode), delay);
    }
    // True means that something was queued; a match may still be gone when the delay is over.
    return !matches.empty() || !runes.empty();
}

}  // namespace game::match3
