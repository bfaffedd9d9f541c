// A web request in flight.
#pragma once

#include <memory>

#include "platform/base/Delegate.h"
#include "platform/engine/WebRequest.h"

namespace game::engine {

class WebConnection;

class WebTransfer : public Object {
public:
    using Ended = Delegate<void(const WebReply&)>;

    bool isDone() const { return _isDone; }
    /// From 0 to 1. Grows with all that is sent and received, even if the total size is unknown.
    float progress() const;
    /// Empty until the transfer is done.
    const WebReply& reply() const { return _reply; }

    /// Cancels the transfer; its callback is not called.
    void dispose() override;

    WebTransfer(std::unique_ptr<WebConnection> connection, Ended ended);
    ~WebTransfer() override;

private:
    friend class Web;

    void finish(int result);

    std::unique_ptr<WebConnection> _connection;  // set while the request is in flight
    WebReply _reply;
    Ended _ended;
    bool _isDone = false;
};

}  // namespace game::engine
