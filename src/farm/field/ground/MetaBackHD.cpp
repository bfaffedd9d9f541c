/*
 * Cuts the low-resolution ground into square tiles and keeps only those within the camera's view
 * on the display list. After setScroll(), the view is compared with the last one in every frame
 * and at the end of a scroll or zoom; only a changed view leads to a pass over the tiles. A tile
 * that is shown for the first time starts loading its sharp picture.
 */
#include "farm/field/ground/MetaBackHD.h"

#include <algorithm>

#include "assets/libraries/AssetManager.h"
#include "display/textures/SubTexture.h"
#include "display/tree/Scenery.h"
#include "ui/scroll/UIScrollZoomController.h"

namespace game::farm {

MetaBackHD::MetaBackHD(int columns, int rows, std::string_view lowLibName) {
    const Ref<display::SceneryTexture> low =
        assets::AssetManager::getByName(lowLibName)->getTexture(std::string(MetaBackTile::TEXTURE_NAME) + "Low");
    // The smaller quotient keeps the pieces square and within the picture: 100 by 80 pixels in 4
    // columns and 4 rows give pieces of 20.
    const float piece = std::min(low->width() / static_cast<float>(columns), low->height() / static_cast<float>(rows));
    for (int column = 0; column < columns; ++column) {
        for (int row = 0; row < rows; ++row) {
            const Rectangle cut(piece * static_cast<float>(column), piece * static_cast<float>(row), piece, piece);
            _tiles.push_back(
                make<MetaBackTile>(column, row, BACK_TILE_SIZE, display::SceneryTexture::fromTexture(low, cut)));
        }
    }
}

void MetaBackHD::dispose() {
    _hearingScroll.clear();
    leaveJuggler();
    Sprite::dispose();
    // The tiles are not display objects themselves, only their images are, so they need a disposal
    // of their own, which also removes their libraries.
    for (const Ref<MetaBackTile>& tile : std::exchange(_tiles, {})) {
        tile->dispose();
    }
}

void MetaBackHD::setScroll(const Ref<ui::UIScrollController>& scroll) {
    _scroll = scroll;
    for (const display::EventType& type : {display::Event::COMPLETE, ui::UIScrollZoomController::ZOOM_COMPLETE}) {
        _hearingScroll.push_back(scroll->listen(type, {this, &MetaBackHD::scrollCompleteHandler}));
    }
    display::Scenery::current->juggler.add(this);
}

void MetaBackHD::update() {
    constexpr float LEAST_OVERLAP = 0.01F;
    const Ref<ui::UIScrollController> scroll = _scroll.lock();
    // Once the scroll controller is gone, the last view stands in for it, and the tiles stay as
    // they are.
    const Rectangle view = scroll ? scroll->getViewRegion() : _lastRegion;
    if (view == _lastRegion) {
        return;
    }
    for (const Ref<MetaBackTile>& tile : _tiles) {
        const Rectangle overlap = view.intersection(tile->region());
        // The test is on the shared area, so a tile that only touches the edge of the view is not
        // shown, and its library is not loaded for nothing.
        if (overlap.width * overlap.height >= LEAST_OVERLAP) {
            tile->show(*this);
        } else {
            tile->hide();
        }
    }
    _lastRegion = view;
}

}  // namespace game::farm
