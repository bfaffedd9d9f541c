// The levels that the game comes with.
#pragma once

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "match3/levels/DataSources.h"

namespace game::match3 {

inline std::vector<std::filesystem::path> sampleLevels() {
    // The folder is found beside the running executable through Linux's proc file system, so the
    // working directory of the test run doesn't matter.
    const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content/levels";
    std::vector<std::filesystem::path> files;
    std::ranges::copy(std::filesystem::directory_iterator(folder), std::back_inserter(files));
    // A directory is iterated in no fixed order; sorting makes each run take the levels in the
    // same one.
    std::ranges::sort(files);
    return files;
}

inline DataSources readLevel(const std::filesystem::path& file) {
    std::ifstream stream(file);
    DataSources data;
    data.parseData(std::string{std::istreambuf_iterator<char>(stream), {}});
    return data;
}

}  // namespace game::match3
