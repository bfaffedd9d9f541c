// The fixed shapes in which bonuses explode.
#pragma once

#include <vector>

namespace game::match3 {

class GameField;
class GameStone;

/// All stones are appended, those of each ray nearest first, without what can't be destroyed now; the centre's own cell
/// never belongs to them. Nothing reaches beyond the active area.
///
/// A ray ends at a cell without a stone, or at the number of swirls given by `swirl`.
namespace bonus_shapes {

using Stones = std::vector<GameStone*>;

/// The rows within `radius` around the centre's, each from the centre's column outwards, first to the left.
void horizontalLine(const GameField& field, const GameStone* centre, int radius, int swirl, Stones& result);
/// The columns within `radius`, each from the centre's row outwards, first to the top.
void verticalLine(const GameField& field, const GameStone* centre, int radius, int swirl, Stones& result);
/// Rows, then columns.
void cross(const GameField& field, const GameStone* centre, int radius, int swirl, Stones& result);
void diagonalLine(const GameField& field, const GameStone* centre, int swirl, Stones& result);

/// The square around the centre, column by column.
void bombArray(const GameField& field, const GameStone* centre, Stones& result);
void bigBombArray(const GameField& field, const GameStone* centre, Stones& result);

// The shapes of bonus pairs.

Stones lineWithLineArray(const GameField& field, const GameStone* centre, int swirl);
/// The cells diagonal to the centre are listed twice.
Stones lineWithBombArray(const GameField& field, const GameStone* centre);
Stones lineWithDiagonalArray(const GameField& field, const GameStone* centre, int swirl);

}  // namespace bonus_shapes

}  // namespace game::match3
