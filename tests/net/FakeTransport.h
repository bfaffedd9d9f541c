#pragma once

#include <vector>

#include "net/IApiTransport.h"

namespace game::test {

/// Keeps the connector's requests, and lets the test answer them.
class FakeTransport : public net::IApiTransport {
public:
    void send(const assets::RequestData& request, Done done) override;
    void abort() override { _done = {}; }
    void sendImmediately(const assets::RequestData& request) override { immediateRequests.push_back(request); }

    /// Whether a request waits for its answer.
    bool isBusy() const { return static_cast<bool>(_done); }
    /// A text field of the last request; null if it has none.
    Value field(std::string_view name) const;
    /// The commands in the last request, which must be a batch, and their names.
    Value commands() const;
    std::vector<std::string> commandNames() const;

    /// Answers the last request with this text, correctly signed.
    void answer(const std::string& content);
    /// Answers a batch with one reply for each of its commands.
    void answerBatch(ValueList replies);
    void finish(const net::TransportReply& reply) { std::exchange(_done, {})(reply); }

    std::vector<assets::RequestData> requests;
    std::vector<assets::RequestData> immediateRequests;

private:
    Done _done;
};

}  // namespace game::test
