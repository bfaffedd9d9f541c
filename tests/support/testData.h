// Small files that tests read.
#pragma once

#include <string_view>

#include "platform/engine/Files.h"

namespace game::test {

/// From tests/data, which the build links beside the programs.
inline Bytes dataFile(std::string_view name) {
    return engine::Files(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "tests/data").read(name);
}

}  // namespace game::test
