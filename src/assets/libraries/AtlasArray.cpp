/*
 * Looks a texture up in one atlas after another, and can cut a border off the result.
 */
#include "assets/libraries/AtlasArray.h"

namespace game::assets {

void AtlasArray::dispose() {
    for (const Ref<display::TextureAtlas>& atlas : std::exchange(_array, {})) {
        atlas->dispose();
    }
}

Ref<display::SceneryTexture> AtlasArray::getTexture(std::string_view textureName, bool allowNull) const {
    for (const Ref<display::TextureAtlas>& atlas : _array) {
        // The first match wins, so a name found in several atlases gives the texture of the atlas
        // added first.
        if (const Ref<display::SubTexture> texture = atlas->getTexture(textureName)) {
            return texture;
        }
    }
    return allowNull ? nullptr : _missing.replaceNull(nullptr, textureName);
}

Ref<display::SceneryTexture> AtlasArray::getTextureCroped(std::string_view textureName, float cropPixel) const {
    const Ref<display::SceneryTexture> texture = getTexture(textureName, true);
    if (!texture) {
        return nullptr;
    }
    // The border goes on both sides, hence twice: a 64 by 32 texture with cropPixel 1 gives a
    // region at 1, 1 of 62 by 30.
    const Rectangle inside{cropPixel, cropPixel, texture->width() - 2 * cropPixel, texture->height() - 2 * cropPixel};
    return display::SceneryTexture::fromTexture(texture, inside);
}

Ref<display::SceneryTexture> AtlasArray::getFirstTexture() const {
    const auto textures = _array.empty() ? std::vector<Ref<display::SubTexture>>() : _array.front()->getTextures();
    return textures.empty() ? nullptr : textures.front();
}

}  // namespace game::assets
