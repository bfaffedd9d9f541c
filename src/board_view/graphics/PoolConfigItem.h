#pragma once

#include <string>
#include <vector>

#include "platform/base/OrderedMap.h"

namespace game::board_view {

/// How the armature behind an id is made.
struct PoolConfigItem {
    std::string id;
    std::string armature;
    /// The animations to build; all if empty.
    std::vector<std::string> animations = {};
    /// Drawn as one mesh; else by display objects, in slots that can hold other things.
    bool isMesh = false;
    /// Plays cached animations, which are recorded once for all instances.
    bool useCache = false;
    bool isEffect = false;
    /// The number of instances built before the first level begins.
    int count = 0;

    bool isCachedMesh() const { return isMesh && useCache; }
    /// The animation played when none is named.
    const std::string& defaultAnimation() const { return animations.empty() ? id : animations.front(); }
};

using PoolConfig = OrderedMap<std::string, PoolConfigItem>;

/// Adds the entries of a JSON text; they replace those with the same id. An id with "#color" stands for seven, one with
/// "#direction" for four. Throws std::runtime_error for a broken text or an unknown type.
void appendConfig(PoolConfig& poolConfig, std::string_view configString);

}  // namespace game::board_view
