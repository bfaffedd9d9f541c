#pragma once

#include "tests/net/FakeTransport.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::test {

/// A whole player who is online, with the test as the server.
class ConnectedPlayer : public HeadlessPlayer {
public:
    explicit ConnectedPlayer(Options options = {});

    /// Goes online with a token and with nothing owed to the server, and forgets all commands.
    void connect();
    /// Queues a command, and runs frames until it is on the wire. Its callback's reply goes to `heard`.
    void send(const Ref<net::Method>& method);

    FakeTransport& wire() { return dynamic_cast<FakeTransport&>(context::AppContext::get<net::IApiTransport>()); }
    /// The player as a flush now would save it.
    static Value stored();

    Value heard;
};

}  // namespace game::test
