#pragma once

#include <string>

namespace game::player {

/// One row of the friends' top or of the global leaderboard.
struct LeaderboardUser {
    std::string name;
    int avgScore = 0;
    int totalStars = 0;
    /// The place; 1 is the first.
    int position = 0;
    std::string socialId;
    /// The address of the picture; empty if there is none.
    std::string photo;
};

}  // namespace game::player
