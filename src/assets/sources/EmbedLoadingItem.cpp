/*
 * Loads what is packaged with the game, which is either a library of several resources or a single
 * file. A library only gets a wrapper around its list entry, and its files are read when someone
 * asks for them. A single file is requested from the engine and awaited. Exceptions thrown here
 * reach ILoadingItem::run, which reports them as the item's error.
 */
#include "assets/sources/EmbedLoadingItem.h"

#include <fmt/format.h>

#include <stdexcept>

#include "assets/LoadedBytes.h"
#include "assets/ResourcesConfig.h"
#include "assets/libraries/EmbedAssetWrapper.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Resources.h"
#include "services/sound/SoundExt.h"

namespace game::assets {

engine::Task EmbedLoadingItem::fetch() {
    const EmbedResourceManager& packed = ResourcesConfig::getInstance().embedResources;
    if (packed.isFile(requestData().localUrl)) {
        co_await fetchFile();
    } else {
        setContent(make<EmbedAssetWrapper>(packed.getLibData(requestData().localUrl)));
    }
}

engine::Task EmbedLoadingItem::fetchFile() {
    engine::Resources& resources = engine::Engine::current().resources();
    const std::string path = ResourcesConfig::getInstance().embedResources.getResourcePath(requestData().localUrl);
    const std::runtime_error missing(
        fmt::format("Cant load {}. Game resources are damaged or missed", requestData().localUrl));
    // The engine delivers packed pictures and sounds ready for use, so only texts and binary files
    // pass through decode().
    switch (guessType()) {
        case NetworkLoadingType::Image: {
            auto main = resources.textureLater(path);
            // Both textures are requested before the first wait, so the second needn't wait for
            // the first to finish.
            auto alpha = resources.textureLater(path + "_a");
            co_await engine::ready(main);
            co_await engine::ready(alpha);
            const Ref<engine::Texture> picture = main.take();
            if (!picture) {
                throw missing;
            }
            // Only the main picture is required. The alpha is passed on unchecked and may be null.
            setPicture(picture, alpha.take());
            break;
        }
        case NetworkLoadingType::Sound: {
            auto sound = resources.soundLater(path);
            co_await engine::ready(sound);
            const Ref<engine::AudioClip> clip = sound.take();
            if (!clip) {
                throw missing;
            }
            setContent(make<services::SoundExt>(clip));
            break;
        }
        case NetworkLoadingType::Text:
        case NetworkLoadingType::Binary: {
            auto file = resources.bytesLater(path);
            co_await engine::ready(file);
            std::optional<Bytes> bytes = file.take();
            // An empty file counts as missing, too.
            if (!bytes || bytes->empty()) {
                throw missing;
            }
            co_await decode(make<LoadedBytes>(std::move(*bytes)));
            break;
        }
    }
}

}  // namespace game::assets
