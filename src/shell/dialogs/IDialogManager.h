#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/base/Hold.h"
#include "platform/base/Object.h"
#include "services/device/MobileButtonHelper.h"
#include "shell/dialogs/DialogKey.h"

namespace game::shell {

struct DialogRequestOptions {
    bool top = false;    ///< it goes to the head of the queue and opens over the dialogs that are open
    bool force = false;  ///< it opens although the queue is locked
};

/// How the wait screen looks. In every look it keeps touches from the game.
enum class WaitScreen {
    WithLoader,     ///< darkened, with the turning animation
    WithoutLoader,  ///< only darkened
    LoaderOnly,     ///< the animation over the undarkened game
    Invisible
};

/// What the modules below `ui` need of the dialog manager.
class IDialogManager : public services::IEscapeButtonUser {
public:
    /// False until the common libraries are loaded.
    virtual bool readyToShowDialogs() const = 0;

    /// Opens the dialog, or queues it.
    template <class Params>
    void createWindow(DialogKey<Params> key, const Ref<typename DialogKey<Params>::Parameters>& params = nullptr,
                      DialogRequestOptions options = {}) {
        createWindowById(key.id, params, options);
    }
    /// For ids that come from data. The parameters must be of the type that the dialog's key names.
    virtual void createWindowById(std::string_view id, const Ref<Object>& params, DialogRequestOptions options) = 0;

    virtual bool isDialogRegistered(std::string_view id) const = 0;
    virtual bool isWindowOpened(std::string_view id) const = 0;
    /// The name by which the analytics report the top dialog; none while no dialog is open.
    virtual std::optional<std::string> currentAnalyticsKey() const { return {}; }
    virtual void closeWindow(std::string_view id) = 0;
    virtual void closeAll() = 0;
    /// Requests wait until the Hold ends. The end of the last lock runs the queue, unless it was told not to.
    virtual Hold addLockShow(bool isCheckQueueAfterwards = true) = 0;
    virtual bool lockedShow() const = 0;
    /// Lets the queue open dialogs again, whoever has locked it.
    virtual void removeAllLocks() = 0;

    /// The wait screen is shown for as long as anybody holds it.
    virtual Hold showWaitScreen(WaitScreen look) = 0;
    /// Takes the wait screen down whoever holds it, before an error or an update is shown.
    virtual void dropWaitScreen() = 0;
};

}  // namespace game::shell
