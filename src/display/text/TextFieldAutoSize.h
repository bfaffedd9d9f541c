#pragma once

#include <string_view>

namespace game::display {

/// In which directions a text field's box takes the size of its text.
struct TextFieldAutoSize {
    TextFieldAutoSize() = delete;

    static constexpr std::string_view NONE = "none";
    static constexpr std::string_view HORIZONTAL = "horizontal";
    static constexpr std::string_view VERTICAL = "vertical";
    static constexpr std::string_view BOTH_DIRECTIONS = "bothDirections";
};

}  // namespace game::display
