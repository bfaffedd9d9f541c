#pragma once

#include <fmt/format.h>

#include <exception>
#include <string_view>

#include "platform/util/Cc.h"

namespace game::assets {

/// For steps that may fail because of what comes from outside: the reason becomes a warning. Returns whether the step
/// came to its end. Errors of the game itself are for log::contained().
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

}  // namespace game::assets
