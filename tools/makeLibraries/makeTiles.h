#pragma once

#include <filesystem>
#include <map>
#include <string>

#include "platform/base/Bytes.h"

namespace game::tools {

/// Cuts a drawing into JPEG squares of 1024 pixels, which are named "COLUMN_ROW".
std::map<std::string, Bytes> makeTiles(const std::filesystem::path& drawing);

}  // namespace game::tools
