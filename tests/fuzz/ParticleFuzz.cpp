/*
 * Builds a particle system from arbitrary bytes, plays it in a scenery for three steps of 0.02
 * seconds and removes it again, because the next input uses the same scenery.
 */
#include <stdexcept>

#include "display/textures/NativeTextureWrapper.h"
#include "display/textures/PDParticleSystem.h"
#include "display/textures/SubTexture.h"
#include "display/tree/Scenery.h"
#include "platform/engine/Drawn.h"
#include "platform/engine/Engine.h"

using namespace game;
using namespace game::display;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    // Must come first: the statics below are made after it and, in reverse order, destroyed before
    // it.
    static engine::Engine engine{{.recording = true}};
    static const Ref<Scenery> scenery = make<Scenery>(make<Sprite>());
    static const Ref<SceneryTexture> texture = SceneryTexture::fromBitmapData(
        NativeTextureWrapper::getTextureWrapper(engine::Texture::create(8, 8, engine::TextureFormat::Rgba32)));
    try {
        const auto system =
            make<PDParticleSystem>(std::string_view(reinterpret_cast<const char*>(data), size), texture);
        scenery->root()->addChild(system);
        system->start();
        for (int step = 0; step < 3; ++step) {
            system->advanceTime(0.02F);
            engine::drawn();
        }
        system->removeFromParent(true);
    } catch (const std::invalid_argument&) {
    }
    return 0;
}
