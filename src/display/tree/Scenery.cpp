#include "display/tree/Scenery.h"

#include <stdexcept>

#include "display/filters/FragmentFilter.h"
#include "display/text/DynamicBitmapFont.h"
#include "display/text/StatsDisplay.h"
#include "display/textures/SceneryTexture.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Texture.h"

namespace game::display {

Scenery::Scenery(Ref<DisplayObjectContainer> root) : _root(std::move(root)) {
    if (current) {
        throw std::logic_error("Double initalization of scenery");
    }
    current = this;
    tween::Juggler::current = &juggler;
    _root->setName("Root");
}

Scenery::~Scenery() {
    Scenery::dispose();
}

void Scenery::construct() {
    _stage = make<Stage>();
    _stage->addChild(_root);
    _fallbackFont = make<DynamicBitmapFont>();
    TextField::registerBitmapFont(_fallbackFont, TextField::FALLBACK_FONT);
}

void Scenery::dispose() {
    if (current != this) {
        return;
    }
    juggler.disable();
    if (_stage) {
        _stage->dispose();
    }
    _statsDisplay = nullptr;
    SceneryTexture::destroyAllTextures();
    TextField::unregisterAllBitmapFonts();
    EventDispatcher::dispose();
    tween::Juggler::current = nullptr;
    current = nullptr;
}

void Scenery::render() {
    _stage->onLateUpdate();
}

void Scenery::resetDynamicFont() {
    _fallbackFont->reset();
}

void Scenery::setShowStats(bool show) {
    if (show) {
        showStatsAt(HAlign::LEFT, VAlign::TOP);
    } else if (const Ref<StatsDisplay> display = std::exchange(_statsDisplay, nullptr)) {
        display->removeFromParent(true);
    }
}

void Scenery::showStatsAt(std::string_view hAlign, std::string_view vAlign, float scale) {
    constexpr float SMALL_SCREEN = 220;  // dots per inch; denser screens get larger letters
    if (!_statsDisplay) {
        _statsDisplay = make<StatsDisplay>();
        _stage->addChild(_statsDisplay);
    }
    _statsDisplay->setScale(scale == -1 ? std::max(_stage->dpi() / SMALL_SCREEN, 1.0F) : scale);
    _statsDisplay->alignPosition(hAlign, vAlign);
}

engine::Camera& Scenery::getFragmentFilterCamera() {
    if (!_fragmentCamera) {
        _fragmentCamera = std::make_unique<engine::Camera>(engine::Engine::current().mainCamera);
        _fragmentCamera->clearColor = {0, 0, 0, 0};
        _fragmentCamera->cullingMask = 1U << FragmentFilter::LAYER_FRAGMENT;
    }
    return *_fragmentCamera;
}

bool Scenery::isAtfSupported() {
    using engine::Texture;
    using engine::TextureFormat;
    return Texture::isSupported(TextureFormat::Dxt5) || Texture::isSupported(TextureFormat::Etc1Rgb4) ||
           Texture::isSupported(TextureFormat::Pvrtc4Rgb);
}

bool Scenery::isATFGPUFormatSupported(int format) {
    using engine::TextureFormat;
    constexpr std::array FORMATS{TextureFormat::Dxt5, TextureFormat::Pvrtc4Rgb, TextureFormat::Etc1Rgb4,
                                 TextureFormat::Etc2Rgba8};
    const bool isKnown = format >= 0 && format < static_cast<int>(FORMATS.size());
    return engine::Texture::isSupported(isKnown ? FORMATS[static_cast<size_t>(format)] : TextureFormat::Alpha8);
}

}  // namespace game::display
