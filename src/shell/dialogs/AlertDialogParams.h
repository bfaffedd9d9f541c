#pragma once

#include <string>

#include "platform/base/Delegate.h"
#include "shell/dialogs/DialogKey.h"

namespace game::shell {

/// What "AlertDialog" shows.
class AlertDialogParams : public Object {
public:
    std::string title;
    std::string message;
    std::string textOk;
    std::string textCancel;
    Delegate<void()> onOk;
    Delegate<void()> onCancel;  ///< also of the close button and the Back key
};

inline constexpr DialogKey<AlertDialogParams> ALERT_DIALOG{"AlertDialog"};

}  // namespace game::shell
