// The kinds of pieces that play a short animation by themselves now and then.
#pragma once

#include <span>

namespace game::match3 {
class GameCell;
class GameField;
class GameStone;
}  // namespace game::match3

namespace game::board_view {

class ClimbOutLayer;
class HintsLayer;
class IGameFieldUI;
class StoneLayer;
class StoneWrapper;

/// What idle animations look at and play on.
struct IdleBoard {
    const match3::GameField& field;
    StoneLayer& stones;
    const HintsLayer& hints;
    const ClimbOutLayer& climbExits;
    const IGameFieldUI& ui;
};

struct IdleKind {
    /// The events that restart the timer, besides the kind's own turn.
    enum class Restart { Never, OnHintSwitch, OnTouch };

    bool (*selector)(match3::GameCell* cell, match3::GameStone* stone);
    /// Whether the stone, which has a view, may play just now.
    bool (*availablePlay)(const IdleBoard& board, const StoneWrapper& wrapper);
    void (*playView)(const IdleBoard& board, StoneWrapper& wrapper);
    /// Seconds from one turn to the next. A random time of up to `randomDelay` seconds is added.
    float delay;
    float randomDelay = 0;
    Restart restart = Restart::Never;
};

std::span<const IdleKind> idleKinds();

}  // namespace game::board_view
