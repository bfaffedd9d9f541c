#pragma once

namespace game::match3 {

class GameField;
class GameStone;
class LevelCompleteController;

/// What the wand does with the stone that it explodes.
enum class WandAction {
    /// Strikes it, and it explodes as always.
    DESTROY,
    /// Eats a plain stone.
    EAT,
    /// Sends off one that completes a piece of an open goal.
    FLY,
};

WandAction getWandAction(const GameField& field, const LevelCompleteController& judge, const GameStone& stone);

}  // namespace game::match3
