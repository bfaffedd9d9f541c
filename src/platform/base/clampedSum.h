#pragma once

#include <algorithm>
#include <concepts>
#include <limits>
#include <type_traits>

namespace game {

/// a + b for counts and times that come from outside. The result stays within ± the type's maximum, so it can also be
/// negated.
template <std::signed_integral A, std::signed_integral B>
constexpr auto clampedSum(A a, B b) {
    using Sum = std::common_type_t<A, B>;
    constexpr Sum MOST = std::numeric_limits<Sum>::max();
    if (b > 0 && a > MOST - b) {
        return MOST;
    }
    return b < 0 && a < -MOST - b ? -MOST : std::max<Sum>(a + b, -MOST);
}

}  // namespace game
