#include <stdexcept>

#include "display/textures/NativeTextureWrapper.h"
#include "display/textures/TextureAtlas.h"

using namespace game;
using namespace game::display;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static const Ref<SceneryTexture> page = SceneryTexture::fromBitmapData(
        NativeTextureWrapper::getTextureWrapper(engine::Texture::create(64, 64, engine::TextureFormat::Rgba32)));
    TextureAtlas atlas(page);
    try {
        atlas.parseAtlasXmlString({reinterpret_cast<const char*>(data), size});
    } catch (const std::invalid_argument&) {
    }
    for (const Ref<SubTexture>& texture : atlas.getTextures()) {
        SceneryTexture::fromTexture(texture, Rectangle{1, 2, 3, 4});
    }
    return 0;
}
