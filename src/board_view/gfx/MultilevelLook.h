#pragma once

#include <span>
#include <string>

#include "board_view/gfx/StoneSubLayer.h"

namespace game::match3 {
class StoneType;
}

namespace game::board_view {

/// What the things that take several hits differ in. In the names of animations "#" stands for the level.
struct MultilevelLook {
    const match3::StoneType* type;
    std::string_view figure;
    std::string_view graphicsName;
    /// Empty: a hit plays nothing, and nobody waits for it.
    std::string_view explodeName;
    StoneSubLayer layer = StoneSubLayer::Bottom;
    /// Else it stands on the first frame.
    bool isMoving = false;
    bool updateByLevel = true;
    /// How much of the hit's animation is waited for; or so many seconds, whatever it takes.
    float explodeShare = 1;
    float explodeSeconds = 0;

    static std::span<const MultilevelLook> all();
    /// Null for kinds with one picture.
    static const MultilevelLook* of(const match3::StoneType* type);
    /// An animation at a level. A thing that is gone already breaks as in its last level.
    static std::string withLevel(std::string_view name, int level);
};

}  // namespace game::board_view
