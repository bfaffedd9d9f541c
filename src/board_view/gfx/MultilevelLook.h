#pragma once

#include <span>
#include <string>

#include "board_view/gfx/StoneSubLayer.h"

namespace game::match3 {
class StoneType;
}

namespace game::board_view {

/// The look of one kind of piece that takes several hits. In the names of animations "#" stands for the level.
struct MultilevelLook {
    const match3::StoneType* type;
    std::string_view figure;
    std::string_view graphicsName;
    /// If empty, a hit plays no animation and nothing waits for it.
    std::string_view explodeName;
    StoneSubLayer layer = StoneSubLayer::Bottom;
    /// If false, the view stays on the first frame.
    bool isMoving = false;
    bool updateByLevel = true;
    /// The fraction of the hit's animation to wait for; or a fixed time in seconds, regardless of its length.
    float explodeShare = 1;
    float explodeSeconds = 0;

    static std::span<const MultilevelLook> all();
    /// Null for stone types with a single picture.
    static const MultilevelLook* of(const match3::StoneType* type);
    /// The animation's name for a level. A piece that is already destroyed uses its last level.
    static std::string withLevel(std::string_view name, int level);
};

}  // namespace game::board_view
