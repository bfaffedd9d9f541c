/*
 * Chooses a bitmap font for a text format by score, and registers the fonts of a loaded library.
 * Loading takes two steps: the library is held in _assetLib while the atlas texture loads, because
 * the callback still reads the atlas and glyph descriptions from it. Choosing needs only the
 * configs, so it works before the fonts are loaded.
 */
#include "ui/templates/BitmapFontsManager.h"

#include <algorithm>
#include <stdexcept>

#include "assets/libraries/TextureLoadHelper.h"
#include "display/text/TextField.h"
#include "display/textures/SubTexture.h"
#include "platform/util/Cc.h"
#include "services/scenery/SceneryAssetBuilder.h"

namespace game::ui {

int BitmapFontConfig::getScore(const TemplateTextFormat& format) const {
    constexpr int LARGEST_SIZE = 10'000;
    // A font that is too small loses twice as much as one too large: for a text of size 30, size
    // 40 scores 100 - 5 = 95 and size 20 scores 100 - 10 = 90. Clamping keeps the subtraction from
    // overflowing.
    const int larger = size - std::clamp(format.fontSize, 0, LARGEST_SIZE);
    return (nativeFontName == format.fontName ? 100 : 0) + (larger < 1 ? 100 + larger : 100 - larger / 2);
}

BitmapFontsManager::BitmapFontsManager(std::vector<BitmapFontConfig> fonts, Roles roles)
    : _list(std::move(fonts)), _roles(std::move(roles)) {
    // selectBestConfigFor dereferences the maximum of this list, which an empty one wouldn't have.
    if (_list.empty()) {
        throw std::invalid_argument("Add at least one font config at initFontsConfigs function");
    }
}

const BitmapFontConfig& BitmapFontsManager::selectBestConfigFor(const TemplateTextFormat& format) const {
    return *std::ranges::max_element(_list, {}, [&](const BitmapFontConfig& font) { return font.getScore(format); });
}

void BitmapFontsManager::initAllFontsFromAsset(const Ref<assets::IAssetWrapper>& asset, const std::string& /*libId*/) {
    _assetLib = asset;
    assets::TextureLoadHelper::loadTexture(asset, "fontsAtlas", {this, &BitmapFontsManager::onAtlasTextureLoaded});
}

void BitmapFontsManager::onAtlasTextureLoaded(const Ref<display::SceneryTexture>& texture) {
    const Ref<assets::IAssetWrapper> library = std::exchange(_assetLib, nullptr);
    const auto atlas = make<display::TextureAtlas>(texture, library->getText("fontsAtlas.xml"));
    for (const BitmapFontConfig& font : _list) {
        const Ref<display::SceneryTexture> glyphs = display::SceneryTexture::required(atlas->getTexture(font.fontName));
        display::TextField::registerBitmapFont(
            services::SceneryAssetBuilder::buildBitmapFont(glyphs, library->getText(font.fontName + ".fnt")),
            font.fontName);
    }
    // Set after the loop, so isReady() stays false until each font is registered.
    _atlas = atlas;
    Cc::logch("BitmapFontsManager", "Fonts loaded.");
    library->dispose();
}

}  // namespace game::ui
