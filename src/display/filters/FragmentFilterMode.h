#pragma once

#include <string_view>

namespace game::display {

/// Where a fragment filter shows its picture.
struct FragmentFilterMode {
    FragmentFilterMode() = delete;

    static constexpr std::string_view REPLACE = "replace";  ///< in place of the target
    static constexpr std::string_view BELOW = "below";
    static constexpr std::string_view ABOVE = "above";
};

}  // namespace game::display
