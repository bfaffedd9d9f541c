#pragma once

#include "assets/ExtSceneryFactory.h"
#include "display/textures/ConcreteTexture.h"
#include "display/textures/NativeTextureWrapper.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Resources.h"
#include "platform/engine/ZipReader.h"

namespace game::test {

/// The board's armatures from the library that the build has made, without the loader. Decoding the pages takes longer
/// than most tests, so without `withPictures` each page is one transparent pixel.
inline Ref<assets::ExtSceneryFactory> readBoardSkeleton(bool withPictures = false) {
    using assets::ExtSceneryFactory;
    using display::SceneryTexture;
    const engine::ZipReader archive(
        std::make_shared<const Bytes>(engine::Engine::current().resources().bytes("libs/Gfx").value()));
    const auto readPicture = [&](const std::string& file) -> Ref<SceneryTexture> {
        if (!withPictures) {
            return SceneryTexture::fromBitmapDataBytes(Bytes(4), 1, 1);
        }
        const Ref<engine::Texture> texture = engine::Picture::decode(archive.read(file)).toTexture();
        return SceneryTexture::fromBitmapData(display::NativeTextureWrapper::getTextureWrapper(texture));
    };
    std::vector<ExtSceneryFactory::Page> pages;
    while (archive.has(ExtSceneryFactory::pageName(pages.size()) + ".png")) {
        const std::string name = ExtSceneryFactory::pageName(pages.size());
        pages.push_back({make<assets::LoadedBytes>(archive.read(name + ".amf3")), readPicture(name + ".png")});
    }
    const auto factory = make<ExtSceneryFactory>();
    factory->gfxParseFiles(make<assets::LoadedBytes>(archive.read("skeleton.amf3")), pages);
    return factory;
}

}  // namespace game::test
