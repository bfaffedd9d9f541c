#pragma once

#include <string>

#include "shell/dialogs/DialogWindowParams.h"

namespace game::shell {

/// What "AlertDialog" shows.
class AlertDialogParams : public DialogWindowParams {
public:
    std::string textOk;
    std::string textCancel;  ///< if empty, the dialog has only the other button
    Delegate<void()> onOk;
    Delegate<void()> onCancel;  ///< also of the close button and the Back key
};

inline constexpr DialogKey<AlertDialogParams> ALERT_DIALOG{"AlertDialog"};

}  // namespace game::shell
