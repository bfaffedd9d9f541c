/*
 * Builds both kinds of font from arbitrary XML, then lays out and styles text with each, in a
 * field and as a sprite. The engine and the scenery are made once and shared by all inputs, and
 * std::invalid_argument is the one accepted refusal.
 */
#include <stdexcept>

#include "display/text/SdfBitmapFont.h"
#include "display/text/TextField.h"
#include "display/textures/NativeTextureWrapper.h"
#include "display/tree/Scenery.h"
#include "platform/base/Log.h"
#include "platform/engine/Engine.h"

using namespace game;
using namespace game::display;

namespace {

Ref<SceneryTexture> page() {
    return SceneryTexture::fromBitmapData(
        NativeTextureWrapper::getTextureWrapper(engine::Texture::create(64, 64, engine::TextureFormat::Rgba32)));
}

template <class Font>
void write(std::string_view text, std::string_view fontXml) {
    const auto font = make<Font>(page(), fontXml);
    TextField::registerBitmapFont(font, "made up");
    // The font must be registered by now, because the field finds it by name.
    const auto field = make<TextField>(100.0F, 50.0F, text, "made up", IBitmapFont::NATIVE_SIZE);
    field->setAutoScale(true);
    font->fillTextField(*field, {.width = 100, .height = 50, .fontSize = -1, .autoScale = true});
    field->setStyle(TextStyle{.x = 1, .strength = 5, .blur = 3, .type = "dropShadow"});
    font->applyStyle(*field);
    // Unlike the field's box, this one is far taller than wide and aligned to the right and
    // bottom.
    font->createSprite(text, {.width = 30, .height = 1000, .hAlign = "right", .vAlign = "bottom"});
}

}  // namespace

/// The description of a font, which is then used to write its own first letters.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    // Never ended, because they need what the program ends first.
    [[maybe_unused]] static auto& engine = *new engine::Engine({.recording = true});
    [[maybe_unused]] static auto& scenery = *new Ref<Scenery>(make<Scenery>(make<Sprite>()));
    log::setEchoed(false);
    const std::string_view xml(reinterpret_cast<const char*>(data), size);
    try {
        // An input shorter than 64 bytes is taken whole, even an empty one.
        write<BitmapFont>(xml.substr(0, 64), xml);
        write<SdfBitmapFont>(xml.substr(0, 64), xml);
    } catch (const std::invalid_argument&) {
    }
    return 0;
}
