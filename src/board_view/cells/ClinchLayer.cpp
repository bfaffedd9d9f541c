/*
 * Keeps at most one wall picture per cell in step with the cell's clinch. The picture's name,
 * derived from the clinch id, is stored on the view itself and serves as the record of what is
 * shown.
 */
#include "board_view/cells/ClinchLayer.h"

#include <fmt/format.h>

#include "board_view/cells/CellsLayer.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/ClinchData.h"
#include "match3/board/GameCell.h"

namespace game::board_view {

namespace {

/// The picture of the cell's walls; empty for none.
std::string wallsOf(const match3::GameCell& cell) {
    const bool hasWalls = !cell.isNull && match3::ClinchData::isKnown(cell.clinchId);
    return hasWalls ? fmt::format("clinch_{}", cell.clinchId) : "";
}

}  // namespace

void ClinchLayer::updateCellGraphics(const match3::GameCell& cell) {
    DisplayObject* const shown = getView(cell.posX(), cell.posY());
    const std::string walls = wallsOf(cell);
    // An unchanged name means nothing to redraw, so repeated updates of a cell cost no new
    // picture. No view counts as an empty name.
    if (walls == (shown ? shown->name() : "")) {
        return;
    }
    if (shown) {
        // The slot is emptied first; putItem() hands back the old view, which then leaves the
        // tree.
        _items.putItem(cell.posX(), cell.posY(), nullptr)->removeFromParent(true);
    }
    if (walls.empty()) {
        return;
    }
    const Ref<DisplayObject> view = addChild(StoneAssets::getInstance()->getImage(walls));
    view->setName(walls);
    CellsLayer::place(*view, cell.posX(), cell.posY());
    _items.putItem(cell.posX(), cell.posY(), view);
}

void ClinchLayer::updateAlphaClipping(int posX, int posY, bool visible, float alpha) {
    if (DisplayObject* const view = getView(posX, posY)) {
        fadeAtEdge(*view, visible, alpha);
    }
}

}  // namespace game::board_view
