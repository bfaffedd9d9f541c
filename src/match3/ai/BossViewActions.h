// What there is to be seen of the characters beside a board. They are shown like those of ViewActions.h.
#pragma once

#include "match3/ai/HeroState.h"

namespace game::match3 {

struct PlayHeroAnimationAction {
    Ref<StateDescription> state;
};

/// A bonus was made on this cell, and counts for the streak of the player or of the boss.
struct BossAIBonusFlyToPanelAction {
    int posX;
    int posY;
    bool userMarch;
};

}  // namespace game::match3
