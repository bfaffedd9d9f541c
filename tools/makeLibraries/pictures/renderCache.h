// Rendered drawings, kept by the hash of their text. All builds of a user share one folder, which can be deleted at any
// time: $GAME_ART_CACHE, or farm-match3/art in the user's cache folder.
#pragma once

#include <functional>
#include <string_view>

#include "tools/makeLibraries/pictures/Cutout.h"

namespace game::tools {

/// What was rendered for this key before; otherwise calls `render` and stores its result. The key must hold all that
/// the result depends on. A cache that is damaged or can't be written only costs time.
Cutout renderCached(std::string_view key, const std::function<Cutout()>& render);

}  // namespace game::tools
