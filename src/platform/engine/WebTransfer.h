// A request on its way.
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
    /// From 0 to 1. Grows with all that is sent and received, also where nobody knows how much is to come.
    float progress() const;
    /// Empty until it is done.
    const WebReply& reply() const { return _reply; }

    /// Ends it: nobody is told any more.
    void dispose() override;

    WebTransfer(std::unique_ptr<WebConnection> connection, Ended ended);
    ~WebTransfer() override;

private:
    friend class Web;

    void finish(int result);

    std::unique_ptr<WebConnection> _connection;  // while it is on its way
    WebReply _reply;
    Ended _ended;
    bool _isDone = false;
};

}  // namespace game::engine
