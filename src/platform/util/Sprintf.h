#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game {

/// Formats as C's printf does, for formats and arguments that are known only at run time. It never fails: arguments are
/// turned into what a directive asks for, missing ones are null, and an invalid directive is left out.
///
/// Clocks and prices: "%02d:%02d:%02d", "%01.2f".
struct Sprintf {
    Sprintf() = delete;

    static std::string format(std::string_view format, const ValueList& args);

    /// If set, an invalid directive is replaced by a description of the error.
    inline static bool DEBUG = false;
};

}  // namespace game
