#pragma once

#include <fmt/format.h>

#include <exception>
#include <string_view>

#include "platform/util/Cc.h"

namespace game {

/// Runs a step that may fail because of outside input, and logs the reason as a warning. Returns whether the step
/// completed. Errors of the game itself are for log::contained().
template <class Step>
bool tryTo(std::string_view what, Step&& step) {
    try {
        step();
        return true;
    } catch (const std::exception& error) {
        Cc::warn(fmt::format("Can't {}: {}", what, error.what()));
        return false;
    }
}

}  // namespace game
