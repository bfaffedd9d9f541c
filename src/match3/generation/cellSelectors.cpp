/*
 * Answers questions about single cells, either directly or through selectors built for an id, a
 * target cell or a set of claimed stones. Cells are dereferenced without a check, so callers must
 * pass real pointers. Optional parts such as motionData, climb and the stone are tested before
 * they are read, so the order of the conditions matters.
 */
#include "match3/generation/cellSelectors.h"

#include "match3/board/CellColor.h"
#include "match3/board/CellDropArrowType.h"
#include "match3/board/ClimbData.h"
#include "match3/board/ColumnData.h"
#include "match3/board/GameStone.h"
#include "match3/board/MotionData.h"
#include "match3/board/PlatformData.h"
#include "match3/mechanics/motion/MotionController.h"

namespace game::match3::selectors {

namespace {

// A cell without a stone isn't open either, so its layers are not selected as destructible.
bool isOpen(const GameCell* cell) {
    return cell->getStone() && !cell->getStone()->isBarrier();
}

CellSelector portal(int motionType, int id) {
    // Type and id are copied into the selector, which therefore depends on nothing of the
    // caller's.
    return [=](GameCell* cell) {
        return cell->motionData && cell->motionData->motionType == motionType && cell->motionData->id == id;
    };
}

}  // namespace

bool CELL_COLOR_1(GameCell* cell) {
    return cell->cellColor == CellColor::LIGHT;
}

bool CELL_COLOR_2(GameCell* cell) {
    return cell->cellColor == CellColor::DARKNESS;
}

bool DESTRUCTABLE_PUDDLE_CELLS(GameCell* cell) {
    return cell->hasPuddle() && isOpen(cell);
}

bool DESTRUCTABLE_INK_CELLS(GameCell* cell) {
    return cell->hasInk() && isOpen(cell);
}

bool SINGLE_ICE_CELLS(GameCell* cell) {
    // The match is exact: ice of level 3 is found by TRIPLE_ICE_CELLS alone, not by this or the
    // next test.
    return cell->iceLevel == 1 && isOpen(cell);
}

bool DOUBLE_ICE_CELLS(GameCell* cell) {
    return cell->iceLevel == 2 && isOpen(cell);
}

bool TRIPLE_ICE_CELLS(GameCell* cell) {
    return cell->iceLevel == 3 && isOpen(cell);
}

bool BONUS_STATE_COLUMN_EXPLODE(GameCell* cell) {
    // columnData is read only for a working column. A cell missing from its map, or listed with 0,
    // isn't selected.
    const int* level = cell->workColumn() ? cell->columnData->cells.find(cell) : nullptr;
    return level && *level > 0;
}

bool CLIMB_START_CELLS(GameCell* cell) {
    return !cell->isNull && cell->climb && cell->climb->type == ClimbData::SPAWN;
}

bool DROP_ARROWS(GameCell* cell) {
    return !cell->isNull && CellDropArrowType::hasDropArrow(cell->dropData);
}

bool ALL_MOTION_CONTROLLER(GameCell* cell) {
    // ALL_REAL_CELLS comes first because it ensures that there is a stone to ask.
    return ALL_REAL_CELLS(cell) && cell->getStone()->countsAs() != StoneType::MOTION;
}

CellSelector PORTAL_IN_AREA(const GameCell* targetCell) {
    // Holds the pointer to the target, not its position, so the target cell must outlive the
    // selector. The area is worked out anew for each portal entry tested.
    return [=](GameCell* cell) {
        return cell->motionData && cell->motionData->motionType == MotionData::PORTAL_IN &&
               MotionController::createArea(cell->posX(), cell->posY(), cell->motionData->portalPivot)
                   .contains(targetCell->posX(), targetCell->posY());
    };
}

CellSelector MOTION_PORTAL_IN(int id) {
    return portal(MotionData::PORTAL_IN, id);
}

CellSelector MOTION_PORTAL_OUT(int id) {
    return portal(MotionData::PORTAL_OUT, id);
}

CellSelector PLATFORM_CELLS_WITH_ID(int id) {
    // PLATFORM_CELLS goes first, so the id is read only on platform cells.
    return [=](GameCell* cell) { return PLATFORM_CELLS(cell) && cell->platformData->id == id; };
}

CellSelector WOLF_PATH(const std::unordered_set<const GameStone*>& locked) {
    // EMPTY is a kind of stone, so a non-null stone alone doesn't make a cell walkable.
    static const StoneTypeSet closed = {StoneType::EMPTY, StoneType::MOTION, StoneType::MILK};
    return [&locked](GameCell* cell) {
        const GameStone* stone = cell->getStone();
        // A cell without a stone is refused as well, and this test must stay ahead of those that
        // read the stone. The kind is taken from ownKind(), not countsAs().
        return !cell->isNull && !cell->workColumn() && stone && !cell->conveyorDirections && !locked.contains(stone) &&
               stone->notBlocked() && stone->allowedMove && !stone->lockCombination && !stone->lockExplode &&
               !stone->lockFall && !stone->ownKind()->barrier && !closed.contains(stone->ownKind());
    };
}

}  // namespace game::match3::selectors
