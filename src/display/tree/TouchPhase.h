#pragma once

#include <string_view>

namespace game::display {

struct TouchPhase {
    TouchPhase() = delete;

    static constexpr std::string_view HOVER = "hover";
    static constexpr std::string_view BEGAN = "began";
    static constexpr std::string_view MOVED = "moved";
    static constexpr std::string_view STATIONARY = "stationary";
    static constexpr std::string_view ENDED = "ended";
};

}  // namespace game::display
