/*
 * Shows a tile with its piece of the low-resolution picture and swaps in the texture of its own
 * library once that is ready. The first show() starts the load; each "complete" of the shared
 * loader then leads to updateTexture(), which does nothing until this tile's library is there, and
 * stops listening after the swap.
 */
#include "farm/field/ground/MetaBackTile.h"

#include <fmt/format.h>

#include "assets/DovizudivCoreLoader.h"
#include "assets/libraries/AssetManager.h"
#include "display/tree/DisplayObjectContainer.h"

namespace game::farm {

MetaBackTile::MetaBackTile(int column, int row, float size, const Ref<display::SceneryTexture>& low)
    : _region(static_cast<float>(column) * size, static_cast<float>(row) * size, size, size),
      _name(fmt::format("{}_{}", column, row)),
      _image(make<display::Image>(low)) {}

void MetaBackTile::construct() {
    _image->setName(libraryName());
    placeImage();
    // If the library is loaded already, the tile starts with the sharp texture.
    updateTexture();
}

void MetaBackTile::dispose() {
    // Listening ends first, so that a load which completes later does not reach the disposed tile.
    _hearingLoader.release();
    _image->removeFromParent(true);
    assets::AssetManager::removeAssetLibrary(libraryName());
}

void MetaBackTile::show(display::DisplayObjectContainer& parent) {
    if (!_image->parent()) {
        parent.addChild(_image);
    }
    // The flag stays set, so hiding the tile and showing it again starts no second load.
    if (!std::exchange(_loadStart, true)) {
        loadHD();
    }
}

void MetaBackTile::loadHD() {
    // The library may have arrived since construct(), and then no request is needed.
    updateTexture();
    if (_hasHD) {
        return;
    }
    assets::DovizudivCoreLoader& loader = assets::DovizudivCoreLoader::instance();
    // The loader is shared, so its "complete" may be about other libraries.
    _hearingLoader = loader.loader()->listen(events::Event::COMPLETE, {this, &MetaBackTile::loadHandler});
    loader.loadMetaBackHD(_name);
    // The listener is in place before the start, so even a load that completes at once is heard.
    loader.loader()->start();
}

void MetaBackTile::updateTexture() {
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName(libraryName());
    if (_hasHD || !library || !library->isReallyReady()) {
        return;
    }
    _hasHD = true;
    _hearingLoader.release();
    _image->setTexture(library->getTexture(TEXTURE_NAME));
    // Sets the size again, so that the tile fills the same square whatever the size of the new
    // texture.
    placeImage();
}

void MetaBackTile::placeImage() const {
    _image->setX(_region.x);
    _image->setY(_region.y);
    _image->setWidth(_region.width);
    _image->setHeight(_region.height);
}

}  // namespace game::farm
