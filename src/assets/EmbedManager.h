#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "display/text/IBitmapFont.h"
#include "display/textures/SceneryTexture.h"
#include "platform/base/Bytes.h"

namespace game::assets {

/// The few packaged resources that are used individually, outside any library.
class EmbedManager {
public:
    EmbedManager() = delete;

    /// Nullopt if there is no such resource.
    static std::optional<std::string> getText(std::string_view resourcePath);
    static std::optional<Bytes> getBytes(std::string_view resourcePath);
    /// Includes a separate alpha picture, named with the suffix "_a", if there is one. Null if there is no such
    /// texture.
    static Ref<display::SceneryTexture> findTexture(std::string_view resourcePath);
    /// Never null: a missing picture is logged, and getMissingTexture() stands for it.
    static Ref<display::SceneryTexture> getTexture(std::string_view resourcePath);
    /// A distance-field font, from the picture and the description at this path. When either is missing or damaged,
    /// that is logged and the fallback font stands for it.
    static Ref<display::IBitmapFont> getFont(std::string_view resourcePath);

    /// The placeholder for missing pictures.
    static Ref<display::SceneryTexture> getMissingTexture();
};

}  // namespace game::assets
