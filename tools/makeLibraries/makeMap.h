#pragma once

#include <filesystem>

#include "tools/makeLibraries/Job.h"

namespace game::tools {

/// Turns a location's painting into the texture "back", an atlas of the pictures that can change or move, and the
/// template that its <layout> describes. Adds the location's postcards to the output. docs/art.md explains the source.
/// Throws std::runtime_error.
FileMap makeMap(const std::filesystem::path& file, Output& output);

}  // namespace game::tools
