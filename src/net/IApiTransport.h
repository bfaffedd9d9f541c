#pragma once

#include <optional>
#include <string>

#include "assets/sources/RequestData.h"
#include "platform/base/Delegate.h"

namespace game::net {

/// What came of a request.
struct TransportReply {
    std::string error = {};  ///< empty when a reply has arrived
    std::string content = {};
    std::optional<std::string> signature = {};  ///< the header "x-m3signature"
};

/// Carries requests to the server: over HTTP in the game, in memory in tests.
class IApiTransport : public Object {
public:
    using Done = Delegate<void(const TransportReply&)>;

    /// One request at a time. `done` is called once, in a later frame.
    virtual void send(const assets::RequestData& request, Done done) = 0;
    /// Gives up the request under way; its `done` is not called.
    virtual void abort() = 0;
    /// Sends a request without waiting for the others. Its reply is not read.
    virtual void sendImmediately(const assets::RequestData& request) = 0;
};

}  // namespace game::net
