#pragma once

#include <string_view>
#include <vector>

#include "board_view/heroes/CharacterAnimationView.h"
#include "platform/base/Hold.h"
#include "ui/elements/UIElement.h"

namespace game::match3 {
class HeroEvent;
}

namespace game::screens {

/// A character on the HUD, standing on the element "ContainerPerson". It plays the states that the level asks for with
/// a HeroEvent.
class CharacterContainer : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Null where the library lacks the character.
    board_view::CharacterAnimationView* getCharacterAnimationView() const { return _heroView.get(); }

protected:
    /// With a side (HeroEvent::PROTAGONIST or ANTAGONIST) the character ignores what is asked of the other side.
    void createHero(std::string_view skeleton, const board_view::HeroTable& table, std::string_view side = {});
    void play(const board_view::Hero::State& state);
    /// Has the boss end in this state when the level is won. The rules have no state for a boss who has lost.
    void playOnWin(const board_view::Hero::State& state);
    void onDesrtoying() override;

    DisplayObjectContainer* _containerPerson = nullptr;
    Ref<board_view::CharacterAnimationView> _heroView;
    std::string_view _side;
    std::vector<Hold> _listeners;

private:
    void onPlayHeroAnimation(match3::HeroEvent& event);
    void onWin(events::Event& /*event*/) { insistOnLastState(); }
    void insistOnLastState();

    Ref<board_view::Hero> _heroController;
    board_view::Hero::State _lastState;
};

}  // namespace game::screens
