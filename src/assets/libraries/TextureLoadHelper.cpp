#include "assets/libraries/TextureLoadHelper.h"

#include <fmt/format.h>

#include "assets/EmbedManager.h"
#include "display/textures/AtfToBitmapData.h"
#include "display/tree/Scenery.h"
#include "services/Cc.h"

namespace game::assets {

namespace {

using display::SceneryTexture;
using services::Cc;

/// Whoever gets it may dispose it: the picture that all share stays.
Ref<SceneryTexture> missingTexture() {
    return SceneryTexture::fromTexture(EmbedManager::getMissingTexture(), {});
}

/// Null when the step finds nothing, and when it fails.
template <class Step>
Ref<SceneryTexture> attempt(Step step) {
    try {
        return step();
    } catch (const std::exception& error) {
        Cc::error(error.what());
        return nullptr;
    }
}

Ref<SceneryTexture> loadAtf(const IAssetWrapper& asset, const std::string& name) {
    const Bytes data = asset.getBytes(name + ".atf");
    if (display::Scenery::isAtfSupported()) {
        const std::string alphaFile = name + "_a.atf";
        const Bytes alpha = asset.hasFile(alphaFile) ? asset.getBytes(alphaFile) : Bytes();
        if (const auto texture = attempt([&] { return SceneryTexture::fromAtfData(data, alpha); })) {
            return texture;
        }
    }
    Cc::warn(fmt::format("Can't load ATF texture {}! Decode texture using CPU", name));
    if (const auto texture =
            attempt([&] { return SceneryTexture::fromBitmapData(display::AtfToBitmapData::convertToBitmap(data)); })) {
        return texture;
    }
    Cc::warn("CPU decode failed ! Return missing txture");
    return missingTexture();
}

}  // namespace

void TextureLoadHelper::loadTexture(const Ref<IAssetWrapper>& asset, const std::string& name,
                                    const TextureCallback& callback) {
    if (asset->hasFile(name + ".atf")) {
        callback(loadAtf(*asset, name));
        return;
    }
    if (!hasTexture(*asset, name)) {
        Cc::error(fmt::format("Texture {} not found!", name));
        callback(missingTexture());
        return;
    }
    const auto taken = [callback](const Ref<display::NativeTextureWrapper>& picture) {
        callback(SceneryTexture::fromBitmapData(picture));
    };
    asset->getBitmapData(name + (asset->hasFile(name + ".png") ? ".png" : ".jpg"),
                         PictureCallback::closure(callback.owner().get(), taken));
}

bool TextureLoadHelper::hasTexture(const IAssetWrapper& asset, const std::string& name) {
    return asset.hasFile(name + ".atf") || asset.hasFile(name + ".png") || asset.hasFile(name + ".jpg");
}

}  // namespace game::assets
