/*
 * Finds the outline by testing the four sides of each cell in the active area and puts an edge of
 * sparks on those that pass isEdge(). The outline is worked out once, when populate() runs, and
 * isn't updated after that. To follow a changed area or changed cells, hideGlow() has to be called
 * before populate().
 */
#include "board_view/idle/FieldGlow.h"

#include "board_view/cells/Cell.h"
#include "board_view/cells/CellsLayer.h"
#include "match3/board/CellDropArrowType.h"
#include "match3/board/ClimbData.h"
#include "match3/board/FieldTable.h"
#include "match3/mechanics/motion/MotionController.h"

namespace game::board_view {

using match3::Direction;
using match3::GameCell;
using match3::Position;

const ClassInfo& FieldGlow::info() {
    static const ClassInfo info = ClassInfo::of<FieldGlow, BaseLayer>("board_view.idle.FieldGlow")
                                      .inject(&FieldGlow::_cells)
                                      .inject(&FieldGlow::_table)
                                      .inject(&FieldGlow::_motion);
    return info;
}

void FieldGlow::populate() {
    if (_systems) {
        return;
    }
    _systems.emplace(*this);
    const match3::Area& area = _table->activeArea();
    // The bounds are exclusive: with posY = 2 and boundsY = 5, rows 2 to 4 are visited.
    for (int y = area.posY; y < area.boundsY; ++y) {
        for (int x = area.posX; x < area.boundsX; ++x) {
            for (const Direction* const side : Direction::normal()) {
                if (isEdge({x, y}, side)) {
                    _systems->addEdge({x, y}, side);
                }
            }
        }
    }
}

void FieldGlow::hideGlow() {
    // Resetting the systems lets populate() build again; the loop then removes what is still
    // attached to the layer.
    _systems.reset();
    while (numChildren() > 0) {
        getChildAt(0)->removeFromParent(true);
    }
}

/// Whether the board's outline runs along this side of a cell. It is open where climbers leave, and at a road's portal
/// or finish.
bool FieldGlow::isEdge(Position cell, const Direction* side) const {
    const Position neighbour{cell.x + side->x, cell.y + side->y};
    // A side counts from its inner cell alone, so the border between a shown cell and a hole gives
    // one edge, not two.
    if (!isInside(cell) || isInside(neighbour)) {
        return false;
    }
    const GameCell& own = *_table->getCell(cell.x, cell.y);
    const bool isClimbExit = own.climb && own.climb->visible && side == Direction::invert(own.getDirection());
    return !isClimbExit && !_motion->cellParent(_table->getCell(neighbour.x, neighbour.y));
}

bool FieldGlow::isInside(Position cell) const {
    const Cell* const view = _cells->getCell(cell.x, cell.y);
    // The view is tested first, as it is null-checked before use. A cell that isn't visible still
    // counts as inside if its drop data says that it is surrounded by special drop arrows.
    return view && _table->activeArea().contains(cell.x, cell.y) &&
           (view->visible() ||
            match3::CellDropArrowType::isSpecialDropArrowsSurrounded(_table->getCell(cell.x, cell.y)->dropData));
}

}  // namespace game::board_view
