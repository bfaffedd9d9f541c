#pragma once

#include <vector>

#include "assets/MissingPictures.h"
#include "display/textures/TextureAtlas.h"

namespace game::assets {

/// The atlases of one library, searched in their order.
class AtlasArray : public Object {
public:
    void addAtlas(Ref<display::TextureAtlas> atlas) { _array.push_back(std::move(atlas)); }
    /// With the atlases.
    void dispose() override;

    /// Where there is none of this name, null when that is allowed, else the picture that stands for missing ones.
    Ref<display::SceneryTexture> getTexture(std::string_view textureName, bool allowNull = false) const;
    /// Without the outermost pixels, which some atlases have twice. Null where there is none.
    Ref<display::SceneryTexture> getTextureCroped(std::string_view textureName, float cropPixel = 1) const;
    /// The first by name of the first atlas; null where there are none.
    Ref<display::SceneryTexture> getFirstTexture() const;

private:
    std::vector<Ref<display::TextureAtlas>> _array;
    MissingPictures _missing;
};

}  // namespace game::assets
