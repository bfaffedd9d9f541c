/*
 * Builds one string that names the cells of a board which aren't at rest, so an empty string means
 * that no cell was reported. The callback first passes over stones that may rightly stay locked,
 * then tests the rest for place, locks, movement and destruction.
 */
#include "tests/match3/faultsOf.h"

#include "match3/mechanics/motion/MotionController.h"

namespace game::match3 {

std::string faultsOf(const FieldTable& table) {
    std::string faults;
    table.walk(SelectType::ALL_FIELD, nullptr, [&](const GameCell* cell) {
        const GameStone* stone = cell->getStone();
        if (stone && stone->ownKind() == StoneType::CHEST) {
            return true;  // locked until it opens
        }
        if (stone &&
            (stone->ownKind() == StoneType::MOTION || (cell->lockFall && MotionController::isCovered(table, cell)))) {
            return true;  // these stay locked
        }
        // False without a stone, so the test below ends before it reads the null pointer, and the
        // cell is listed as "no stone".
        const bool isInPlace = stone && stone->posX() == cell->posX() && stone->posY() == cell->posY();
        const bool isLocked =
            cell->lockFall ||
            (stone && (stone->lockFall || stone->lockCombination || stone->lockExplode || stone->skipInBonusSelector));
        if (!isInPlace || isLocked || stone->isMoving || stone->isDestroyed()) {
            // A cell without a stone but with lockFall set gives "3,4 no stone locked ".
            faults += fmt::format("{},{} {}{} ", cell->posX(), cell->posY(),
                                  stone ? stone->debugInfoString() : "no stone", isLocked ? " locked" : "");
        }
        return true;
    });
    return faults;
}

}  // namespace game::match3
