/*
 * Builds the tiles of long lists on demand: a row makes its tile when first needed and swaps it
 * whole when the tile sends UPDATE_TILE.
 */
#include "dialogs/farm/main/MetagameMainBaseTile.h"

#include <utility>

namespace game::dialogs {

void MetagameMainBaseTile::construct() {
    UIOrientation::construct();
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    setTemplates({.socialLandscape = _templateName, .socialPortrait = _hasPortrait ? _templateName + "Port" : ""});
}

void TileRow::show() {
    setVisible(true);
    getOrCreateTile();
}

void TileRow::hide() {
    setVisible(false);
    if (_outOfView == OutOfView::DropTile) {
        dropTile();
    }
}

MetagameMainBaseTile& TileRow::getOrCreateTile() {
    if (!_tile) {
        setTile(_createTile());
    }
    return *_tile;
}

void TileRow::reinitView() {
    // A row without a tile gets none here; its next show makes one from the current state.
    if (_tile) {
        setTile(_createTile());
    }
}

void TileRow::setTile(const Ref<MetagameMainBaseTile>& tile) {
    dropTile();
    _tile = tile;
    addChild(tile);
    tile->updateView();
    tile->addEventListener(MetagameMainBaseTile::UPDATE_TILE, {this, &TileRow::updateTileHandler});
}

void TileRow::dropTile() {
    // The field is emptied first, so nothing that runs during the removal finds the old tile
    // through the row.
    if (const Ref<MetagameMainBaseTile> tile = std::exchange(_tile, nullptr)) {
        tile->removeFromParent(true);
    }
}

}  // namespace game::dialogs
