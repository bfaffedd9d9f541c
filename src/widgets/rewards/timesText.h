#pragma once

#include <string>

namespace game::widgets {

/// How every screen writes a number of things: "x3". Money, stars and points are plain numbers.
inline std::string timesText(int count) {
    return "x" + std::to_string(count);
}

}  // namespace game::widgets
