/*
 * Keeps the views of covered cells in a table indexed by board position. updateCellGraphics brings
 * a view in line with its cell by creating, updating or removing it, while explodeCell shows one
 * hit and drops the view once nothing is left. Views come and go through createCellView and
 * removeCellView, which keep the table, the children and _count in step.
 */
#include "board_view/cells/BottomLayerBase.h"

#include "board_view/cells/CellsLayer.h"
#include "match3/board/FieldTable.h"

namespace game::board_view {

using match3::GameCell;

const ClassInfo& BottomLayerBase::info() {
    static const ClassInfo info = ClassInfo::of<BottomLayerBase, BaseCellLayer>("board_view.cells.BottomLayerBase")
                                      .postConstruct(&BottomLayerBase::initialize);
    return info;
}

void BottomLayerBase::initialize() {
    // The table is 1 by 1 until now, because the board's size is known only once _table has been
    // injected.
    _cellViews = {_table->width(), _table->height()};
}

void BottomLayerBase::updateCellGraphics(const GameCell& cell) {
    if (cell.isNull || !_kind.checkView(cell)) {
        removeCellView(cell);
    } else if (CellViewBase* const view = getView(cell.posX(), cell.posY())) {
        view->update(cell);
    } else if (_cellViews.isInRange(cell.posX(), cell.posY())) {
        // A new view is still blank, so it is updated at once to get its level and picture.
        createCellView(cell).update(cell);
    }
}

CellViewBase& BottomLayerBase::createCellView(const GameCell& cell) {
    const auto view = make<CellViewBase>(_kind, cell.posX(), cell.posY());
    CellsLayer::place(*view, cell.posX(), cell.posY());
    addChild(view);
    _cellViews.putItem(cell.posX(), cell.posY(), view);
    ++_count;
    return *view;
}

void BottomLayerBase::removeCellView(const GameCell& cell) {
    // putItem returns the view that was in the slot, so the count drops only if there was one, and
    // a second removal does nothing.
    if (const Ref<CellViewBase> view = _cellViews.putItem(cell.posX(), cell.posY(), nullptr)) {
        view->removeFromParent(true);
        --_count;
    }
}

bool BottomLayerBase::explodeCell(const GameCell& cell) {
    CellViewBase* const view = getView(cell.posX(), cell.posY());
    if (!view || !view->isRepresentingCell(cell) || !view->explode(cell)) {
        return false;
    }
    removeCellView(cell);
    return true;
}

Ref<display::DisplayObject> BottomLayerBase::getClone(display::DisplayObject& view) const {
    // The cast to a reference throws std::bad_cast if the view isn't a CellViewBase.
    return dynamic_cast<const CellViewBase&>(view).clone();
}

void BottomLayerBase::updateVisibility(int posX, int posY, bool visible, float /*alpha*/) {
    if (CellViewBase* const view = getView(posX, posY)) {
        view->setVisible(visible);
    }
}

}  // namespace game::board_view
