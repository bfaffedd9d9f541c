#pragma once

#include <string_view>

namespace game::display {

/// The coordinate space in which a fragment filter's resolution is measured. A filter in the space of something that
/// grows doesn't get coarser or finer with it.
struct FragmentFilterSpace {
    FragmentFilterSpace() = delete;

    static constexpr std::string_view STAGE = "stage";
    static constexpr std::string_view PARENT = "parent";  ///< the target's parent
    static constexpr std::string_view SELF = "self";      ///< the target
};

}  // namespace game::display
