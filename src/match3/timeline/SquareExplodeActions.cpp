/*
 * Asks the bonus processor for the child explosions of an explosion and puts an action for each on
 * the timeline. Children of a tween go on at once, while those of a square wait for as long as
 * their start effect lasts. The finish action then looks at the board again, makes a new explosion
 * for the stone it finds and passes it on.
 */
#include "match3/timeline/SquareExplodeActions.h"

#include "match3/board/GameField.h"
#include "match3/explosions/BonusProcessor.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Explosion.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/ExplodeAction.h"
#include "match3/timeline/ExplodeCellAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

void TweenExplodeStartAction::execute() {
    for (Explosion* child : factory->bonusProcessor->explodeProcess(_explosion)) {
        factory->timeline->addAction(make<ExplodeNoLockAction>(child), 0);
    }
}

void SquareExplodeStartAction::execute() {
    for (Explosion* child : factory->bonusProcessor->explodeProcess(_explosion)) {
        factory->timeline->show(ShowStoneStartEffectAction{child});
        factory->timeline->addAction(make<SquareExplodeFinishAction>(child),
                                     factory->effectsConfiguration->getStoneStartEffectDurration(*child));
    }
}

bool SquareExplodeFinishAction::lockCycle() const {
    return !factory->fieldBuilderDO->oldMode();
}

GameStone* SquareExplodeFinishAction::findTarget() const {
    GameStone* planned = _targetExplosion->stone();
    if (!planned->isDestroyed() && planned->ownKind() != StoneType::RANDOM) {
        return planned;
    }
    // The planned stone still knows its position, so the stone now in that cell takes its place.
    // If the cell is empty, the planned one is used after all.
    GameStone* inPlace = factory->field->getStone(planned->posX(), planned->posY());
    return inPlace ? inPlace : planned;
}

void SquareExplodeFinishAction::execute() {
    GameStone* stone = findTarget();
    stone->lockExplode = false;
    stone->lockCombination = false;
    stone->destroyFromSquare = false;

    auto* explosion = factory->field->arena().create<Explosion>(stone);
    if (Explosion* parent = _targetExplosion->parentExplosion) {
        // The new explosion replaces the planned one, so that the parent doesn't list both. It
        // goes to the end of the list.
        std::erase(parent->explosions, _targetExplosion);
        parent->explosions.push_back(explosion);
        explosion->parentExplosion = parent;
    }
    if (const GameStone* original = stone->duplicateStone; stone->duplicate && original) {
        // The old place has to be read before the stone takes over its original's position, or
        // both ends of the last move would be the same.
        const Position old{stone->posX(), stone->posY()};
        stone->setPosition(original->posX(), original->posY());
        stone->lastMove = Direction::getDirectionByPosition({original->posX(), original->posY()}, old);
    }
    if (stone->skipInBonusSelector) {
        factory->timeline->addAction(make<ExplodeCellAction>(explosion), 0);
    } else {
        factory->timeline->addAction(make<ExplodeAction>(explosion), 0);
    }
}

}  // namespace game::match3
