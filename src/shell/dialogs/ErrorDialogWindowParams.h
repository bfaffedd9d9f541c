#pragma once

#include <string>

#include "shell/dialogs/DialogWindowParams.h"

namespace game::shell {

/// The callback belongs to the dialog's button.
class ErrorDialogWindowParams : public DialogWindowParams {
public:
    /// The error's text and where it arose. Only testers are shown them.
    std::string error;
    std::string place;
    /// The button's text; empty for "Continue".
    std::string button;
};

inline constexpr DialogKey<ErrorDialogWindowParams> ERROR_DIALOG{"ErrorTemplate"};

}  // namespace game::shell
