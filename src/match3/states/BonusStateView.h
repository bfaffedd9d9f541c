#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameStone;

/// The pictures and sounds of the end-of-level bonus, which never waits for them. This base class shows nothing;
/// board_view has a subclass.
class BonusStateView : public Object {
public:
    /// The glow around the board fades in or out.
    virtual void showGlow(float /*seconds*/) {}
    virtual void hideGlow(float /*seconds*/) {}
    /// The automatic play begins, and the music changes.
    virtual void startAutoGame() {}
    virtual void showWellPlayedComplement() {}

    /// A star leaves the moves panel, and reaches the stone after `seconds`.
    virtual void showStarFromPanel(const GameStone&, float /*seconds*/) {}
    /// The stone became a bonus.
    virtual void showBonus(const GameStone&) {}
    virtual void showScore(int /*posX*/, int /*posY*/, int /*value*/) {}
    virtual void killAllEffects() {}
};

}  // namespace game::match3
