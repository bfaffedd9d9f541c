#pragma once

#include <string>

#include "platform/base/Delegate.h"
#include "shell/dialogs/DialogKey.h"

namespace game::shell {

/// What "ErrorTemplate" shows.
class ErrorDialogWindowParams : public Object {
public:
    Delegate<void()> callback;  ///< of its button
    std::string title;
    std::string message;
    std::string error;  ///< for those who test the game, as is the place
    std::string place;
};

inline constexpr DialogKey<ErrorDialogWindowParams> ERROR_DIALOG{"ErrorTemplate"};

}  // namespace game::shell
