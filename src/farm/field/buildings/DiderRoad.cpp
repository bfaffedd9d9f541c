#include "farm/field/buildings/DiderRoad.h"

#include "assets/libraries/AssetManager.h"

namespace game::farm {

void DiderRoad::dispose() {
    assets::AssetManager::unsubscribeLibrary("", this);
    RoadBase::dispose();
}

void DiderRoad::updateSprite(bool left, bool right, bool top, bool bottom) {
    struct Picture {
        const char* name;
        float scaleX;
    };
    // A row for each of: no road on the left or right, on the right, on the left, on both.
    // Columns: no road on the top or bottom, on the bottom, on the top, on both.
    static constexpr Picture PICTURES[4][4]{
        {{"straight", 1}, {"straight", -1}, {"straight", -1}, {"straight", -1}},
        {{"straight", 1}, {"straight", 1}, {"corner_h", -1}, {"cross_t1", -1}},
        {{"straight", 1}, {"corner_h", 1}, {"straight", 1}, {"cross_t2", 1}},
        {{"straight", 1}, {"cross_t1", 1}, {"cross_t2", -1}, {"straight", 1}},
    };
    if (info().lib.empty()) {
        return;
    }
    const Picture& picture = PICTURES[2 * left + right][2 * top + bottom];
    _roadTextureName = picture.name;
    _roadScaleX = picture.scaleX;
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName(info().lib, refTo(this));
    if (library && library->isReallyReady()) {
        onAssetLibraryReady(library);
    }
}

void DiderRoad::onAssetLibraryReady(const Ref<assets::AssetsLibrary>& library) {
    const Ref<display::SceneryTexture> texture = library->getSkeletalTexture(_roadTextureName);
    if (!texture) {
        return;
    }
    if (_image) {
        _image->removeFromParent(true);
    }
    _image = make<display::Image>(texture);
    _image->setPivotX(_image->width() / 2);
    _image->setScaleX(_roadScaleX);
    addChild(_image);
    recalculateIsoBounds();
}

}  // namespace game::farm
