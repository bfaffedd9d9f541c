#pragma once

#include <string>

#include "assets/libraries/IAssetWrapper.h"
#include "display/textures/SubTexture.h"

namespace game::assets {

using TextureCallback = Delegate<void(const Ref<display::SceneryTexture>&)>;

/// Textures of libraries, by their files' names without extension: GPU-compressed (ATF) if there is such a file, or
/// else a PNG or a JPEG.
class TextureLoadHelper {
public:
    TextureLoadHelper() = delete;

    /// The callback is called once, now or in a later frame. A missing or unusable texture is replaced by a
    /// placeholder.
    static void loadTexture(const Ref<IAssetWrapper>& asset, const std::string& name, const TextureCallback& callback);
    static bool hasTexture(const IAssetWrapper& asset, const std::string& name);
};

}  // namespace game::assets
