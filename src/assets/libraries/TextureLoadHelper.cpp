/*
 * Finds the best file for a texture name and turns it into a SceneryTexture. An ATF file wins and
 * is handled within the call, first by the GPU and, if that gives nothing, by unpacking it on the
 * CPU. A PNG or JPEG goes through the asset's getBitmapData, so its texture may come after
 * loadTexture has returned.
 */
#include "assets/libraries/TextureLoadHelper.h"

#include <fmt/format.h>

#include "assets/EmbedManager.h"
#include "display/textures/AtfToBitmapData.h"
#include "display/tree/Scenery.h"
#include "platform/util/tryTo.h"

namespace game::assets {

namespace {

using display::SceneryTexture;

/// A texture of its own for each caller, who may dispose of it; the picture behind it is shared and stays.
Ref<SceneryTexture> missingTexture() {
    return SceneryTexture::fromTexture(EmbedManager::getMissingTexture(), {});
}

Ref<SceneryTexture> loadAtf(const IAssetWrapper& asset, const std::string& name) {
    const Bytes data = asset.getBytes(name + ".atf");
    const std::string alphaFile = name + "_a.atf";
    Ref<SceneryTexture> texture;
    if (display::Scenery::isAtfSupported()) {
        // The alpha file is optional, and empty bytes stand for its absence. For "tree" the two
        // files are "tree.atf" and "tree_a.atf".
        const Bytes alpha = asset.hasFile(alphaFile) ? asset.getBytes(alphaFile) : Bytes();
        tryTo("use the texture " + name, [&] { texture = SceneryTexture::fromAtfData(data, alpha); });
    }
    // Still null in two cases: the device doesn't support ATF, or the attempt above failed.
    if (!texture) {
        Cc::warn(fmt::format("Can't load ATF texture {}! Decode texture using CPU", name));
        tryTo("unpack the texture " + name,
              [&] { texture = SceneryTexture::fromBitmapData(display::AtfToBitmapData::convertToBitmap(data)); });
    }
    if (!texture) {
        Cc::warn("CPU decode failed ! Return missing txture");
        texture = missingTexture();
    }
    return texture;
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
    // The callback is captured by value because the picture may arrive when the caller's reference
    // is no longer valid.
    const auto taken = [callback](const Ref<display::NativeTextureWrapper>& picture) {
        callback(SceneryTexture::fromBitmapData(picture));
    };
    // PNG wins if both files exist. The choice of ".jpg" needs no check of its own, as hasTexture
    // has found one of the two.
    asset->getBitmapData(name + (asset->hasFile(name + ".png") ? ".png" : ".jpg"),
                         PictureCallback::closure(callback.owner().get(), taken));
}

bool TextureLoadHelper::hasTexture(const IAssetWrapper& asset, const std::string& name) {
    return asset.hasFile(name + ".atf") || asset.hasFile(name + ".png") || asset.hasFile(name + ".jpg");
}

}  // namespace game::assets
