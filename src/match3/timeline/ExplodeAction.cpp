/*
 * Carries one explosion from the queue to its hit. added() locks the stone and its cell and shows
 * the start effect; execute() lets the columns stop the explosion, and otherwise has
 * explodeStone() tell the mechanics and set off the stone's bonus. A bonus may yield child
 * explosions, each queued as a new ExplodeAction, which is how chains go on. Where the stone isn't
 * hit, execute() takes back its locks itself; after a hit, an UnlockFallAction is queued.
 */
#include "match3/timeline/ExplodeAction.h"

#include "match3/board/GameField.h"
#include "match3/board/LevelCounterController.h"
#include "match3/board/StartEffect.h"
#include "match3/board/StoneCounter.h"
#include "match3/boosters/WandAction.h"
#include "match3/explosions/BarrierExploder.h"
#include "match3/explosions/BonusProcessor.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Exploder.h"
#include "match3/explosions/ScoreController.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/MechanicModeController.h"
#include "match3/mechanics/SandController.h"
#include "match3/mechanics/WaterController.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/mechanics/column/ColumnController.h"
#include "match3/mechanics/conveyors/ConveyorController.h"
#include "match3/mechanics/flower/FlowerController.h"
#include "match3/mechanics/glass/GlassController.h"
#include "match3/mechanics/ink/InkController.h"
#include "match3/mechanics/ink/InkwellController.h"
#include "match3/mechanics/mirror/MirrorController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/platforms/PlatformController.h"
#include "match3/mechanics/platforms/PlatformTrigerStonesController.h"
#include "match3/mechanics/wolf/WolfController.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/BossDamageAction.h"
#include "match3/timeline/CreateBonusAction.h"
#include "match3/timeline/ExplodeCellAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/SquareExplodeActions.h"
#include "match3/timeline/UnlockFallAction.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

// The hit waits until the start effect has been seen, as the timeline adds this to the queued
// time.
float ExplodeAction::offset() const {
    return factory->effectsConfiguration->getStoneStartEffectDurration(*_explosion);
}

// Runs within init(), so the children are delayed before added() or offset() can be called.
void ExplodeAction::initComplete() {
    factory->effectsConfiguration->delayChildren(*_explosion);
}

void ExplodeAction::added() {
    GameStone* stone = _explosion->stone();
    // Such a stone gets no locks or start effect here, and _cell stays null until execute() looks
    // it up. If it is still waiting by then, isProtected() refuses the hit.
    if (stone->isDelayedExplosion()) {
        return;
    }
    GameTimeline& timeline = *factory->timeline;
    if (_explosion->createdBonus) {
        timeline.addAction(make<CreateBonusAction>(_explosion), _explosion->delay());
    }
    _cell = factory->field->getCell(stone->posX(), stone->posY());
    if (_cell) {
        _cell->lockFall = true;
    }
    stone->lockFall = true;
    stone->lockCombination = true;
    // The wand's outcome is settled now, before the hit changes the stone. For an unblocked stone
    // at level 1, any result but DESTROY makes the explosion silent.
    if (_explosion->startEffect == StartEffect::WAND && stone->notBlocked() && stone->getLevel() == 1) {
        stone->silentExplode = getWandAction(*factory->field, *factory->lCController, *stone) != WandAction::DESTROY;
    }
    if (_explosion->startEffect) {
        timeline.show(ShowStoneStartEffectAction{_explosion});
    }
    // An explosion without a start effect passes this test too, and so releases the lock.
    if (_explosion->startEffect != StartEffect::SPAWN_START_BOOSTER &&
        _explosion->startEffect != StartEffect::SQUARE_START_BOOSTER) {
        factory->modeController->releaseFallStoneLock();
    }
}

