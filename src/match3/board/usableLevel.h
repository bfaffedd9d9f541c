#pragma once

#include <algorithm>

namespace game::match3 {

/// The largest valid level of a stone or layer; the limit keeps sums of levels from overflowing.
inline constexpr int LARGEST_LEVEL = 100'000;

/// Sanitizes a stone's level read from a file. Below 1 the stone would stay on the board forever, already destroyed.
inline int usableLevel(int level) {
    return std::clamp(level, 1, LARGEST_LEVEL);
}

}  // namespace game::match3
