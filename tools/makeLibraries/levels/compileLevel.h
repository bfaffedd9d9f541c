// Turns the source of a level (*.level, described in docs/levels.md) into the JSON that the game reads.
#pragma once

#include <filesystem>
#include <vector>

#include "platform/base/Value.h"

namespace game::tools {

/// The *.level files in a folder and below it, in the order of their numbers.
std::vector<std::filesystem::path> findLevelSources(const std::filesystem::path& folder);

/// The number with which the file's name begins. Throws std::runtime_error when there is none.
int levelNumber(const std::filesystem::path& source);

/// The files that make up a level, in reading order: "common.txt" of the folder above and of its own folder, where
/// they exist, and then the source itself.
std::vector<std::filesystem::path> filesOfLevel(const std::filesystem::path& source);

/// Throws std::runtime_error that names the file and the line of a mistake.
Value compileLevel(const std::filesystem::path& source);

}  // namespace game::tools
