#include "match3/timeline/ExplodeCombinationsAction.h"

#include <algorithm>

#include "match3/board/GameStone.h"
#include "match3/explosions/Exploder.h"
#include "match3/matching/Combination.h"
#include "match3/timeline/ActionsFactory.h"

namespace game::match3 {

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
    factory->exploder->createExplodeActionsRecurcive(factory->exploder->explodeCombinations(_combinations), 0);
    if (_skipBonusSelector) {
        forEachStone([](GameStone* stone) { stone->skipInBonusSelector = false; });
    }
}

}  // namespace game::match3
