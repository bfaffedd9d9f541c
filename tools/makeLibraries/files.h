// Plain file access for the tool. Unlike the player's saves, its output is readable by other users and is not synced.
#pragma once

#include <filesystem>
#include <span>
#include <vector>

#include "platform/base/Bytes.h"

namespace game::tools {

namespace fs = std::filesystem;

/// Throws std::runtime_error when the file can't be read.
Bytes readFile(const fs::path& file);
/// Creates the folders above the file. A reader sees either the old content or all of the new. Throws on failure.
void writeFile(const fs::path& file, std::span<const std::byte> content);

/// The files and folders directly in a folder, sorted, without hidden ones; empty when the folder doesn't exist.
std::vector<fs::path> listFolder(const fs::path& folder);
/// The files in a folder and in all folders below it.
std::vector<fs::path> listFiles(const fs::path& folder);

inline Bytes toBytes(std::string_view text) {
    return {asBytes(text).begin(), asBytes(text).end()};
}

}  // namespace game::tools
