#pragma once

#include <string>

namespace game::player {

/// One row of a level's top: the player's or a friend's best score, or the invitation of a friend who doesn't play.
struct FriendTopData {
    std::string socialId;
    int scores = 0;
    /// 1 is the first place; 0 in an invitation row.
    int place = 0;
    bool notInGame = false;

    bool operator==(const FriendTopData&) const = default;
};

}  // namespace game::player
