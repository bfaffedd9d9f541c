/*
 * Builds the built-in font from a picture and a description that share one resource path;
 * TextField registers the result when a field asks for "mini" and it isn't registered yet.
 */
#include "display/text/MiniBitmapFont.h"

#include "display/textures/NativeTextureWrapper.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Resources.h"

namespace game::display {

Ref<BitmapFont> MiniBitmapFont::create() {
    constexpr std::string_view PATH = "Embed/sceneryLibs/fonts/mini";
    engine::Resources& resources = engine::Engine::current().resources();
    const auto picture = NativeTextureWrapper::getTextureWrapper(resources.texture(PATH));
    return make<BitmapFont>(SceneryTexture::fromBitmapData(picture), resources.text(PATH).value_or(""));
}

}  // namespace game::display
