/*
 * Finds the neighbours that a position feeds through special arrows, and uses that lookup in a
 * walk over the table to mark the arrowless cells that feed stones.
 */
#include "match3/board/specialDrops.h"

#include <algorithm>

#include "match3/board/DropData.h"
#include "match3/board/FieldTable.h"

namespace game::match3 {

std::vector<const GameCell*> getSpecialPolyArrowSourceCells(const FieldTable& table, int posX, int posY) {
    std::vector<const GameCell*> sources;
    for (const Direction* side : {Direction::LEFT, Direction::RIGHT, Direction::TOP, Direction::BOTTOM}) {
        const GameCell* const cell = table.getCell(posX + side->x, posY + side->y);
        // A neighbour counts if its own direction is the side on which it lies: the one on the
        // right must have RIGHT, so it leads away from the position.
        if (cell && cell->dropData && cell->dropData->getDropArrow() == CellDropArrowType::SPECIAL &&
            cell->getDirection() == side) {
            sources.push_back(cell);
        }
    }
    return sources;
}

void markSurroundedDrops(const FieldTable& table) {
    // Relies on the lookup for dropData: cells without it are never returned.
    const auto showsStones = [](const GameCell* source) { return !source->dropData->getSpecialDropStones().empty(); };
    table.walk(SelectType::ALL_FIELD, nullptr, [&](const GameCell* cell) {
        if (cell->dropData && !CellDropArrowType::hasDropArrow(cell->dropData) &&
            std::ranges::any_of(getSpecialPolyArrowSourceCells(table, cell->posX(), cell->posY()), showsStones)) {
            cell->dropData->setDropArrow(CellDropArrowType::SPECIAL_SURROUNDED);
        }
        return true;
    });
}

}  // namespace game::match3
