#pragma once

#include <string>
#include <vector>

#include "board_view/heroes/CharacterAnimationView.h"
#include "platform/base/Hold.h"
#include "platform/events/EventDispatcher.h"

namespace game::sample {

/// One character beside the board, standing on the container's position. It plays the states that the level's
/// dispatcher asks for, answers to taps, and does something of its own when the player takes his time.
class HeroContainer : public display::Sprite {
public:
    /// With a side (HeroEvent::PROTAGONIST or ANTAGONIST) it ignores what is asked of the other side.
    HeroContainer(events::EventDispatcher& level, std::string_view skeleton, const board_view::HeroTable& table,
                  std::string_view side = {});
    void construct() override;
    void dispose() override;
    DisplayObject* hitTest(Point localPoint, bool forTouch) override;

    void play(const board_view::Hero::State& state);
    /// Asks for the state again and again, until the character has finished what it was doing and plays it.
    void insistOn(const board_view::Hero::State& state);
    /// Whether it is this side's turn: it then stands in a glow, and larger.
    void setActive(bool isActive);

    // Null where the library lacks the character.
    const board_view::CharacterAnimationView* view() const { return _heroView.get(); }
    DisplayObjectContainer* stonesContainer() const;

private:
    void onPlayHeroAnimation(events::Event& event);
    void onPlayerActive(events::Event& event);
    void onTouch(display::Event& event);
    void resetClicks() { _clickCount = 0; }
    void resetActiveIdle();
    void activeIdle();

    events::EventDispatcher& _level;
    std::string _side;
    Ref<board_view::CharacterAnimationView> _heroView;
    Ref<board_view::CharacterAnimationView> _glow;
    Ref<board_view::Hero> _heroController;
    std::vector<Hold> _listeners;
    size_t _clickCount = 0;
};

}  // namespace game::sample
