#pragma once

#include "platform/tween/Delayed.h"

namespace game::match3 {

class GameStone;

/// What can be seen and heard of the end-of-level bonus. This one shows nothing; the board's view has its own.
class BonusStateView : public Object {
public:
    /// The glow around the board fades in or out.
    virtual void showGlow(double /*seconds*/) {}
    virtual void hideGlow(double /*seconds*/) {}
    /// From now on nobody plays: other music, and frames are counted apart.
    virtual void startAutoGame() {}
    /// False where the praise isn't shown and nobody needs to wait for it.
    virtual bool showWellPlayedComplement() { return false; }

    /// A star that flies from the moves panel to the stone, to be started by the caller. Calls back when it lands.
    virtual tween::Tween showStarFromPanel(const GameStone*, double /*speed*/, const tween::Callback& landed) {
        return tween::Delayed::call(0, landed);
    }
    /// The stone became a bonus.
    virtual void showBonus(GameStone*) {}
    virtual void showScore(int /*posX*/, int /*posY*/, int /*value*/) {}
    virtual void killAllEffects() {}
};

}  // namespace game::match3
