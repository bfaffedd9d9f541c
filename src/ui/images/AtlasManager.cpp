/*
 * Finds a library by its alias and hands out its atlases or one texture of them. An unknown alias
 * logs the asset manager's status and throws.
 */
#include "ui/images/AtlasManager.h"

#include <stdexcept>

#include "assets/libraries/AssetManager.h"

namespace game::ui {

Ref<assets::AtlasArray> AtlasManager::getAtlases(std::string_view alias) {
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName(alias);
    if (!library) {
        assets::AssetManager::debugTraceStatus();
        throw std::runtime_error("AtlasManager :: getAtlases ERROR! - cant find atlas " + std::string(alias));
    }
    return library->getAtlas();
}

Ref<display::SceneryTexture> AtlasManager::getTexture(std::string_view alias, std::string_view textureName) {
    const Ref<assets::AtlasArray> atlases = getAtlases(alias);
    // An empty array replaces a null one, so the lookup still gives its usual answer for a missing
    // name.
    return (atlases ? atlases : make<assets::AtlasArray>())->getTexture(textureName);
}

}  // namespace game::ui
