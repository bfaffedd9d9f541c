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
    static constexpr const char* CREATE_DIALOG = "createDialog";  ///< a request has arrived, before any gate
    static constexpr const char* OPEN_DIALOG = "openDialog";      ///< the dialog is built and begins to open
    static constexpr const char* START_CLOSING_DIALOG = "startClosingDialog";
    static constexpr const char* CLOSE_DIALOG = "closeDialog";  ///< its closing animation has ended
    /// Nothing is queued, locked or open. The only type without a node.
    static constexpr const char* EMPTY_DIALOGS = "emptyDialogs";
    /// Nothing is queued or locked; the node is that of the top dialog.
    static constexpr const char* LASTONE_DIALOGS = "lastoneDialogs";

    explicit DialogEvent(std::string type, Ref<const DialogQueueNode> node = nullptr)
        : Event(std::move(type)), queueNode(std::move(node)) {}

    const Ref<const DialogQueueNode> queueNode;
};

}  // namespace game::shell
