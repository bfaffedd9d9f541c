/*
 * Checks again the matches that were found a little earlier, since their stones may have moved or
 * been destroyed in the meantime. Each match is searched for anew among its own stones, and
 * whatever is left of it gets an explosion action of its own.
 */
#include "match3/timeline/CombinationsCleanAction.h"

#include "match3/board/GameField.h"
#include "match3/matching/Combination.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

void CombinationsCleanAction::execute() {
    std::vector<GameStone*> stones;
    for (const Combination* found : _combinations) {
        if (found->stone()->isMoving || found->stone()->lastStepMove) {
            continue;  // the match will be found again when this stone has come to rest
        }
        // assign() also drops the stones of the previous match.
        stones.assign(1, found->stone());
        stones.insert(stones.end(), found->stones().begin(), found->stones().end());
        // A match may survive the loss of a stone, so the rest is still searched.
        std::erase_if(stones, [](const GameStone* stone) { return stone->isDestroyed(); });
        std::vector<Combination*> left = factory->field->findCombinations(stones, false, true);
        if (!left.empty()) {
            const auto explosion = make<ExplodeCombinationsAction>(std::move(left));
            explosion->lockStones();
            factory->timeline->addAction(explosion, 0);
        }
    }
}

}  // namespace game::match3
