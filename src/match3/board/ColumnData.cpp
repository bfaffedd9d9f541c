/*
 * Tracks the levels left on the cells of a column and carries them over to a cloned board.
 */
#include "match3/board/ColumnData.h"

#include "match3/board/FieldTable.h"
#include "match3/board/SettingsReader.h"

namespace game::match3 {

ColumnData::ColumnData(const Value& settings) {
    if (settings.isNull()) {
        return;
    }
    const SettingsReader reader(settings);
    color = reader.integer("color");
    if (reader.has("type")) {
        type = reader.text("type");
    }
    area = reader.positions("area");
}

int ColumnData::health() const {
    int sum = 0;
    for (const auto& [cell, level] : cells) {
        sum += level;
    }
    return sum;
}

// A PROGRESS column shares its health, so the cell doesn't matter: with levels 2 and 0 both cells
// are available. In a DEFAUT column only the first is.
bool ColumnData::availableCell(GameCell* cell) const {
    if (type == PROGRESS) {
        return health() > 0;
    }
    const int* level = cells.find(cell);
    return type == DEFAUT && level && *level > 0;
}

void ColumnData::apply(const ColumnData& origin, const FieldTable& clone) {
    desroyed = origin.desroyed;
    color = origin.color;
    direction = origin.direction;
    explosions.clear();
    cells.clear();
    for (const auto& [cell, level] : origin.cells) {
        // The keys are cells of the original board, so each is replaced by the clone's cell at the
        // same position.
        cells.set(clone.getCell(cell->posX(), cell->posY()), level);
    }
}

bool isBrokenPartOfColumn(GameCell* cell) {
    if (!cell->workColumn()) {
        return false;
    }
    const int* level = cell->columnData->cells.find(cell);
    // A cell that the column has no level for counts as broken too.
    return !level || *level == 0;
}

}  // namespace game::match3
