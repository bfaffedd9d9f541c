/*
 * Takes down a column that has no levels left: counts it, empties its cells, and then books the
 * score and shows the effect at the cell hit last. The other cells get explosions of their own,
 * hung beneath the last hit, so the column's end stays part of the tree that caused it.
 */
#include "match3/mechanics/column/DestroyColumnAction.h"

#include "match3/board/ColumnData.h"
#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/board/LevelCounter.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/Exploder.h"
#include "match3/explosions/ScoreController.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/BossDamageAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

void DestroyColumnAction::execute() {
    GameTimeline& timeline = *factory->timeline;
    factory->counter->addCounterValue("column_destroy", 1);
    timeline.addAction(make<BossDamageAction>(nullptr), 0);
    timeline.show(UpdateCounterAction{"column", -1});
    freeCells();
    timeline.show(PlayConcrateEffectAction{ConcreteEffect::COLUMN_DESTROY, _cell->posX(), _cell->posY(), 0});

    factory->scoreController->addScoreForConcrateEffect(_explosion, ConcreteEffect::COLUMN_DESTROY, 0);
    if (!_explosion->scores.empty()) {
        timeline.show(ShowExplosionScoreAction{_explosion});
        factory->scoreController->sinhroniseScores();
    }
    ++timeline.explodeActionsExecuted;
}

void DestroyColumnAction::freeCells() {
    _column->desroyed = true;
    for (const auto& [cell, level] : _column->cells) {
        GameStone* stone = cell->getStone();
        if (!stone) {
            continue;
        }
        stone->setStoneType(StoneType::EMPTY);
        stone->duplicate = false;
        // The cell hit last already has its explosion, so a column of three cells with stones adds
        // two children here.
        if (cell != _cell) {
            _explosion->explosions.emplace_back(factory->exploder->createExplosion(stone))->parentExplosion =
                _explosion;
        }
    }
    // The cache is dropped after the cells are freed, so that directions found while the column
    // stood aren't used again.
    factory->fallController->resetPrimaryDirectionsCache();
}

}  // namespace game::match3
