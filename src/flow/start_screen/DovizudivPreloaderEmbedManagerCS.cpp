/*
 * Fetches the loading screen's packaged pictures and replaces what can't be used, so that a bad
 * resource costs a picture and not the start. atlas() gets its picture through texture(), and so
 * shares its fallback.
 */
#include "flow/start_screen/DovizudivPreloaderEmbedManagerCS.h"

#include <fmt/format.h>

#include <array>

#include "assets/EmbedManager.h"
#include "display/textures/ConcreteTexture.h"
#include "platform/util/Cc.h"

namespace game::flow {

using display::SceneryTexture;
using display::TextureAtlas;

Ref<SceneryTexture> DovizudivPreloaderEmbedManagerCS::texture(std::string_view path) {
    if (const Ref<SceneryTexture> texture = assets::EmbedManager::findTexture(path)) {
        return texture;
    }
    Cc::errorch("App", fmt::format("the start does without {}, which is missing or damaged", path));
    constexpr int SIZE = 64;  // enough for the ends that the progress bar doesn't stretch
    // Four bytes for each pixel, 16384 in all; zero in each of them means no colour and no
    // opacity.
    constexpr std::array<std::byte, 4 * SIZE * SIZE> TRANSPARENT{};
    return SceneryTexture::fromBitmapDataBytes(TRANSPARENT, SIZE, SIZE);
}

Ref<TextureAtlas> DovizudivPreloaderEmbedManagerCS::atlas(std::string_view path) {
    const Ref<SceneryTexture> picture = texture(path);
    try {
        // Picture and description share one path. If the description is rejected, the picture is
        // kept.
        return make<TextureAtlas>(picture, assets::EmbedManager::getText(path).value_or(""));
    } catch (const std::exception& error) {
        Cc::errorch("App", fmt::format("the start does without {}: {}", path, error.what()));
        return make<TextureAtlas>(picture, "");
    }
}

}  // namespace game::flow
