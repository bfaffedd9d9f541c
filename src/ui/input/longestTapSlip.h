#pragma once

#include <algorithm>

#include "shell/Repository.h"

namespace game::ui {

/// How far the finger of a tap may slip, in pixels: further in a large window, but never less than a finger needs.
inline float longestTapSlip() {
    constexpr float UNITS = 10;
    constexpr float LEAST_PIXELS = 12;
    return std::max(UNITS * shell::Repository::getInstance()->resizer()->scaleStage(), LEAST_PIXELS);
}

}  // namespace game::ui
