#pragma once

#include <string>

namespace game::match3 {
class GameStone;
}

namespace game::board_view {

/// How a stone is drawn while it lies in a chest or flies out of it.
struct RewardLook {
    /// A star stands in for stones that have no picture.
    static RewardLook of(const match3::GameStone& stone);

    /// The armature's id in the pool.
    std::string gfxName;
    /// Empty for the armature's first animation.
    std::string animationName = {};
};

}  // namespace game::board_view
