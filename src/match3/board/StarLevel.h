#pragma once

#include <array>
#include <string_view>

namespace game::match3 {

/// The star rating of a level.
struct StarLevel {
    std::string_view name;
    int value;

    /// All ratings, indexed by their values.
    static const std::array<StarLevel, 4> STARS;
};

inline constexpr std::array<StarLevel, 4> StarLevel::STARS = {{
    {"starNone", 0},
    {"starBronze", 1},
    {"starSilver", 2},
    {"starGold", 3},
}};

}  // namespace game::match3
