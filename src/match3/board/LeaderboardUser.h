#pragma once

#include <string>

namespace game::match3 {

/// One line of a top list.
struct LeaderboardUser {
    std::string name;
    int avgScore = 0;
    int totalStars = 0;
    /// From 1.
    int position = 0;
    std::string socialId;
    /// Where the picture is.
    std::string photo;
};

}  // namespace game::match3
