/*
 * Holds the words for vertical alignment and a check that a word is exactly one of them, case
 * included.
 */
#pragma once

#include <string_view>

namespace game::display {

struct VAlign {
    VAlign() = delete;

    static constexpr std::string_view TOP = "top";
    static constexpr std::string_view CENTER = "center";
    static constexpr std::string_view BOTTOM = "bottom";

    static constexpr bool isValid(std::string_view word) { return word == TOP || word == CENTER || word == BOTTOM; }
};

}  // namespace game::display
