/*
 * Puts the placeholder from EmbedManager in place of null textures and logs a missing name once
 * per instance.
 */
#include "assets/MissingPictures.h"

#include <fmt/format.h>

#include "assets/EmbedManager.h"
#include "platform/util/Cc.h"

namespace game::assets {

Ref<display::SceneryTexture> MissingPictures::replaceNull(Ref<display::SceneryTexture> texture,
                                                          std::string_view name) const {
    if (texture) {
        return texture;
    }
    // The set's emplace() reports true only for a new name, which limits the log to the first
    // miss.
    if (_reported.emplace(name).second) {
        Cc::error(fmt::format("Texture {} not found", name));
    }
    return EmbedManager::getMissingTexture();
}

}  // namespace game::assets
