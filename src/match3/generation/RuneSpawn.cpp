/*
 * Decides whether a rune may enter at a cell by looking for places it could still fall or slide
 * into. checkAllowRunes() follows the fall direction down from the spawn, then looks at the
 * slanted neighbours. A slanted place that is to be filled is acceptable if isSourceMovable()
 * finds something above it that can fill it first.
 */
#include "match3/generation/RuneSpawn.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/generation/blockerSelectors.h"

namespace game::match3 {

namespace {

bool isToBeFilled(GameCell* cell) {
    // A hole is ruled out first: stones pass through it, but none comes to rest there.
    return !cell->isNull && selectors::EMPTY_ALLOW_MOVE(cell, cell->getStone());
}

/// The next cell in this direction; null outside of the active area.
GameCell* nextCell(const GameField& field, const GameCell* cell, const Direction* direction) {
    return field.getCellNear(cell->posX(), cell->posY(), direction, SelectType::ACTIVE_FIELD);
}

bool isColumnBelowFull(const GameField& field, const GameCell* spawn) {
    const Direction* fall = spawn->getDirection();
    const GameCell* first = spawn;
    // The spawn may lie above holes, so the column starts at the first real cell. If there is
    // none, the walk stops at the last hole.
    while (first->isNull && nextCell(field, first, fall)) {
        first = nextCell(field, first, fall);
    }
    // The walk starts one cell further on, so the first cell's own content doesn't matter. It ends
    // where the active area ends or the direction changes.
    for (GameCell* cell = nextCell(field, first, first->getDirection()); cell && cell->getDirection() == fall;
         cell = nextCell(field, cell, fall)) {
        if (isToBeFilled(cell)) {
            return false;
        }
    }
    return true;
}

}  // namespace

bool RuneSpawn::checkAllowRunes(const GameField& field, int x, int y) {
    const GameCell* spawn = field.getCell(x, y);
    if (!spawn || spawn->isTeleportIn()) {
        // A missing cell gives false and a teleport entrance true, without a look at the column.
        return spawn;
    }
    return isColumnBelowFull(field, spawn) &&
           std::ranges::none_of(Direction::secondary(spawn->getDirection()), [&](const Direction* slanted) {
               GameCell* cell = field.getCell(x + slanted->x, y + slanted->y);
               return cell && isToBeFilled(cell) && !isSourceMovable(field, cell);
           });
}

bool RuneSpawn::isSourceMovable(const GameField& field, const GameCell* cell) {
    // Stones fall through holes, so the search goes on from them. It is limited, because a level's directions may form
    // a ring.
    for (int holes = field.width() * field.height(); holes > 0; --holes) {
        GameCell* source = nullptr;
        for (const Direction* direction : Direction::normal()) {
            GameCell* near = field.getCell(cell->posX() + direction->x, cell->posY() + direction->y);
            // A neighbour feeds this cell if its own direction points back here, as when the cell
            // above has the direction down.
            if (near && near->getDirection() == Direction::invert(direction)) {
                source = near;
                break;
            }
        }
        if (!source || !source->isNull) {
            // The first source that isn't a hole settles the answer: true unless it is blocked. No
            // source at all gives false.
            return source && !selectors::BLOCKERS(source, source->getStone());
        }
        cell = source;
    }
    return false;
}

}  // namespace game::match3
