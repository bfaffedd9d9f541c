/*
 * Puts an animated character on the HUD and passes the states asked for by events to its Hero
 * controller. createHero builds the view, then the controller on top of it, then the listener;
 * without a view there is neither of the others, and play does nothing. A state set by playOnWin
 * is held back until the bonus state starts, and is then requested until the controller has
 * reached it.
 */
#include "screens/level/hud/CharacterContainer.h"

#include "display/tree/tweenProperties.h"
#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/M3GameEvent.h"
#include "platform/tween/Delayed.h"

namespace game::screens {

using match3::HeroEvent;

const ClassInfo& CharacterContainer::info() {
    static const ClassInfo info = ClassInfo::of<CharacterContainer, UIElement>("screens.CharacterContainer")
                                      .bind(&CharacterContainer::_containerPerson, "ContainerPerson");
    return info;
}

void CharacterContainer::createHero(std::string_view skeleton, const board_view::HeroTable& table,
                                    std::string_view side) {
    // Only a view is stored, so the text behind it must outlive this container, as a constant
    // does.
    _side = side;
    _heroView = board_view::CharacterAnimationView::create(skeleton);
    if (_heroView) {
        _containerPerson->addChild(_heroView);
        _heroController = make<board_view::Hero>(table, *_heroView);
        _listeners.push_back(
            eventDispatcher().listen(HeroEvent::PLAY, {this, &CharacterContainer::onPlayHeroAnimation}));
    }
}

void CharacterContainer::onDesrtoying() {
    _listeners.clear();
    _heroController = nullptr;
}

void CharacterContainer::play(const board_view::Hero::State& state) {
    if (!_heroController) {
        return;
    }
    // The heroine has no animations for these two. She fades, so that she isn't seen twice during an effect of hers.
    if (state == match3::HeroState::CHARACTER_OUT || state == match3::HeroState::CHARACTER_IN) {
        constexpr double FADE = 0.3;
        // The fade acts on the view alone, and the controller keeps its state.
        tween::to(_heroView, FADE, {{display::ALPHA, state == match3::HeroState::CHARACTER_IN ? 1.0F : 0.0F}});
    } else {
        _heroController->transitionToState(state);
    }
}

void CharacterContainer::onPlayHeroAnimation(HeroEvent& event) {
    // A character without a side obeys each event, and an event without a side reaches each
    // character. Otherwise the two must be equal: one for the antagonist leaves the protagonist as
    // it is.
    if (_side.empty() || event.playType.empty() || event.playType == _side) {
        play(std::static_pointer_cast<match3::StateDescription>(event.stateDescription));
    }
}

void CharacterContainer::playOnWin(const board_view::Hero::State& state) {
    _lastState = state;
    _listeners.push_back(
        eventDispatcher().listen(match3::M3GameEvent::BONUS_STATE_START, {this, &CharacterContainer::onWin}));
}

/// Requests the last state again and again, until the character has finished what it was doing.
void CharacterContainer::insistOnLastState() {
    if (_heroController && _heroController->getCurrentState() != _lastState) {
        // Only a repeating state is interrupted. One that plays once is left to run out, and the
        // next check comes 0.1 seconds later. The checks end when the state is reached or
        // onDesrtoying has dropped the controller.
        if (_heroController->getCurrentState()->rules.repeat) {
            play(_lastState);
        }
        tween::Delayed::call(0.1, this, &CharacterContainer::insistOnLastState);
    }
}

}  // namespace game::screens
