// Cells with a special drop arrow are fed from behind: from the position that their stones fall away from.
#pragma once

#include <vector>

namespace game::match3 {

class FieldTable;
class GameCell;

/// The neighbours of a position that are fed from it: those to the left, to the right, above and below, in this order.
/// A single special arrow is fed from nowhere.
std::vector<const GameCell*> getSpecialPolyArrowSourceCells(const FieldTable& table, int posX, int posY);

/// Cells that have drop data without an arrow, and feed a neighbour that shows stones, become "special_surrounded".
void markSurroundedDrops(const FieldTable& table);

}  // namespace game::match3
