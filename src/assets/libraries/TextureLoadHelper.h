#pragma once

#include <string>

#include "assets/libraries/IAssetWrapper.h"
#include "display/textures/SubTexture.h"

namespace game::assets {

using TextureCallback = Delegate<void(const Ref<display::SceneryTexture>&)>;

/// Textures of libraries, by their files' names without extension: packed for the graphics (ATF) if there is such a
/// file, or else a PNG or a JPEG.
class TextureLoadHelper {
public:
    TextureLoadHelper() = delete;

    /// The callback hears once, now or in a later frame. A picture stands for one that is missing or of no use.
    static void loadTexture(const Ref<IAssetWrapper>& asset, const std::string& name, const TextureCallback& callback);
    static bool hasTexture(const IAssetWrapper& asset, const std::string& name);
};

}  // namespace game::assets
