// The levels that the game ships, read from their sources in content/levels.
#pragma once

#include <filesystem>
#include <vector>

#include "match3/levels/DataSources.h"
#include "platform/base/Json.h"
#include "tools/makeLibraries/levels/compileLevel.h"

namespace game::match3 {

inline std::filesystem::path shippedContent() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content";
}

inline std::vector<std::filesystem::path> shippedLevels() {
    return tools::findLevelSources(shippedContent() / "levels");
}

inline DataSources readShippedLevel(const std::filesystem::path& source) {
    DataSources data;
    data.parseData(writeJson(tools::compileLevel(source)));
    return data;
}

}  // namespace game::match3
