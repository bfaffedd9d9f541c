/*
 * Keeps a flat list of items, each of which ties a view to a cell object by its address. Adding,
 * removing and viewOf search by that address, while getView and updateVisibility search by the
 * position stored in the item. That position is refreshed only by updateCellGraphics, which must
 * run after a cell has moved, or lookups still find the view at the old place.
 */
#include "board_view/cells/CellBoundLayer.h"

#include <algorithm>

#include "match3/board/GameCell.h"

namespace game::board_view {

using display::DisplayObject;
using match3::GameCell;

void CellBoundLayer::addView(const GameCell& cell, const Ref<DisplayObject>& view, int index) {
    if (const Ref<DisplayObject> former = removeView(cell)) {
        // removeView leaves disposal to its caller, so a replaced view is disposed here.
        former->dispose();
    }
    _items.push_back({&cell, cell.position(), view});
    addChildAt(view, index);
}

Ref<DisplayObject> CellBoundLayer::removeView(const GameCell& cell) {
    const auto found = std::ranges::find(_items, &cell, &Item::cell);
    if (found == _items.end()) {
        return nullptr;
    }
    // This reference keeps the view alive when its item is erased.
    const Ref<DisplayObject> view = found->view;
    _items.erase(found);
    view->removeFromParent();
    return view;
}

DisplayObject* CellBoundLayer::viewOf(const GameCell& cell) const {
    const auto found = std::ranges::find(_items, &cell, &Item::cell);
    return found != _items.end() ? found->view.get() : nullptr;
}

void CellBoundLayer::updateCellGraphics(const GameCell& cell) {
    if (const auto found = std::ranges::find(_items, &cell, &Item::cell); found != _items.end()) {
        found->position = cell.position();
    }
}

DisplayObject* CellBoundLayer::getView(int posX, int posY) const {
    // If two items hold the same position, the one added first is found.
    const auto found = std::ranges::find(_items, match3::Position{posX, posY}, &Item::position);
    return found != _items.end() ? found->view.get() : nullptr;
}

void CellBoundLayer::updateVisibility(int posX, int posY, bool visible, float /*alpha*/) {
    if (DisplayObject* const view = getView(posX, posY)) {
        view->setVisible(visible);
    }
}

}  // namespace game::board_view
