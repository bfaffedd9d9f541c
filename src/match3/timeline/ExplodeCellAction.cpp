/*
 * Applies an explosion to the cell at its stone's position. execute() filters out the cases that
 * spare the cell and picks the stone whose barrier state decides, then explodeLayer() explodes the
 * cell once and passes the resulting effect to the view, the counters and the score. The effect is
 * kept on the explosion itself, so it has to be set before the view action and the score
 * controller receive that explosion.
 */
#include "match3/timeline/ExplodeCellAction.h"

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/StartEffect.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/Exploder.h"
#include "match3/explosions/ScoreController.h"
#include "match3/mechanics/cell_color/CellColorController.h"
#include "match3/mechanics/ink/InkController.h"
#include "match3/mechanics/poster/PosterController.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

void ExplodeCellAction::execute() {
    const GameStone* stone = _explosion->stone();
    GameCell* cell = factory->field->getCell(stone->posX(), stone->posY());
    const bool isThrown = _explosion->parentEffect() == ExplosionEffect::CHEST && !stone->spawnCellColor;
    if (!cell || isThrown || _explosion->startEffect == StartEffect::SPAWN_START_BOOSTER) {
        return;
    }
    cell->destroyFromSquare = false;
    if (cell->workColumn()) {
        return;
    }
    // Runs before the barrier check, so the colour controller also hears of explosions whose stone
    // shields the cell.
    factory->colorController->update(_explosion);
    // A duplicate stands for the stone on the cell. One that is a barrier spares the cell.
    const bool isStandIn = stone->duplicate && !stone->isBarrier();
    // With EXCALIBUR, or when the cell holds no stone, the duplicate itself is judged below.
    if (isStandIn && cell->getStone() && _explosion->effect != ExplosionEffect::EXCALIBUR) {
        stone = cell->getStone();
    }
    if (!stone->isBarrier() && stone->notBlocked()) {
        explodeLayer(cell);
    }
}

void ExplodeCellAction::explodeLayer(GameCell* cell) {
    const ConcreteEffect* effect = cell->explode();
    // Also stored when null, which means that nothing in the cell exploded. The score controller
    // is called in both cases.
    _explosion->cellExplosion = effect;
    if (effect) {
        factory->timeline->show(ExplodeCellsViewAction{_explosion});
        addConcreteEffectToCounter(cell, effect);
        factory->inkController->updateInkElementsCount(false);
        if (effect == ConcreteEffect::ICE_DESTROYED) {
            factory->posterController->hitPostersAtCell(cell);
        }
    }
    factory->scoreController->addScoreForCell(_explosion, cell);
}

void ExplodeCellAction::addConcreteEffectToCounter(const GameCell* cell, const ConcreteEffect* effect) {
    if (effect->counterKey.empty()) {
        return;
    }
    // The cell has already exploded here, so hasInk() tells what is left. Each hit on ink adds 1
    // to the counter, but the fly effect waits for the hit that leaves no ink.
    if (effect != ConcreteEffect::INK) {
        factory->exploder->addFlyEffect(_explosion, nullptr, effect->counterKey);
    } else if (!cell->hasInk()) {
        factory->exploder->addFlyEffect(_explosion, nullptr, "ink_element");
    }
    factory->counter->addCounterValue(effect->counterKey, 1);
}

}  // namespace game::match3
