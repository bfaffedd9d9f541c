// The levels that the game ships, read from their sources in content/levels, and what its configuration says of them.
#pragma once

#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "match3/levels/DataSources.h"
#include "platform/base/Json.h"
#include "tools/makeLibraries/levels/compileLevel.h"

namespace game::match3 {

inline std::filesystem::path shippedContent() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content";
}

/// An entry of the game configuration, from the file in content/replies/config.game that has it.
inline Value readShippedConfig(std::string_view file, std::string_view entry) {
    std::ifstream input(shippedContent() / "replies/config.game" / file);
    return readJson(std::string{std::istreambuf_iterator<char>(input), {}}).value().edit(entry);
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
