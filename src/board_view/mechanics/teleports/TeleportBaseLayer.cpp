/*
 * Builds one sprite of marks for each teleport cell and stores it by position, so that later
 * updates can find it to turn it with the cell's fall or to fade it at the edge.
 */
#include "board_view/mechanics/teleports/TeleportBaseLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectAnimation.h"
#include "match3/board/FieldTable.h"
#include "match3/generation/cellSelectors.h"

namespace game::board_view {

void TeleportBaseLayer::populateItems() {
    for (const match3::GameCell* cell : _table->selectCells(match3::selectors::TELEPORT_CELLS)) {
        const auto marks = make<display::Sprite>();  // a cell may be an exit and an entry at once
        if (cell->isTeleportIn()) {
            // With the part "Back" the clips are "teleportDownBack" and "teleportUpBack".
            marks->addChild(make<EffectAnimation>("teleportDown" + _part, true));
        }
        if (cell->isTeleportOut()) {
            marks->addChild(make<EffectAnimation>("teleportUp" + _part, true));
        }
        // Entry and exit marks share this sprite, so one placement, one rotation and one fade
        // serve both.
        CellsLayer::place(*marks, cell->posX(), cell->posY());
        _items.putItem(cell->posX(), cell->posY(), addChild(marks));
    }
}

void TeleportBaseLayer::updateCellGraphics(const match3::GameCell& cell) {
    // A cell without marks is skipped.
    if (DisplayObject* const marks = getView(cell.posX(), cell.posY())) {
        marks->setRotation(CellsLayer::getFallRotation(cell.getDirection()));
    }
}

void TeleportBaseLayer::updateAlphaClipping(int posX, int posY, bool visible, float alpha) {
    if (DisplayObject* const marks = getView(posX, posY)) {
        fadeAtEdge(*marks, visible, alpha);
    }
}

}  // namespace game::board_view
