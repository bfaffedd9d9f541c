/*
 * Turns requests for effects into calls of the functions in the effect registry. Requests come as
 * view actions through BoardViews, as SHOW_EFFECT events on the level's dispatcher, or as direct
 * calls; each lookup yields a function that is run with the kit, and an id without one shows
 * nothing. Effects that need no lookup, such as the sliding of combined stones and the ink, are
 * built here from the kit's clips and tweens. initialise connects the handlers and must run after
 * injection.
 */
#include "board_view/effects/EffectsLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectEvent.h"
#include "board_view/effects/effectRegistry.h"
#include "board_view/effects/effectTweens.h"
#include "board_view/effects/iceCreamEffects.h"
#include "board_view/stones/StoneLayer.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/board/M3GameEvent.h"
#include "match3/explosions/Explosion.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"
#include "platform/events/EventDispatcher.h"

namespace game::board_view {

using match3::Explosion;

namespace {

constexpr std::string_view INK_SPOT = "inkSpot";

}  // namespace

const ClassInfo& EffectsLayer::info() {
    static const ClassInfo info = ClassInfo::of<EffectsLayer, Object>("board_view.effects.EffectsLayer")
                                      .inject(&EffectsLayer::_views)
                                      .inject(&EffectsLayer::_ed)
                                      .inject(&EffectsLayer::_kit)
                                      .postConstruct(&EffectsLayer::initialise)
                                      .preDestroy(&EffectsLayer::preDestroy);
    return info;
}

void EffectsLayer::initialise() {
    // These two layers lie over the board, so they must not catch the touches meant for what is
    // beneath them.
    overStoneEffects->touchable = false;
    posterEffects->touchable = false;
    _views->add(this, &EffectsLayer::showStoneStartEffect);
    _views->add(this, &EffectsLayer::playConcreteEffect);
    _views->add(this, &EffectsLayer::showEffectAnimation);
    _views->add(this, &EffectsLayer::combineTween);
    _views->add(this, &EffectsLayer::showInkEffectToCell);
    _ed->addEventListener(EffectEvent::SHOW_EFFECT, {this, &EffectsLayer::onShowEffectEvent});
}

void EffectsLayer::preDestroy() {
    // The pair of object and method has to equal the one given in initialise, since that is how
    // the listener is identified.
    _ed->removeEventListener(EffectEvent::SHOW_EFFECT, {this, &EffectsLayer::onShowEffectEvent});
}

void EffectsLayer::onShowEffectEvent(EffectEvent& event) {
    // The event carries no direction, so the effect receives null for it.
    showConcreteEffect(event.effectId, event.posX, event.posY, event.level);
}

void EffectsLayer::showPrepareEffects(const Explosion& explosion) {
    // playPrepareEffect reads its entry without a check, so an absent or empty list has to be
    // stopped here.
    if (explosion.prepareEffects && !explosion.prepareEffects->empty()) {
        playPrepareEffect(explosion, 0, 0);
    }
}

// Shows one entry and schedules the next, until index + 1 reaches the size of the list: with three
// entries, the calls for 0 and 1 schedule a step and the call for 2 doesn't. The explosion is
// captured by reference, so it and its list must last until the final step; steps still waiting
// when the kit is disposed are dropped.
void EffectsLayer::playPrepareEffect(const Explosion& explosion, size_t index, float prepeareDelay) {
    const match3::PrepareEffects& peels = *explosion.prepareEffects;
    const float delay = prepeareDelay + _peels.show(*_kit, *explosion.stone(), peels[index]);
    if (index + 1 < peels.size()) {
        _kit->after(delay, [this, &explosion, index, delay] { playPrepareEffect(explosion, index + 1, delay); });
    }
}

void EffectsLayer::showStoneStartEffect(const match3::ShowStoneStartEffectAction& action) {
    if (const StoneEffectShow show = getStoneStartEffect(action.explosion->startEffect)) {
        show(*_kit, *action.explosion);
    }
}

void EffectsLayer::showStoneEffect(const Explosion& explosion) {
    // An eaten stone is looked up as INVISIBLE whatever effect the explosion names, so its usual
    // effect isn't shown.
    const match3::ExplosionEffect* const id =
        isEaten(explosion) ? match3::ExplosionEffect::INVISIBLE : explosion.effect;
    if (const StoneEffectShow show = getStoneEffect(id)) {
        show(*_kit, explosion);
    }
}

void EffectsLayer::showConcreteEffect(const match3::ConcreteEffect* effect, int posX, int posY, int level,
                                      const match3::Direction* direction) {
    if (const ConcreteEffectShow show = getConcreteEffect(effect)) {
        show(*_kit, {{posX, posY}, level, direction});
    }
}

void EffectsLayer::playConcreteEffect(const match3::PlayConcrateEffectAction& action) {
    showConcreteEffect(action.effect, action.posX, action.posY, action.level);
}

void EffectsLayer::showEffectAnimation(const match3::ShowEffectAnimationAction& action) {
    // showExplosion places the clip and ties it to the cell; the rotation is applied afterwards to
    // the clip it returns.
    _kit->showExplosion({action.posX, action.posY}, action.assetId)->setRotation(action.rad);
}

/// Lets the stones of a match slide into the bonus that it creates.
void EffectsLayer::combineTween(const match3::CombineStoneAction& action) {
    const match3::GameStone* const bonus = action.explosion->createdBonus;
    // A match that creates no bonus has no point to slide to.
    if (!bonus) {
        return;
    }
    const Point point = pointOf(*bonus);
    for (const Explosion* child : action.explosion->explosions) {
        StoneWrapper* const wrapper = _kit->stones->getStoneWrapper(child->stone());
        // Skips stones without a view, the bonus's own stone, which is already in place, and
        // explosions with another effect. If a match of four turns one of its stones into the
        // bonus, at most three slide.
        if (wrapper && child->stone() != bonus && child->effect == match3::ExplosionEffect::COMBINE_TWEEN) {
            // Ends the stone's current movement first, so that it doesn't compete with the tween
            // for x and y.
            wrapper->stopMoving();
            tween::to(wrapper, match3::M3GameConstants::COMBINE_MAIN_DURATION,
                      {{display::X, point.x}, {display::Y, point.y}})
                .ease(tween::Ease::QuadIn);
        }
    }
}

void EffectsLayer::showInkEffectToCell(const match3::InkwellSpawnInkViewAction& action) {
    // The spot is a loop, so it lasts for the whole flight however long that is; tweenFireball
    // places it, moves it and cleans it. The action's own duration keeps the flight in time with
    // the rules.
    tweenFireball(*_kit->showExplosionClip(INK_SPOT), CellsLayer::getPoint(action.inkwell.x, action.inkwell.y),
                  CellsLayer::getPoint(action.targetCell.x, action.targetCell.y), action.duration());
}

void EffectsLayer::highlightSpawnTargetCell(const match3::GameStone& stone) {
    constexpr float SECONDS = 2.5F;
    const auto marker = _kit->showExplosionClip(INK_SPOT);
    // The point is taken once, so the marker stays at this cell even if the stone moves on.
    marker->setPosition(pointOf(stone));
    // The marker loops and would not end by itself.
    marker->destroyAfter(SECONDS);
}

void EffectsLayer::removeIdleForBonusSpawn() {
    // Nothing is removed here: whoever shows the glow has to listen for this event.
    _ed->dispatchEvent(events::Event(match3::M3GameEvent::REMOVE_IDLE_FOR_BONUS_SPAWN));
}

}  // namespace game::board_view
