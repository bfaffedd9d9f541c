#pragma once

#include "display/text/IBitmapFont.h"
#include "display/textures/SceneryTexture.h"

namespace game::services {

struct SceneryAssetBuilder {
    SceneryAssetBuilder() = delete;

    /// Builds a font from its texture and XML description; a distance-field font if the description has
    /// renderMode="sdf". Throws std::invalid_argument when the description can't be used.
    static Ref<display::IBitmapFont> buildBitmapFont(const Ref<display::SceneryTexture>& texture,
                                                     std::string_view rawXml);
};

}  // namespace game::services
