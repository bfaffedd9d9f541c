/*
 * Shows one character and turns events into states for it to play. Requests from the level, taps
 * and the idle timer all end in play, which hands the state to the controller. Without a character
 * there is no controller either, and the calls do nothing.
 */
#include "sample/HeroContainer.h"

#include "display/tree/TouchEvent.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/M3GameEvent.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"

namespace game::sample {

using board_view::CharacterAnimationView;
using match3::HeroEvent;
using match3::HeroState;
using tween::Delayed;

namespace {

constexpr Rectangle TOUCH_AREA{-60, -240, 120, 240};
constexpr double IDLE_ACTION_INTERVAL = 15;
/// Taps within so many seconds of each other count as a series.
constexpr double TAP_SERIES = 3;

}  // namespace

// Members are initialised in the order the header declares them, so _heroView has to stay ahead of
// _heroController, which is built from it. Without a side there is no glow.
HeroContainer::HeroContainer(events::EventDispatcher& level, std::string_view skeleton,
                             const board_view::HeroTable& table, std::string_view side)
    : _level(level),
      _side(side),
      _heroView(CharacterAnimationView::create(skeleton)),
      _glow(side.empty() ? nullptr : CharacterAnimationView::create("FightGlow")),
      _heroController(_heroView ? make<board_view::Hero>(table, *_heroView) : nullptr) {}

void HeroContainer::construct() {
    setName("HeroContainer");
    if (!_heroView) {
        return;
    }
    if (_glow) {
        // Added before the character, so that it shines behind it.
        addChild(_glow);
        _glow->gotoAndPlay("FightGlow");
    }
    addChild(_heroView);
    addEventListener(display::TouchEvent::TOUCH, {this, &HeroContainer::onTouch});
    _listeners.push_back(_level.listen(HeroEvent::PLAY, {this, &HeroContainer::onPlayHeroAnimation}));
    _listeners.push_back(_level.listen(match3::M3GameEvent::MOVE_END, {this, &HeroContainer::onPlayerActive}));
    resetActiveIdle();
}

void HeroContainer::dispose() {
    _listeners.clear();
    // play and insistOn check for null, so a call that comes after this has no effect.
    _heroController = nullptr;
    tween::Tweens::killTweensOf(this);
    Sprite::dispose();
}

/// The pictures of an armature take no touches.
display::DisplayObject* HeroContainer::hitTest(Point localPoint, bool /*forTouch*/) {
    // The area reaches from the feet at y 0 up to -240, 60 to each side. Naming the container
    // itself as the target is what lets onTouch find the touch.
    return TOUCH_AREA.contains(localPoint) ? this : nullptr;
}

display::DisplayObjectContainer* HeroContainer::stonesContainer() const {
    return _heroView ? _heroView->getStoneContainer().get() : nullptr;
}

void HeroContainer::play(const board_view::Hero::State& state) {
    if (_heroController) {
        _heroController->transitionToState(state);
    }
}

void HeroContainer::insistOn(const board_view::Hero::State& state) {
    if (_heroController && _heroController->getCurrentState() != state) {
        // A repeating state has no end to wait for, so it is replaced at once; another is left to
        // play out. The check comes back every 0.1 seconds until the wanted state is current.
        if (_heroController->getCurrentState()->rules.repeat) {
            play(state);
        }
        Delayed::call(0.1, this, &HeroContainer::insistOn, state);
    }
}

void HeroContainer::onPlayHeroAnimation(events::Event& event) {
    const auto& request = static_cast<HeroEvent&>(event);
    // A request without a side is meant for both, and a container without one obeys them all.
    if (_side.empty() || request.playType.empty() || request.playType == _side) {
        play(std::static_pointer_cast<match3::StateDescription>(request.stateDescription));
    }
}

void HeroContainer::setActive(bool isActive) {
    if (!_heroView || !_glow) {
        return;
    }
    _glow->setVisible(isActive);
    // When turns change quickly, the earlier scaling would otherwise pull against the new one.
    tween::Tweens::killTweensOf(_heroView.get());
    tween::to(_heroView, 0.3, {{display::SCALE, isActive ? 1.2 : 1}});
    if (isActive) {
        play(HeroState::BOSS_AI_DAMAGE_OUT);
    }
}

void HeroContainer::onTouch(display::Event& event) {
    if (!static_cast<display::TouchEvent&>(event).getTouch(this, display::TouchPhase::ENDED)) {
        return;
    }
    const std::array reactions{HeroState::CLICK_1, HeroState::CLICK_2, HeroState::CLICK_3};
    // Taps in a row bring CLICK_1, CLICK_2, CLICK_3 and then CLICK_3 again.
    play(reactions[std::min(_clickCount++, reactions.size() - 1)]);
    // Each tap restarts the wait, so the series ends three seconds after the last one.
    Delayed::killCallsTo(this, &HeroContainer::resetClicks);
    Delayed::call(TAP_SERIES, this, &HeroContainer::resetClicks);
}

void HeroContainer::onPlayerActive(events::Event& /*event*/) {
    resetActiveIdle();
}

void HeroContainer::resetActiveIdle() {
    // Drops the pending call, so that only one timer runs.
    Delayed::killCallsTo(this, &HeroContainer::activeIdle);
    Delayed::call(IDLE_ACTION_INTERVAL, this, &HeroContainer::activeIdle);
}

void HeroContainer::activeIdle() {
    // Sets the next call first, so the idle action returns every 15 seconds until a move ends and
    // the wait starts afresh.
    resetActiveIdle();
    play(HeroState::IDLE_ACTION);
}

}  // namespace game::sample
