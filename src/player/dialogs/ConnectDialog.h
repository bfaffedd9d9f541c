#pragma once

#include <string>

#include "platform/base/Delegate.h"
#include "platform/events/Event.h"
#include "shell/dialogs/DialogKey.h"

namespace game::player {

class ConnectDialogParams : public Object {
public:
    Delegate<void()> onOk;      ///< tries again
    Delegate<void()> onCancel;  ///< without it the dialog has no close button
    std::string textId;         ///< what needs the connection, if that isn't plain; in the domain "connectDialog"
};

inline constexpr shell::DialogKey<ConnectDialogParams> CONNECT_DIALOG{"ConnectDialog"};

/// Dispatched on the repository for a failure while the dialog is open; the dialog adds the actions to its own.
class ConnectFailureEvent : public events::Event {
public:
    static constexpr events::EventOf<ConnectFailureEvent> ANOTHER_FAILURE = "anotherConnectFailure";

    explicit ConnectFailureEvent(Ref<ConnectDialogParams> params)
        : Event(ANOTHER_FAILURE), actions(std::move(params)) {}

    Ref<ConnectDialogParams> actions;
};

/// Opens the "no connection" dialog.
struct ConnectDialog {
    ConnectDialog() = delete;

    /// Stands for an onCancel that has nothing to do, and lets the player close the dialog.
    static void giveUp() {}

    /// Returns false when no dialog can be shown; neither action is called then.
    static bool show(Delegate<void()> onOk = {}, Delegate<void()> onCancel = {}, std::string textId = {});
    /// Guards an action that needs the server: true means that the game is offline and the caller has to stop. The
    /// dialog's main button calls `onRetry`, which does the action again; the player may close the dialog instead.
    static bool showIfOffline(Delegate<void()> onRetry, std::string textId = {});
};

}  // namespace game::player
