#include "services/scenery/ScreenshotExtension.h"

#include "platform/engine/Engine.h"
#include "platform/engine/Material.h"
#include "platform/engine/Screen.h"
#include "platform/engine/screenCapture.h"

namespace game::services {

engine::Picture ScreenshotExtension::capture() {
    engine::Engine& game = engine::Engine::current();
    return engine::capture(game.mainCamera, game.screen().width(), game.screen().height());
}

Ref<display::NativeTextureWrapper> ScreenshotExtension::makeScreenshot() {
    return display::NativeTextureWrapper::getTextureWrapper(capture().toTexture(), nullptr);
}

void ScreenshotExtension::blurNativeTexture(const display::NativeTextureWrapper& texture) {
    constexpr int PASSES = 5;
    const auto blur = make<engine::Material>("Scenery/GausianBlur");
    blur->set("_BlurAmount", 0.02F);
    engine::blitInPlace(texture.mainTex(), blur, PASSES);
}

}  // namespace game::services
