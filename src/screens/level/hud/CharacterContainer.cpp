#include "screens/level/hud/CharacterContainer.h"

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
    if (_heroController) {
        _heroController->transitionToState(state);
    }
}

void CharacterContainer::onPlayHeroAnimation(events::Event& event) {
    const auto& request = static_cast<HeroEvent&>(event);
    if (_side.empty() || request.playType.empty() || request.playType == _side) {
        play(std::static_pointer_cast<match3::StateDescription>(request.stateDescription));
    }
}

void CharacterContainer::playOnWin(const board_view::Hero::State& state) {
    _lastState = state;
    _listeners.push_back(
        eventDispatcher().listen(match3::M3GameEvent::BONUS_STATE_START, {this, &CharacterContainer::onWin}));
}

/// Asks again and again, until the character has finished what it was doing.
void CharacterContainer::insistOnLastState() {
    if (_heroController && _heroController->getCurrentState() != _lastState) {
        if (_heroController->getCurrentState()->rules.repeat) {
            play(_lastState);
        }
        tween::Delayed::call(0.1, this, &CharacterContainer::insistOnLastState);
    }
}

}  // namespace game::screens
