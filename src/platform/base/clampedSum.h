#pragma once

#include <algorithm>
#include <climits>
#include <cstdint>

namespace game {

/// a + b for counts that come from outside. The result stays within ±INT_MAX, so it can also be negated.
constexpr int clampedSum(int a, int b) {
    return static_cast<int>(std::clamp<int64_t>(int64_t{a} + b, -INT_MAX, INT_MAX));
}

}  // namespace game
