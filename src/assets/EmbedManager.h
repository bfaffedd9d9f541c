#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "display/text/IBitmapFont.h"
#include "display/textures/SceneryTexture.h"
#include "platform/base/Bytes.h"

namespace game::assets {

/// The few resources that are used one by one as they come with the game, without any library.
class EmbedManager {
public:
    EmbedManager() = delete;

    /// Nothing where there is none.
    static std::optional<std::string> getText(std::string_view resourcePath);
    static std::optional<Bytes> getBytes(std::string_view resourcePath);
    /// With its alpha where that is a picture of its own, called like it and "_a". Null where there is none.
    static Ref<display::SceneryTexture> findTexture(std::string_view resourcePath);
    /// Never null: a missing picture is logged, and getMissingTexture() stands for it.
    static Ref<display::SceneryTexture> getTexture(std::string_view resourcePath);
    /// A distance-field font, from the picture and the description at this path. When either is missing or damaged,
    /// that is logged and the fallback font stands for it.
    static Ref<display::IBitmapFont> getFont(std::string_view resourcePath);

    /// Stands for all pictures that are missing.
    static Ref<display::SceneryTexture> getMissingTexture();
};

}  // namespace game::assets
