/*
 * Carries out a wolf's planned step on the board. Both stones are locked when the action is added
 * and checked again when it runs, since the board may have changed in between. A valid step
 * updates the field at once, tells the view, and schedules the unlocking for when the view's
 * movement is over.
 */
#include "match3/mechanics/wolf/wolfActions.h"

#include "match3/board/GameField.h"
#include "match3/board/StartEffect.h"
#include "match3/board/StoneCounter.h"
#include "match3/explosions/Exploder.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/mechanics/wolf/WolfViewActions.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/UnlockFallAction.h"

namespace game::match3 {

void WolfStepAction::added() {
    _stone->lockCombination = true;
    _nextStone->lockFall = true;
    _nextStone->lockCombination = true;
}

void WolfStepAction::execute() {
    std::vector<GameStone*> standing{_stone, _nextStone};
    // Keeps only stones that are intact and still found in the cell they name as their own.
    std::erase_if(standing, [this](const GameStone* stone) {
        return stone->isDestroyed() || factory->field->getStone(stone->posX(), stone->posY()) != stone;
    });
    if (standing.size() == 2 && _stone->getInfo().wolf()) {
        step();
        factory->fallController->resetPrimaryDirectionsCache();
    } else {
        // Stones that remain are unlocked without delay; otherwise the locks from added() would
        // stay on them.
        factory->timeline->addAction(make<UnlockStonesAction>(standing), 0);
    }
}

void WolfMoveAction::step() {
    factory->field->swap(_stone, _nextStone);
    factory->timeline->show(WolfSwapViewAction{_stone, _nextStone});
    factory->timeline->addAction(make<UnlockStonesAction>(std::vector{_stone, _nextStone}), WOLF_SWAP_DURATION);
    _nextStone->lastStepMove = true;
}

void WolfEatAction::step() {
    GameField& field = *factory->field;
    // The prey is about to go, so the wolf must not keep pointing to it.
    _stone->getInfo().wolf()->target = nullptr;
    factory->generator->updateCollectPeriod(_nextStone);

    // The counter is lowered while the stone still has its old kind and raised after the change,
    // so the old kind loses one and the stone explodes as a plain random one of level 1.
    factory->stoneCounter->decreaseStoneCounter(_nextStone);
    _nextStone->setEffect(StoneEffect::NONE);
    _nextStone->setStoneType(StoneType::RANDOM);
    _nextStone->setLevel(1);
    _nextStone->silentExplode = true;
    factory->stoneCounter->increaseStoneCounter(_nextStone);

    Exploder& exploder = *factory->exploder;
    Explosion* explosion = exploder.createExplosion(_nextStone, ExplosionEffect::NONE_OUT_CELL_INVISIBLE);
    explosion->barrierExploderFlag = 0;
    explosion->startEffect = StartEffect::WOLF_CHILD;
    explosion->parentStone = _stone;
    exploder.addActionToTimeline(exploder.createExplodeAction(explosion), 0);

    // Taken before stoneSetPosition changes the wolf's coordinates; the view needs the old cell
    // too. An empty stone fills that cell, and the wolf replaces the prey in the table.
    const Position from{_stone->posX(), _stone->posY()};
    field.fieldTable()->putStone(from.x, from.y, factory->generator->createEmpty(from.x, from.y));
    field.stoneSetPosition(_stone, _nextStone->posX(), _nextStone->posY());
    field.fieldTable()->putStone(_stone->posX(), _stone->posY(), _stone);
    factory->timeline->show(WolfEatViewAction{_stone, _nextStone, from});
    factory->timeline->addAction(make<UnlockStonesAction>(std::vector{_stone}), WOLF_SWAP_DURATION);
}

}  // namespace game::match3