void ExplodeAction::execute() {
    GameField& field = *factory->field;
    GameTimeline& timeline = *factory->timeline;
    GameStone* stone = _explosion->stone();
    if (!_cell) {
        _cell = field.getCell(stone->posX(), stone->posY());
    }
    if (_cell) {
        _cell->lockFall = factory->motionController->cellParent(_cell);  // nothing falls into a portal
    }
    ++timeline.explodeActionsExecuted;

    // A stopped explosion ends here: no mechanic is told, no score is shown, and the stone is free
    // to fall and match again.
    if (factory->columnController->stopExplosion(_explosion)) {
        stone->lastStepMove = true;
        stone->lockFall = false;
        stone->lockCombination = false;
        return;
    }
    // Zero ticks leave an existing swap lock of the cell as it is.
    if (_cell && _explosion->lockTicks > 0) {
        _cell->swapLocked = _explosion->lockTicks;
    }
    if (stone->effect() == StoneEffect::SQUARE && stone->ownKind() == StoneType::RANDOM) {
        // This stone only marks the place at which a square aims, so the stone that is there now is hit.
        if (GameStone* inPlace = field.getStone(stone->posX(), stone->posY())) {
            // From here on the explosion's stone differs from the local variable, which is why it
            // is read again after explodeStone().
            _explosion->setStone(inPlace);
        } else {
            // With no other stone in place the marker itself goes on to be hit. Without its effect
            // it can't set off another square.
            stone->setEffect(StoneEffect::NONE);
        }
    }
    if (!_explosion->effect->witoutCell) {
        timeline.addAction(make<ExplodeCellAction>(_explosion), 0);
    }
    if (!explodeStone()) {
        stone = _explosion->stone();
        // A refused hit gives the stone back to the search for matches, unless it is destroyed.
        // The boss damage is queued here because explodeStone() does so only when it succeeds.
        stone->lockCombination = stone->isDestroyed();
        stone->lockFall = false;
        updateBossDamage();
        timeline.show(ShowFlyToPanelAction{_explosion});
    }
    if (!_explosion->scores.empty()) {
        factory->levelCounterController->showEventGoals();
        timeline.show(ShowExplosionScoreAction{_explosion});
        factory->scoreController->sinhroniseScores();
    }
}

bool ExplodeAction::isProtected(const GameStone& stone) const {
    // An explosion that opens indestructible stones lifts just that one condition. The other four
    // still turn it away, even if it comes from a booster.
    const bool isOpen = _explosion->explodeIndestructable || _explosion->fromBooster;
    return (stone.isIndestructible() && !isOpen) || stone.lockExplode || stone.isDestroyed() ||
           stone.isDelayedExplosion() || stone.ownKind() == StoneType::EMPTY;
}

/// Hits the explosion's stone. Returns whether that was possible.
bool ExplodeAction::explodeStone() {
    GameField& field = *factory->field;
    GameTimeline& timeline = *factory->timeline;
    GameStone* stone = _explosion->stone();
    const StoneEffect* bonus = stone->effect();
    // The spawned stone takes its place before the checks below, so it enters the field even if
    // the hit is refused.
    if (GameStone* spawned = _explosion->spawnStone; spawned && !spawned->duplicate) {
        field.fieldTable()->putStone(spawned->posX(), spawned->posY(), spawned);
        spawned->spawn = false;
        spawned->lastStepMove = true;
    }
    // Counted down for refused hits as well, so this must stay above the check.
    --stone->usedKeys;
    if (isProtected(*stone)) {
        return false;
    }
    // A mirror's copy is hit without the other mechanics being told. Returning false makes
    // execute() release its locks at once.
    if (stone->mirrorCopy) {
        if (bonus == StoneEffect::KEY || bonus == StoneEffect::ENERGY) {
            timeline.addAction(make<TweenExplodeStartAction>(_explosion), 0);
        }
        factory->exploder->explodeStone(_explosion, !_explosion->parentExplosion);
        return false;
    }
    // This is the last point at which the hit can be refused. The counters and mechanics below
    // must not run for a stone that isn't hit.
    if (!factory->flowerController->availableExplode(_explosion) ||
        !factory->wolfController->availableExplode(_explosion)) {
        return false;
    }

    if (_explosion->effect != ExplosionEffect::CLIMB_FLY) {
        // Must precede updateMechanics(), where the Exploder hits the stone.
        stone->saveCounterEffect();
    }
    // Tested before the stone is hit: with a total level of 1 it leaves the count now, with 3 it
    // stays in.
    if (stone->getTotalLevel() == 1 && !stone->duplicate) {
        factory->stoneCounter->decreaseStoneCounter(stone);
    }
    // A bonus goes off at each hit. Bonuses with the huge levels that a file may contain would set each other off for
    // hours.
    constexpr int MOST_LEVELS_OF_BONUS = 10;
    // A bonus at level 10 still goes off, one at level 11 doesn't, but both are hit below.
    if (stone->notBlocked() && stone->getLevel() <= MOST_LEVELS_OF_BONUS) {
        explodeBonus(bonus);
    }
    updateMechanics();
    timeline.show(ShowStoneExploisionViewAction{_explosion});
    stone->mirrorSpawn = false;
    stone->destroyBlockers = false;
    // The level is read after the hit. At 0 the stone's kind decides how long the fall stays
    // locked; with levels left there is no delay.
    timeline.addAction(make<UnlockFallAction>(stone), stone->getLevel() == 0 ? stone->ownKind()->unlockFallDelay : 0);
    updateBossDamage();
    return true;
}

