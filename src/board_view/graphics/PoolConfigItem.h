#pragma once

#include <string>
#include <vector>

#include "platform/base/OrderedMap.h"

namespace game::board_view {

/// How the figure behind an id is made.
struct PoolConfigItem {
    std::string armature;
    /// Only these are built, and the first one is played where none is named. All when empty.
    std::vector<std::string> animations = {};
    /// Drawn as one mesh; else by display objects, which can be replaced.
    bool isMesh = false;
    /// Plays recordings, which all that show the same armature share.
    bool useCache = false;
    /// So many are made before the first level begins.
    int count = 0;

    bool isCachedMesh() const { return isMesh && useCache; }
};

using PoolConfig = OrderedMap<std::string, PoolConfigItem>;

}  // namespace game::board_view
