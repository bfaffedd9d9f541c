#pragma once

#include <string>

namespace game::player {

/// A reward of `count` of `item` for collecting `stars` stars.
struct StarBonusData {
    int count = 0;
    std::string item;
    int stars = 0;
};

}  // namespace game::player
