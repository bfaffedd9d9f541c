#pragma once

#include <set>
#include <string>
#include <string_view>

#include "display/textures/SceneryTexture.h"

namespace game::assets {

/// For whatever hands out pictures by name, so that its callers never get null.
class MissingPictures {
public:
    /// The texture itself; for null the picture that stands for missing ones, with an error in the log the first time
    /// that this name is missed.
    Ref<display::SceneryTexture> replaceNull(Ref<display::SceneryTexture> texture, std::string_view name) const;

private:
    mutable std::set<std::string, std::less<>> _reported;
};

}  // namespace game::assets
