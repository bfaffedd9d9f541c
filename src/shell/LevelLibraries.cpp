#include "shell/LevelLibraries.h"

#include <fmt/format.h>

#include <stdexcept>

#include "assets/libraries/AssetManager.h"

namespace game::shell {

bool LevelLibraries::hasArchive(std::string_view archive) const {
    return assets::AssetManager::getAssetByName(archive) != nullptr;
}

bool LevelLibraries::hasFile(std::string_view archive, std::string_view file) const {
    const Ref<assets::IAssetWrapper> levels = assets::AssetManager::getAssetByName(archive);
    return levels && levels->hasFile(file);
}

std::string LevelLibraries::getText(std::string_view archive, std::string_view file) const {
    const Ref<assets::IAssetWrapper> levels = assets::AssetManager::getAssetByName(archive);
    if (!levels) {
        throw std::runtime_error(fmt::format("{} isn't loaded", archive));
    }
    return levels->getText(file);
}

}  // namespace game::shell
