#pragma once

#include <memory>

#include "net/ApiConnector.h"

namespace game::dialogs {

/// The command of one button, one at a time. The button works again when the command is answered or refused, and when
/// the connector drops it without an answer.
class PendingCommand {
public:
    bool isRunning() const { return _isAwaited.use_count() > 1 && *_isAwaited; }

    /// The callback is called only for an answer without an error.
    void send(Object& owner, const Ref<net::Method>& command, Delegate<void()> onSuccess = {}) {
        _isAwaited = std::make_shared<bool>(true);
        const auto onReply = [isAwaited = _isAwaited, onSuccess](const Value& reply) {
            *isAwaited = false;
            if (!reply.has("error")) {
                onSuccess();
            }
        };
        net::ApiConnector::getInstance().call(command, net::ReplyCallback::closure(&owner, onReply));
    }

private:
    std::shared_ptr<bool> _isAwaited;  // shared with the connector's callback for as long as that exists
};

}  // namespace game::dialogs
