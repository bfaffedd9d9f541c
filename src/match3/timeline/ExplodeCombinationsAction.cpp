/*
 * Explodes a set of matches in two stages: their stones are locked as soon as the action is added,
 * and execute() later plans the explosions, spreads their delays and creates the actions for them.
 */
#include "match3/timeline/ExplodeCombinationsAction.h"

#include <algorithm>

#include "match3/board/GameStone.h"
#include "match3/explosions/Exploder.h"
#include "match3/matching/Combination.h"
#include "match3/timeline/ActionsFactory.h"

namespace game::match3 {

// A stone that belongs to two combinations may be visited twice, so visitors must tolerate
// repetition.
template <class Visit>
void ExplodeCombinationsAction::forEachStone(Visit visit) {
    for (const Combination* combination : _combinations) {
        visit(combination->stone());
        std::ranges::for_each(combination->stones(), visit);
    }
}

void ExplodeCombinationsAction::lockStones() {
    forEachStone([this](GameStone* stone) {
        stone->lockCombination = true;
        stone->lockFall = true;
        stone->skipInBonusSelector = stone->skipInBonusSelector || _skipBonusSelector;
    });
}

void ExplodeCombinationsAction::execute() {
    const std::vector<Explosion*> roots = factory->exploder->explodeCombinations(_combinations);
    // Delays must be in place before the actions are created from the roots. At 0.05 seconds per
    // cell, a child at distance 2 gets 0.1 s.
    for (const Explosion* root : roots) {
        if (root->explosions.size() == 2) {
            for (Explosion* child : root->explosions) {
                child->addDelaySec(root->getDistance(*child) * _secondsPerCell);
            }
        }
    }
    factory->exploder->createExplodeActionsRecurcive(roots, 0);
    if (_skipBonusSelector) {
        forEachStone([](GameStone* stone) { stone->skipInBonusSelector = false; });
    }
}

}  // namespace game::match3
