#pragma once

#include <vector>

#include "assets/MissingPictures.h"
#include "display/textures/TextureAtlas.h"

namespace game::assets {

/// The atlases of one library, searched in their order.
class AtlasArray : public Object {
public:
    void addAtlas(Ref<display::TextureAtlas> atlas) { _array.push_back(std::move(atlas)); }
    /// Also disposes the atlases.
    void dispose() override;

    /// A missing texture gives null if `allowNull` is set, otherwise the placeholder picture.
    Ref<display::SceneryTexture> getTexture(std::string_view textureName, bool allowNull = false) const;
    /// The texture without its outermost pixels, which some atlases duplicate. Null if it is missing.
    Ref<display::SceneryTexture> getTextureCroped(std::string_view textureName, float cropPixel = 1) const;
    /// The alphabetically first texture of the first atlas; null if there is none.
    Ref<display::SceneryTexture> getFirstTexture() const;

private:
    std::vector<Ref<display::TextureAtlas>> _array;
    MissingPictures _missing;
};

}  // namespace game::assets
