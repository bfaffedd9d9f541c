/*
 * Looks an archive up by name in the AssetManager on each call and keeps no copy, so the answers
 * follow what the manager holds at that moment. The static check doesn't use these lookups: it
 * reads the archive it is given and throws at the first bad level, leaving the rest unread.
 */
#include "shell/LevelLibraries.h"

#include <fmt/format.h>

#include <stdexcept>

#include "assets/libraries/AssetManager.h"
#include "match3/levels/DataSources.h"
#include "match3/levels/LevelFile.h"
#include "match3/levels/LevelsSettings.h"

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

void LevelLibraries::check(const assets::IAssetWrapper& archive) {
    const std::string salt = match3::LevelsSettings().levelSalt;
    for (const std::string& name : archive.getFileList()) {
        const std::optional<int> number = match3::LevelFile::numberInArchive(name);
        // Files whose names give no level number are passed over, neither verified nor parsed.
        if (!number) {
            continue;
        }
        const std::string file = archive.getText(name);
        if (!match3::LevelFile::isUnchanged(*number, file, salt)) {
            throw std::runtime_error(name + " is damaged");
        }
        // Parsing follows the comparison, so text that fails it never reaches the parser. The
        // parsed result isn't kept.
        match3::DataSources().parseData(match3::LevelFile::body(file));
    }
}

}  // namespace game::shell
