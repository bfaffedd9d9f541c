#pragma once

#include <string_view>

#include "assets/libraries/AtlasArray.h"

namespace game::ui {

/// The atlases of loaded libraries, by the libraries' aliases such as "DIALOG_ATLAS".
struct AtlasManager {
    AtlasManager() = delete;

    /// Null for a library that has no atlas yet. Throws std::runtime_error when no library has the alias.
    static Ref<assets::AtlasArray> getAtlases(std::string_view alias);

    /// The picture that stands for missing ones where the library has none of this name.
    static Ref<display::SceneryTexture> getTexture(std::string_view alias, std::string_view textureName);
};

}  // namespace game::ui
