/*
 * Holds the state names that Button::setState() accepts and Button::state() returns; it can't be
 * instantiated.
 */
#pragma once

#include <string_view>

namespace game::display {

struct ButtonState {
    ButtonState() = delete;

    static constexpr std::string_view UP = "up";
    static constexpr std::string_view DOWN = "down";
    static constexpr std::string_view OVER = "over";
    static constexpr std::string_view DISABLED = "disabled";
};

}  // namespace game::display
