#pragma once

#include "screens/level/hud/CharacterContainer.h"

namespace game::screens {

/// One side of a duel. While it is to move, it stands in a glow, and larger.
class BossAIHeroContainer : public CharacterContainer {
public:
    /// Creates the character of HeroEvent::PROTAGONIST or HeroEvent::ANTAGONIST.
    void setHero(std::string_view side);
    /// Takes the side that is to move.
    void changeHero(std::string_view side);
    bool active() const { return _active; }

private:
    Ref<board_view::CharacterAnimationView> _glow;
    bool _active = false;
};

}  // namespace game::screens
