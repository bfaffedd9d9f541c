#pragma once

#include "display/textures/TextureAtlas.h"

namespace game::flow {

/// The loading screen's resources, which are packaged with the game outside all libraries.
struct DovizudivPreloaderEmbedManagerCS {
    DovizudivPreloaderEmbedManagerCS() = delete;

    /// The scale at which the pictures are shown: they are drawn in twice the size.
    static constexpr float DETAIL = 0.5F;

    static constexpr const char* SPLASH_LOGO = "preloader/splash";
    static constexpr const char* PRELOADER_BACK = "Embed/preloader/preloaderBackground";
    static constexpr const char* PRELOADER_ANIMATION_LIB = "preloader/animation";
    static constexpr const char* PROGRESS_BAR_BACK = "preloader/progressBack";
    static constexpr const char* PROGRESS_BAR_BAR = "preloader/progressBar";
    static constexpr const char* PROGRESS_BAR_FONT = "preloader/preloaderFont";
    static constexpr const char* PRELOADER_LOGO_RU = "preloader/logos/ru";
    static constexpr const char* PRELOADER_LOGO_EN = "preloader/logos/en";

    /// For a picture that is missing or damaged, an error is logged and the result is transparent.
    static Ref<display::SceneryTexture> texture(std::string_view path);
    /// Without its description, the atlas is empty.
    static Ref<display::TextureAtlas> atlas(std::string_view path);
};

}  // namespace game::flow
