/*
 * Holds the layout that shop tiles share: a pair of templates, a size taken from the current one,
 * and a gap on the axis along which the tiles are laid.
 */
#include "widgets/shop/IShopItem.h"

namespace game::widgets {

void IShopItem::buildBoth(const std::string& templateName) {
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    setTemplates({.socialLandscape = templateName, .mobilePortrait = templateName + "Port"});
}

void IShopItem::onPostResize(int /*width*/, int /*height*/) {
    // The size passed in is ignored, so the tile's bounds follow its template's canvas and change
    // only with it.
    tileBounds.width = currentTemplate()->canvasWidth;
    tileBounds.height = currentTemplate()->canvasHeight;
}

Point IShopItem::getGridPadding() const {
    constexpr float GAP = 12;
    return isPortraitTemplate() ? Point{0, GAP} : Point{GAP, 0};
}

double IShopItem::tweenItem(std::string_view animation, tween::Timeline& timeline, double delay) {
    return tweenLayers(currentTemplate()->layers, animation, timeline, delay);
}

}  // namespace game::widgets
