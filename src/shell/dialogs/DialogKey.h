#pragma once

#include <concepts>
#include <string_view>

#include "platform/base/Object.h"

namespace game::shell {

/// Names a dialog and the type of its parameters, so that a low module can open it without knowing its class and can't
/// pass it the wrong record. A key stands beside its parameter record; `game` holds the table of factories.
///
///     inline constexpr DialogKey<ErrorDialogWindowParams> ERROR_DIALOG{"ErrorTemplate"};
///
/// DialogKey<> is the key of a dialog that takes no parameters of its own.
template <std::derived_from<Object> Params = Object>
struct DialogKey {
    using Parameters = Params;

    std::string_view id;
};

}  // namespace game::shell
