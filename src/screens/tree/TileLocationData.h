#pragma once

#include <vector>

#include "screens/tree/TreeFriendItem.h"

namespace game::screens {

/// One location on the friends' tree, a screen that the game doesn't have at present.
struct TileLocationData {
    void clearLists() {
        friends.clear();
        live.clear();
    }

    int location = 0;
    /// Where the marks of a completed and of a locked location stand.
    Point pComplete = {};
    Point pLock = {};
    /// The friends who are at this location, and those of them who can be sent a life.
    std::vector<Ref<shell::SocialUser>> friends = {};
    std::vector<Ref<shell::SocialUser>> live = {};
    Ref<TreeFriendItem> movie = {};
};

}  // namespace game::screens
