#pragma once

#include <string>

#include "platform/base/Delegate.h"
#include "shell/dialogs/DialogKey.h"

namespace game::shell {

/// The base of the parameter records that have a callback or texts. A record holds only data; its DialogKey stands
/// beside it.
class DialogWindowParams : public Object {
public:
    explicit DialogWindowParams(Delegate<void()> onClose = {}) : callback(std::move(onClose)) {}

    /// Called by the dialog, usually when it closes.
    Delegate<void()> callback;
    std::string title;
    std::string message;
};

}  // namespace game::shell
