#pragma once

#include "display/text/IBitmapFont.h"
#include "display/textures/SceneryTexture.h"

namespace game::services {

struct SceneryAssetBuilder {
    SceneryAssetBuilder() = delete;

    /// A font from its letters' picture and their description; one that is drawn from distances where that says
    /// renderMode="sdf". Throws std::invalid_argument when the description can't be used.
    static Ref<display::IBitmapFont> buildBitmapFont(const Ref<display::SceneryTexture>& texture,
                                                     std::string_view rawXml);
};

}  // namespace game::services
