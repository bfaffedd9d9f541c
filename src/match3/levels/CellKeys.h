// What each key of a cell in a level file does to the board.
#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game::match3 {

class FieldTable;
class GameCell;
class GameStone;

struct CellKeyInput {
    FieldTable& table;
    GameCell& cell;
    /// The cell's stone at this moment; may be null.
    GameStone* stone;
    std::string_view key;
    const Value& value;
    /// All settings of the cell.
    const Value& cfg;
};

struct CellKey {
    std::string_view name;
    /// Throws for an invalid value.
    void (*parse)(const CellKeyInput& input);
};

/// Null for an unknown key. The keys stand in one list, and a cell's keys are applied in its order, whatever their
/// order in the file: kinds, effects, layers on the stone, layers and settings of the cell, and last what takes the
/// stone or the cell away.
const CellKey* findCellKey(std::string_view name);

}  // namespace game::match3
