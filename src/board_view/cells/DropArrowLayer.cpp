/*
 * Adds or removes one arrow per cell according to the cell's drop data, and lets clipping hide it
 * without removing it. The item table inherited from the base records which cells have an arrow.
 */
#include "board_view/cells/DropArrowLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/CellDropArrowType.h"
#include "match3/board/GameCell.h"

namespace game::board_view {

void DropArrowLayer::updateCellGraphics(const match3::GameCell& cell) {
    const bool isShown = !cell.isNull && match3::CellDropArrowType::isVisibleDropArrow(cell.dropData);
    if (isShown == (getView(cell.posX(), cell.posY()) != nullptr)) {
        return;
    }
    if (!isShown) {
        _items.putItem(cell.posX(), cell.posY(), nullptr)->removeFromParent(true);
        return;
    }
    const Ref<DisplayObject> arrow = addChild(StoneAssets::getInstance()->getImage("arrowCell"));
    CellsLayer::place(*arrow, cell.posX(), cell.posY());
    // The rotation is taken when the arrow is created; a later update of a cell that still shows
    // one returns early and leaves it as it was.
    arrow->setRotation(CellsLayer::getFallRotation(cell.getDirection()));
    _items.putItem(cell.posX(), cell.posY(), arrow);
}

void DropArrowLayer::updateVisibility(int posX, int posY, bool visible, float /*alpha*/) {
    if (DisplayObject* const arrow = getView(posX, posY)) {
        arrow->setVisible(visible);
    }
}

}  // namespace game::board_view
