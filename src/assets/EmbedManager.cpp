/*
 * Reads single packaged resources through the current engine and turns them into textures and
 * fonts. Pictures go through findTexture(), which may give null; getTexture() and getFont() build
 * on it and put a substitute in place of what is missing. The last resort is getMissingTexture(),
 * which keeps one shared placeholder between calls and must not depend on getTexture(), since that
 * falls back on it.
 */
#include "assets/EmbedManager.h"

#include <fmt/format.h>

#include "assets/MissingPictures.h"
#include "display/text/SdfBitmapFont.h"
#include "display/text/TextField.h"
#include "display/textures/NativeTextureWrapper.h"
#include "display/textures/SubTexture.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Graphics.h"
#include "platform/engine/Resources.h"
#include "platform/util/Cc.h"

namespace game::assets {

namespace {

// Looked up on each call, so no reference to the resources is kept here.
engine::Resources& resources() {
    return engine::Engine::current().resources();
}

}  // namespace

std::optional<std::string> EmbedManager::getText(std::string_view resourcePath) {
    return resources().text(resourcePath);
}

std::optional<Bytes> EmbedManager::getBytes(std::string_view resourcePath) {
    return resources().bytes(resourcePath);
}

Ref<display::SceneryTexture> EmbedManager::findTexture(std::string_view resourcePath) {
    const Ref<engine::Texture> picture = resources().texture(resourcePath);
    if (!picture) {
        return nullptr;
    }
    // For "Textures/missing" this asks for "Textures/missing_a". A null result is passed on and
    // means that there is no separate alpha picture.
    const Ref<engine::Texture> alpha = resources().texture(fmt::format("{}_a", resourcePath));
    return display::SceneryTexture::fromBitmapData(display::NativeTextureWrapper::getTextureWrapper(picture, alpha));
}

Ref<display::SceneryTexture> EmbedManager::getTexture(std::string_view resourcePath) {
    // The MissingPictures object lives for this call only, so its list of reported names starts
    // empty and a name that is missed twice is logged twice.
    return MissingPictures().replaceNull(findTexture(resourcePath), resourcePath);
}

Ref<display::IBitmapFont> EmbedManager::getFont(std::string_view resourcePath) {
    try {
        // Uses findTexture() so that a missing picture reaches the constructor as null and not as
        // the placeholder, which would be taken for the glyphs. A missing description arrives as
        // empty text.
        return make<display::SdfBitmapFont>(findTexture(resourcePath), getText(resourcePath).value_or(""));
    } catch (const std::exception& error) {
        Cc::error(fmt::format("Font {} is missing or damaged: {}", resourcePath, error.what()));
        return display::TextField::getBitmapFont(display::TextField::FALLBACK_FONT);
    }
}

/// The texture is created again if the display list was destroyed since the last call, and its textures with it.
Ref<display::SceneryTexture> EmbedManager::getMissingTexture() {
    static auto& missing = *new Ref<display::SceneryTexture>;  // never freed: the graphics end before the program
    if (!missing || !engine::Graphics::current().has(*missing->texture())) {
        // getTexture() would call back into this method when the placeholder itself is missing,
        // without end.
        missing = findTexture("Textures/missing");
    }
    // Without a packaged placeholder, a wrapper around no picture stands in, so that callers still
    // get an object.
    if (!missing) {
        missing = display::SceneryTexture::fromBitmapData(display::NativeTextureWrapper::getTextureWrapper(nullptr));
    }
    return missing;
}

}  // namespace game::assets
