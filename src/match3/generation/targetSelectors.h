// Selectors for bonuses that choose their own targets: what serves a goal, and what lies in the right colour.
#pragma once

#include "match3/generation/mechanicSelectors.h"
#include "match3/mechanics/LevelCompleteController.h"

namespace game::match3 {

class AbstractStonePathfinder;
class GameField;

namespace selectors {

// Boards with coloured cells are played by two sides. `player` chooses the player's, whose colour is the light one.

/// The condition that every target must meet. Without a colour to spread, cells of the other side are left alone.
StoneSelector NO_RUNES_NO_ENEMY_COLOOR(bool player, const CellColor* cellColor);
StoneSelector NO_RUNES_NO_SQUARE_NO_ENEMY_COLOOR(bool player, const CellColor* cellColor);

/// Cells of the other side.
CellSelector COLORS_FOR_SQUARE(bool player, const CellColor* cellColor);
bool NO_COLORS_FOR_SQUARE(GameCell* cell);
/// Free cells that take a colour, and those of the other side. With a colour given, no stones under blockers.
CellSelector MOVABLE_NO_RUNES_NO_COLORS_OR_ENEMY(bool player, const CellColor* cellColor);
/// On cells of the own side: bonuses, or, beside a bonus that was swapped, any stone that moves.
StoneSelector BONUS_COLORS_FOR_SQUARE(bool player, const GameStone* otherStone);
/// Bonuses outside the other side's cells.
StoneSelector BONUS_NO_SWIPE(bool player);

/// Stones of the types that goals still ask for.
StoneSelector GEM_COLLECT(const LevelCompleteController& completeController, const StoneCheckers& goals);

/// One cell of each column that still stands.
ColumnSelector COLUMN_WORK_STONE();

// These read the board only once, when they are created.

/// What keeps motion stones from their next step, and flowers there that ask for this stone's colour.
StoneSelector MOTION_BLOCKERS(const GameField& field, const GameStone* stone);
/// The first thing below each rune that can be destroyed.
StoneSelector TARGET_UNDER_RUNE(const GameField& field, const AbstractStonePathfinder& fallController);
/// The same to the left or right of where it will fall.
StoneSelector TARGET_UNDER_RUNE_DIAGONAL(const GameField& field);

}  // namespace selectors

}  // namespace game::match3
