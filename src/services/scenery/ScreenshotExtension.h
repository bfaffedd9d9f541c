#pragma once

#include "display/textures/NativeTextureWrapper.h"
#include "platform/engine/Picture.h"

namespace game::services {

/// Pictures of the screen: for log bundles, and out of focus behind dialogs.
struct ScreenshotExtension {
    ScreenshotExtension() = delete;

    /// What the main camera sees now, in the size of the screen.
    static engine::Picture capture();
    /// The same as a texture for display objects.
    static Ref<display::NativeTextureWrapper> makeScreenshot();
    /// Blurs a screenshot in place.
    static void blurNativeTexture(const display::NativeTextureWrapper& texture);
};

}  // namespace game::services
