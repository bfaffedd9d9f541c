#include "assets/decoders/NativeTextureDecoder.h"

#include <stdexcept>

#include "assets/libraries/AssetManager.h"
#include "display/textures/SubTexture.h"

namespace game::assets {

/// A texture that is already registered under this name is kept, because somebody may be showing it.
void NativeTextureDecoder::decode(const Value& item, const std::string& libId) {
    const auto picture = item.asObject<display::NativeTextureWrapper>();
    if (!picture) {
        throw std::runtime_error("this is no picture");
    }
    if (AssetManager::getTexture(libId)) {
        picture->dispose();
    } else {
        AssetManager::addTexture(libId, display::SceneryTexture::fromBitmapData(picture));
    }
}

}  // namespace game::assets
