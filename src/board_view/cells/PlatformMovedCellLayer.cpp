/*
 * Moves views between grid positions in two phases, using a second table as a buffer. swap()
 * copies into the buffer and notes the cells, and updateTable() writes the noted positions back in
 * one go.
 */
#include "board_view/cells/PlatformMovedCellLayer.h"

#include "match3/board/FieldTable.h"

namespace game::board_view {

using match3::GameCell;

const ClassInfo& PlatformMovedCellLayer::info() {
    static const ClassInfo info =
        ClassInfo::of<PlatformMovedCellLayer, BaseCellLayer>("board_view.cells.PlatformMovedCellLayer")
            .postConstruct(&PlatformMovedCellLayer::initialize);
    return info;
}

void PlatformMovedCellLayer::initialize() {
    _items = _itemsUpdated = Items(_table->width(), _table->height());
    populateItems();
}

void PlatformMovedCellLayer::dispose() {
    for (const Ref<DisplayObject>& view : _items.cells()) {
        if (view) {
            view->dispose();
        }
    }
    _items.clear();
    _itemsUpdated.clear();
    _updatedCells.clear();
    BaseCellLayer::dispose();
}

void PlatformMovedCellLayer::swap(const GameCell& cell1, const GameCell& cell2) {
    // The source is the untouched main table, so the order of the swaps in one move doesn't
    // matter.
    _itemsUpdated.putItem(cell1.posX(), cell1.posY(), _items.getItem(cell2.posX(), cell2.posY()));
    _updatedCells.insert(_updatedCells.end(), {&cell1, &cell2});
}

void PlatformMovedCellLayer::updateTable() {
    for (const GameCell* cell : std::exchange(_updatedCells, {})) {
        // Both cells of a swap were noted. A position that a view left and none entered is still
        // null in the buffer, and is thereby emptied here.
        _items.putItem(cell->posX(), cell->posY(), _itemsUpdated.getItem(cell->posX(), cell->posY()));
    }
    _itemsUpdated.clear();
}

}  // namespace game::board_view
