/*
 * Takes an uncovered poster off the board in one step of the timeline. Stones on its open cells
 * that may be destroyed become a single combination, whose explosion is queued first. Then the
 * poster gives up its cells, listeners hear of it, and the score and the "poster" counter go up.
 * The boss damage is queued last, also when there was nothing to explode.
 */
#include "match3/mechanics/poster/ExplodePosterAction.h"

#include "match3/board/BoardEvents.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/explosions/ScoreController.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/matching/Combination.h"
#include "match3/timeline/BossDamageAction.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

void ExplodePosterAction::execute() {
    if (Combination* combination = createDestroyPosterCombination()) {
        factory->timeline->addAction(make<ExplodeCombinationsAction>(std::vector{combination}), 0);
    }
    _poster->clearCellsFromPoster();
    factory->ed->dispatchEvent(PosterEvent(PosterEvent::REMOVE_POSTER, _poster));

    ScoreController& scores = *factory->scoreController;
    scores.addScores(scores.getScorePoster(*_poster), nullptr);
    scores.sinhroniseScores();
    factory->counter->addCounterValue("poster", 1);
    ++factory->timeline->explodeActionsExecuted;  // has the level judged even if no stone explodes
    factory->timeline->addAction(make<BossDamageAction>(nullptr), 0);
}

/// Null when no stone on the poster can be destroyed.
Combination* ExplodePosterAction::createDestroyPosterCombination() const {
    Combination::Stones stones;
    for (const auto& [cell, isCovered] : _poster->cells()) {
        GameStone* stone = cell->isNull ? nullptr : cell->getStone();
        if (!isCovered && selectors::DESTRUCTIBLE_FROM_POSTER(cell, stone)) {
            stones.push_back(stone);
        }
    }
    if (stones.empty()) {
        return nullptr;
    }
    using Line = Combination::Line;
    // The first stone is passed by itself and the others as the line: for stones A, B and C the
    // line is B, C, and for a single stone it is empty. Both front() and subspan(1) need at least
    // one stone, hence the return above.
    return factory->field->arena().create<Combination>(stones.front(), nullptr, Line(stones).subspan(1), Line{},
                                                       nullptr, std::nullopt, Line{}, true);
}

}  // namespace game::match3
