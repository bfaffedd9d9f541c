// View actions for the characters beside a board. They are shown like those of ViewActions.h.
#pragma once

#include <vector>

#include "match3/ai/HeroState.h"

namespace game::match3 {

class Combination;
class GameStone;

struct PlayHeroAnimationAction {
    Ref<StateDescription> state;
};

// A boss who is fought.

/// The stones carry their blockers already; each is redrawn when what the boss threw at it has landed.
struct ShowEffectToStoneFromBossAction {
    std::vector<GameStone*> stones;
};

/// For those who build levels: marks the stones at which the boss throws.
struct HighlightSpawnTargetCellAction {
    std::vector<GameStone*> stones;
};

// A boss who plays.

/// A bonus was made on this cell, and counts for the streak of the player or of the boss.
struct BossAIBonusFlyToPanelAction {
    int posX;
    int posY;
    bool userMarch;
};

/// The turn passes to the other side; a banner says so.
struct ChangeHeroesAction {
    bool toPlayer;
};

/// The boss's hand shows the swap that he is about to make.
struct BossAIStartMoveStateViewAction {
    const Combination* combination;
};

struct BossAIHideHandViewAction {};

/// The boss's hand draws his swipe.
struct BossAISwipeActionView {
    const Combination* combination;
    bool speedUp;
};

}  // namespace game::match3
