#pragma once

#include <string>
#include <unordered_set>
#include <vector>

#include "match3/board/Position.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/Value.h"

namespace game::match3 {

class Direction;
class Explosion;
class FieldTable;
class GameCell;

/// A blocker that covers a group of cells.
struct ColumnData {
    /// Every cell keeps its own level.
    static constexpr std::string_view DEFAUT = "defaut";
    /// The column is damaged as a whole.
    static constexpr std::string_view PROGRESS = "progress";

    ColumnData() = default;
    explicit ColumnData(const Value& settings);

    const std::vector<Position>& getArea() const { return area; }
    /// The sum of the levels of all its cells.
    int health() const;
    /// Whether the column still stands at this cell.
    bool availableCell(GameCell* cell) const;
    /// Copies the state of the same column on another board, mapping its cells to those of the clone.
    void apply(const ColumnData& origin, const FieldTable& clone);

    bool desroyed = false;
    /// The level that each cell has left.
    OrderedMap<GameCell*, int> cells;
    /// The same cells in their order, the one that carries the column first.
    std::vector<GameCell*> cellsArea;
    const Direction* direction = nullptr;
    /// The explosions that have already damaged the column.
    std::unordered_set<const Explosion*> explosions;
    int color = 0;
    std::string type{DEFAUT};
    int defaultLevel = 2;
    std::vector<Position> area;
};

/// Whether the cell belongs to a column that still stands, but has no level left itself.
bool isBrokenPartOfColumn(GameCell* cell);

}  // namespace game::match3
