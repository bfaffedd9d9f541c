#pragma once

#include <algorithm>

namespace game::match3 {

/// Numbers beyond this are no levels; sums of them stay whole numbers.
inline constexpr int LARGEST_LEVEL = 100'000;

/// Of a stone whose level comes from a file. Below 1 it would lie on the board destroyed, for good.
inline int usableLevel(int level) {
    return std::clamp(level, 1, LARGEST_LEVEL);
}

}  // namespace game::match3
