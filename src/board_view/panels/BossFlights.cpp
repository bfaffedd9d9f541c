/*
 * Shows what flies on a boss's level, and keeps the one blocker that the boss holds. Hero states
 * arrive as events and put that blocker into his hand or take it away; a throw action then sends
 * it to the first stone and fresh copies to the rest. When a blocker lands, updateSpawn() brings
 * the stone and its cells up to date. Combo balls fly separately, from a cell to the panel of the
 * side that earned them. All flights go through PanelFlights, in stage coordinates.
 */
#include "board_view/panels/BossFlights.h"

#include "board_view/field/FieldWrapper.h"
#include "board_view/panels/AccrualsEffect.h"
#include "board_view/panels/IGameFieldUI.h"
#include "board_view/panels/PanelFlights.h"
#include "board_view/panels/flyObjects.h"
#include "match3/ai/BossFightSpawnBlockers.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/FlowerColorsData.h"
#include "match3/board/GameField.h"
#include "match3/board/M3GameEvent.h"
#include "match3/mechanics/flower/FlowerViewActions.h"
#include "match3/timeline/BoardViews.h"
#include "services/sound/SoundManager.h"

namespace game::board_view {

using match3::HeroState;

// The spawner is optional and may stay null, which getFlyForBossSpawn() allows for.
const ClassInfo& BossFlights::info() {
    static const ClassInfo info = ClassInfo::of<BossFlights, Object>("board_view.panels.BossFlights")
                                      .inject(&BossFlights::_views)
                                      .inject(&BossFlights::_field)
                                      .inject(&BossFlights::_spawner, "", ClassInfo::Need::Optional)
                                      .inject(&BossFlights::_ed)
                                      .inject(&BossFlights::_sounds)
                                      .inject(&BossFlights::_wrapper)
                                      .inject(&BossFlights::_flights)
                                      .inject(&BossFlights::_ui)
                                      .postConstruct(&BossFlights::initialise)
                                      .preDestroy(&BossFlights::preDestroy);
    return info;
}

void BossFlights::initialise() {
    _views->add(this, &BossFlights::playHeroAnimation);
    _views->add(this, &BossFlights::throwBlockers);
    _views->add(this, &BossFlights::showBonusFly);
    _ed->addEventListener(match3::HeroEvent::PLAY, {this, &BossFlights::onHeroAnimation});
    _ed->addEventListener(match3::M3GameEvent::REMOVE_IDLE_FOR_BONUS_SPAWN,
                          {this, &BossFlights::removeIdleForBonusSpawnHandler});
}

// The listeners must be removed with the same event names and methods as they were added. The
// blocker hangs in a container of the UI, so it is taken out here and doesn't stay behind.
void BossFlights::preDestroy() {
    _ed->removeEventListener(match3::HeroEvent::PLAY, {this, &BossFlights::onHeroAnimation});
    _ed->removeEventListener(match3::M3GameEvent::REMOVE_IDLE_FOR_BONUS_SPAWN,
                             {this, &BossFlights::removeIdleForBonusSpawnHandler});
    dropBlocker();
}

// Blockers

void BossFlights::playHeroAnimation(const match3::PlayHeroAnimationAction& action) {
    // Sent through the dispatcher, so that other listeners can follow the hero's state too. This
    // class gets the event back in onHeroAnimation().
    _ed->dispatchEvent(match3::HeroEvent(match3::HeroEvent::PLAY, action.state));
}

void BossFlights::onHeroAnimation(match3::HeroEvent& event) {
    const Ref<Object>& state = event.stateDescription;
    if (state == HeroState::PREPARE_SPAWN_BLOCKER) {
        // A second preparation without a throw would otherwise leave the earlier blocker in the
        // hand.
        dropBlocker();
        // If the UI offers no hand, nothing is held, and throwBlockers() later lets the stones
        // appear without a flight.
        if (display::DisplayObjectContainer* const hand = _ui->heroContainer().stonesContainer()) {
            _bossBlockerObject = getFlyForBossSpawn();
            hand->addChild(_bossBlockerObject);
        }
    } else if (state == HeroState::IDLE || state == HeroState::ABORT_SPAWN_BLOCKER) {
        // Other states leave the blocker in the hand, so that it is still there when the throw
        // action arrives.
        dropBlocker();
    }
}

void BossFlights::removeIdleForBonusSpawnHandler(events::Event& /*event*/) {
    dropBlocker();
}

// Without a spawner or blocker data, the name is derived from default parameters. A name without
// an armature gives a star.
Ref<AccrualsEffect> BossFlights::getFlyForBossSpawn() const {
    const match3::BossBlockerData* const blocker = _spawner ? _spawner->getBlockerData() : nullptr;
    return AccrualsEffect::getEffectOrStar(getFlyName(blocker ? blocker->params : match3::BossBlockerDataParams{}));
}

void BossFlights::dropBlocker() {
    if (_bossBlockerObject) {
        // The member is cleared before the effect is put away, so it never refers to a disposed
        // one. The returned reference keeps the effect alive until the call is over.
        AccrualsEffect::putEffect(*std::exchange(_bossBlockerObject, nullptr));
    }
}

void BossFlights::showEffectToStoneFromBoss(std::span<match3::GameStone* const> stones, const Landed& updateSpawned) {
    if (!_bossBlockerObject) {
        return;
    }
    // Read once before the loop, because the first flight takes the blocker and empties the
    // member.
    const Point hand = _bossBlockerObject->localToGlobal({});
    for (match3::GameStone* const stone : stones) {
        // The cell is looked up at the throw and kept for the landing, as the stone may have moved
        // on by then.
        match3::GameCell* const cell = _field->getCell(stone->posX(), stone->posY());
        // The first stone gets the blocker from the hand, the others new ones: three stones mean
        // one held and two made here. The closure copies updateSpawned, which matters because
        // throwBlockers() passes a temporary.
        _flights->createStarTween(
            hand, _wrapper->cellToGlobal(stone->posX(), stone->posY()),
            {.effect = _bossBlockerObject ? std::exchange(_bossBlockerObject, nullptr) : getFlyForBossSpawn(),
             .speed = 1.5F,
             .scale = _flights->boardScale(),
             .bossAngle = true,
             .landed = tween::Callback::closure(this, [=] { updateSpawned(stone, cell); })});
    }
    dropBlocker();  // drops a blocker for which there was no stone
}

/// Shows the thrown blockers. If no boss can be seen throwing them, they just appear.
void BossFlights::throwBlockers(const match3::ShowEffectToStoneFromBossAction& action) {
    // This check is needed here as well: with an empty hand showEffectToStoneFromBoss() returns
    // without calling back, and the stones would not be updated.
    if (_bossBlockerObject) {
        showEffectToStoneFromBoss(action.stones, {this, &BossFlights::updateSpawn});
        return;
    }
    for (match3::GameStone* const stone : action.stones) {
        // Nothing flew, so there is no earlier cell to refresh; updateSpawn() finds the stone's
        // present cell itself.
        updateSpawn(stone, nullptr);
    }
}

/// Updates the stone and the cell that a blocker hit. The stone may have fallen from that cell while the blocker flew.
void BossFlights::updateSpawn(match3::GameStone* stone, match3::GameCell* cell) {
    _wrapper->updateStone(stone);
    // If the stone hasn't moved, both entries are the same cell and it is updated twice. Either
    // may be null and is then skipped.
    for (const match3::GameCell* const changed : {cell, _field->getCell(stone->posX(), stone->posY())}) {
        if (changed) {
            _wrapper->updateCell(*changed);
        }
    }
    // Comes after updateStone(), so the flower's creation is shown on a stone that is already up
    // to date.
    if (stone->flowerColors && stone->flowerColors->created) {
        _views->show(match3::FlowersViewCreateAction{stone});
    }
}

// Streaks

void BossFlights::showBonusFly(const match3::BossAIBonusFlyToPanelAction& action) {
    const IComboPointPanel& panel = _ui->comboPoint();
    const std::optional<Point> target = action.userMarch ? panel.getProtagonistPoint() : panel.getAntagonistPoint();
    // Without a target on the panel there is neither sound nor flight, and the panel's animation
    // isn't played.
    if (!target) {
        return;
    }
    _sounds->playSound("cake_throw");
    // Keeps a copy of the side, not a reference to the action, which may be gone when the balls
    // land. The panel is asked for again at that moment.
    const auto onComplete = [this, userMarch = action.userMarch] {
        if (userMarch) {
            _ui->comboPoint().playProtagonistComboAnimation();
        } else {
            _ui->comboPoint().playAntagonistComboAnimation();
        }
    };
    createComboPointTween(_wrapper->cellToGlobal(action.posX, action.posY), *target,
                          tween::Callback::closure(this, onComplete));
}

void BossFlights::createComboPointTween(Point startPoint, Point targetPoint, tween::Callback callback) {
    if (const Ref<AccrualsEffect> balls = AccrualsEffect::getEffect("combo_balls")) {
        _flights->createStarTween(startPoint, targetPoint, {.effect = balls, .landed = std::move(callback)});
    } else {
        // Without the clip the callback runs at once, so the panel still plays its animation.
        callback();
    }
}

}  // namespace game::board_view
