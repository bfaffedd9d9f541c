#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameStone;

/// What can be seen and heard of the end-of-level bonus, which waits for none of it. This one shows nothing; the
/// board's view has its own.
class BonusStateView : public Object {
public:
    /// The glow around the board fades in or out.
    virtual void showGlow(float /*seconds*/) {}
    virtual void hideGlow(float /*seconds*/) {}
    /// From now on nobody plays: other music, and frames are counted apart.
    virtual void startAutoGame() {}
    virtual void showWellPlayedComplement() {}

    /// A star leaves the moves panel, and is at the stone after so many seconds.
    virtual void showStarFromPanel(const GameStone&, float /*seconds*/) {}
    /// The stone became a bonus.
    virtual void showBonus(const GameStone&) {}
    virtual void showScore(int /*posX*/, int /*posY*/, int /*value*/) {}
    virtual void killAllEffects() {}
};

}  // namespace game::match3
