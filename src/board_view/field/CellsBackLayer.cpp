/*
 * Stamps one ground tile under each cell that exists and has no ground of its own, all into a
 * single batch. Redraws wait while cells still change: redrawBackIfChanged() asks CellsLayer for
 * its state and draws once that is Settled.
 */
#include "board_view/field/CellsBackLayer.h"

#include "board_view/field/geometry.h"
#include "board_view/field/stamps.h"
#include "match3/board/FieldTable.h"

namespace game::board_view {

using match3::GameCell;

namespace {

/// Pixels by which a tile reaches under the one below it.
constexpr float OVERHANG = 3;

/// Whether the cell's view has a ground of its own.
bool isCellsGraphicsOverlapsBackground(const GameCell& cell) {
    return cell.platformOrUnion() || cell.mirror || cell.conveyorDirections;
}

}  // namespace

const ClassInfo& CellsBackLayer::info() {
    static const ClassInfo info = ClassInfo::of<CellsBackLayer, BaseLayer>("board_view.field.CellsBackLayer")
                                      .inject(&CellsBackLayer::_table)
                                      .inject(&CellsBackLayer::_cells)
                                      .postConstruct(&CellsBackLayer::initialise);
    return info;
}

void CellsBackLayer::initialise() {
    touchable = false;
    addChild(_batch);
    _backImage = getPixelImage("cellA");
}

void CellsBackLayer::drawBack() {
    _batch->reset();
    _table->walk(match3::SelectType::ALL_FIELD, nullptr, [this](const GameCell* cell) {
        if (!cell->isNull && !isCellsGraphicsOverlapsBackground(*cell)) {
            Rectangle tile = pixelsOf(cell->posX(), cell->posY());
            tile.height += OVERHANG;
            stamp(*_batch, *_backImage, tile, tile);
        }
        return true;
    });
    // The result is dropped: the ground has just been drawn from the current cells, so changes
    // reported up to here need no second redraw.
    _cells->popIsChanged();
}

bool CellsBackLayer::redrawBackIfChanged() {
    const CellsLayer::Change change = _cells->popIsChanged();
    // While cells still change, nothing is drawn but true is returned, as it is after a draw. Only
    // a call that finds no change returns false, which ends the caller's polling.
    if (change == CellsLayer::Change::Settled) {
        drawBack();
    }
    return change != CellsLayer::Change::None;
}

}  // namespace game::board_view