// Takes the effect that was read before the hit. Squares, KEY and ENERGY get start actions of
// their own; the others are turned into child explosions by the bonus processor.
void ExplodeAction::explodeBonus(const StoneEffect* bonus) {
    using E = StoneEffect;
    static const StoneEffectSet squares{E::SQUARE,          E::SQUARE_BOMB,  E::SQUARE_VERTICAL, E::SQUARE_HORIZONTAL,
                                        E::SQUARE_DIAGONAL, E::SQUARE_SQUARE};
    GameTimeline& timeline = *factory->timeline;
    if (bonus == E::NONE) {
        return;
    }
    if (squares.contains(bonus)) {
        timeline.addAction(make<SquareExplodeStartAction>(_explosion), 0);
        return;
    }
    if (bonus == E::KEY || bonus == E::ENERGY) {
        timeline.addAction(make<TweenExplodeStartAction>(_explosion), 0);
        return;
    }
    for (Explosion* child : factory->bonusProcessor->explodeProcess(_explosion)) {
        // The duration must be added before delay() is read: a child with a delay of 0.1 whose
        // effect lasts 0.2 is queued for 0.3 seconds from now, plus its own offset().
        child->addDelaySec(factory->effectsConfiguration->getStoneEffectDuration(*child));
        timeline.addAction(make<ExplodeAction>(child), child->delay());
    }
}

/// Tells all mechanics of the explosion. They rely on this order. The stone itself is hit in the middle, by the
/// Exploder.
void ExplodeAction::updateMechanics() {
    GameStone* stone = _explosion->stone();
    factory->mirrorController->update(_explosion);
    factory->barrierExploder->update(_explosion);
    factory->columnController->update(_explosion);
    factory->wolfController->update(_explosion);
    factory->exploder->explodeStone(_explosion, !_explosion->parentExplosion);
    factory->mirrorController->updateStone(stone, true);
    factory->motionController->update(_explosion);
    factory->inkController->updateInkElementsCount(false);
    factory->inkwellController->updateInk(_explosion);
    factory->sandController->update(_explosion);
    factory->waterController->update(_explosion);
    factory->platformTriggerController->update(_explosion);
    factory->platformController->update(_explosion);
    factory->conveyorController->update(_explosion);
    factory->chestController->update(_explosion);
    factory->glassController->updatePuddle(_explosion);
    factory->flowerController->update(_explosion);
    factory->generator->updateCollectPeriod(stone);
}

void ExplodeAction::updateBossDamage() {
    // Asked first, so that levels without a boss don't queue an idle action for each explosion.
    if (BossDamageAction::isNeeded(*factory)) {
        factory->timeline->addAction(make<BossDamageAction>(_explosion), 0);
    }
}

// In the old mode the cycle may end while this action is still queued.
bool ExplodeNoLockAction::lockCycle() const {
    return !factory->fieldBuilderDO->oldMode();
}

}  // namespace game::match3
