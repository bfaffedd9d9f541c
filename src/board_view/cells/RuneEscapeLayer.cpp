/*
 * Shows a rotated mark on each cell flagged as a rune escape, and takes it away when the flag is
 * cleared. updateCellGraphics() only passes the cell's data on to updateCellView(), which can also
 * be called directly with a position. The table of items records which positions have a mark, for
 * drawing, clipping and measuring alike.
 */
#include "board_view/cells/RuneEscapeLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/field/geometry.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/FieldTable.h"

namespace game::board_view {

const ClassInfo& RuneEscapeLayer::info() {
    static const ClassInfo info = ClassInfo::of<RuneEscapeLayer, BaseCellLayer>("board_view.cells.RuneEscapeLayer")
                                      .postConstruct(&RuneEscapeLayer::initialise);
    return info;
}

void RuneEscapeLayer::initialise() {
    _items = {_table->width(), _table->height()};
}

void RuneEscapeLayer::updateCellGraphics(const match3::GameCell& cell) {
    updateCellView(cell.posX(), cell.posY(), cell.isRuneEscape, cell.getDirection());
}

void RuneEscapeLayer::updateCellView(int posX, int posY, bool isRune, const match3::Direction* direction) {
    const bool isShown = getView(posX, posY) != nullptr;
    // Outside the grid getView() gives null, so without the range check a mark would be added to
    // the tree that the table can't hold, and it could not be found again to be removed.
    if (isShown == isRune || !_items.isInRange(posX, posY)) {
        return;
    }
    if (isShown) {
        // putItem() returns the mark it replaces, which is then taken out of the tree.
        _items.putItem(posX, posY, nullptr)->removeFromParent(true);
        return;
    }
    const Ref<DisplayObject> mark = addChild(StoneAssets::getInstance()->getImage("runeEscape"));
    CellsLayer::place(*mark, posX, posY);
    mark->setRotation(CellsLayer::getFallRotation(direction));
    _items.putItem(posX, posY, mark);
}

Rectangle RuneEscapeLayer::withExits(const Rectangle& cells) const {
    constexpr float PAST_THE_CELL = 42;
    return withMarks(cells, *this, PAST_THE_CELL);
}

void RuneEscapeLayer::updateAlphaClipping(int posX, int posY, bool visible, float alpha) {
    if (DisplayObject* const mark = getView(posX, posY)) {
        fadeAtEdge(*mark, visible, alpha);
    }
}

}  // namespace game::board_view
