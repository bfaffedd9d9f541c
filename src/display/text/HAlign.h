/*
 * Gives the words for horizontal alignment and a compile-time check against them; a word in other
 * letter case is refused.
 */
#pragma once

#include <string_view>

namespace game::display {

struct HAlign {
    HAlign() = delete;

    static constexpr std::string_view LEFT = "left";
    static constexpr std::string_view CENTER = "center";
    static constexpr std::string_view RIGHT = "right";

    static constexpr bool isValid(std::string_view word) { return word == LEFT || word == CENTER || word == RIGHT; }
};

}  // namespace game::display
