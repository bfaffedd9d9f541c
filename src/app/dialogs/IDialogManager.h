#pragma once

#include <string_view>

#include "platform/base/Object.h"
#include "services/MobileButtonHelper.h"

namespace game::app {

/// What errors and updates ask of the dialogs.
class IDialogManager : public services::IEscapeButtonUser {
public:
    /// Not before the common libraries are loaded.
    virtual bool readyToShowDialogs() const = 0;

    /// Opens the dialog of this name, or queues it; on top of the queue it goes before all others.
    virtual void createWindow(std::string_view name, const Ref<Object>& params, bool top, bool force = false) = 0;
    virtual void closeAll() = 0;
    virtual void setWaitScreenVisible(bool visible) = 0;
};

}  // namespace game::app
