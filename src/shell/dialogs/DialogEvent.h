#pragma once

#include <string>

#include "platform/events/Event.h"

namespace game::shell {

/// One request for a dialog.
struct DialogQueueNode {
    std::string windowName;
    Ref<Object> windowParam;  ///< may be null
    bool top = false;
};

/// What the dialog manager reports on the application's shared dispatcher.
class DialogEvent : public events::Event {
public:
    static constexpr events::EventOf<DialogEvent> CREATE_DIALOG =
        "createDialog";  ///< a request has arrived, before any gate
    static constexpr events::EventOf<DialogEvent> OPEN_DIALOG =
        "openDialog";  ///< the dialog is built and begins to open
    static constexpr events::EventOf<DialogEvent> START_CLOSING_DIALOG = "startClosingDialog";
    static constexpr events::EventOf<DialogEvent> CLOSE_DIALOG = "closeDialog";  ///< its closing animation has ended
    /// Nothing is queued, locked or open. The only type without a node.
    static constexpr events::EventOf<DialogEvent> EMPTY_DIALOGS = "emptyDialogs";
    /// Nothing is queued or locked; the node is that of the top dialog.
    static constexpr events::EventOf<DialogEvent> LASTONE_DIALOGS = "lastoneDialogs";

    explicit DialogEvent(events::EventOf<DialogEvent> type, Ref<const DialogQueueNode> node = nullptr)
        : Event(type), queueNode(std::move(node)) {}

    const Ref<const DialogQueueNode> queueNode;
};

}  // namespace game::shell
