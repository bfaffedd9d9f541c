#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "platform/base/Value.h"

namespace game::tools {

/// The language files that the game reads, by language, from sources that have each text in all languages:
///
///     common_level
///         en Level $1
///         ru Уровень $1
///
/// Throws std::runtime_error with the file and line of a key that is defined twice, that lacks a language, or whose
/// translations differ in their placeholders ($1, {{name}}, %name%) or have a character that one of the fonts lacks.
/// These are given by their descriptions (NAME.xml).
std::map<std::string, Value> mergeTexts(const std::vector<std::filesystem::path>& sources,
                                        const std::vector<std::filesystem::path>& fonts = {});

}  // namespace game::tools
