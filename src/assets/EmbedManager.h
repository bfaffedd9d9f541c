#pragma once

#include <optional>
#include <string>
#include <string_view>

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
    static Ref<display::SceneryTexture> getTexture(std::string_view resourcePath);

    /// Stands for all pictures that are missing.
    static Ref<display::SceneryTexture> getMissingTexture();
};

}  // namespace game::assets
