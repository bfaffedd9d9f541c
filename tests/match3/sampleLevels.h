// The boards in tests/levels: one for each mechanic, and some that mix them all. The game does not ship them.
#pragma once

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "match3/levels/DataSources.h"

namespace game::match3 {

inline std::vector<std::filesystem::path> sampleLevels() {
    const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "tests/levels";
    std::vector<std::filesystem::path> files;
    std::ranges::copy(std::filesystem::directory_iterator(folder), std::back_inserter(files));
    std::ranges::sort(files);
    return files;
}

/// The sample levels of these names, which are given without ".json".
inline std::vector<std::filesystem::path> samplesNamed(const std::vector<std::string>& names) {
    std::vector<std::filesystem::path> files;
    for (const std::string& name : names) {
        files.push_back(sampleLevels().front().replace_filename(name + ".json"));
    }
    return files;
}

/// Names a parameterized test after its level.
inline const auto levelName = [](const auto& sample) {
    std::string name = sample.param.filename().string();
    std::ranges::replace_if(name, [](unsigned char letter) { return !std::isalnum(letter); }, '_');
    return name;
};

inline DataSources readLevel(const std::filesystem::path& file) {
    std::ifstream stream(file);
    DataSources data;
    data.parseData(std::string{std::istreambuf_iterator<char>(stream), {}});
    return data;
}

}  // namespace game::match3
