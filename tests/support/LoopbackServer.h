// A web server for one test, on this machine only.
#pragma once

#include <atomic>
#include <functional>
#include <string>
#include <thread>

namespace game::test {

/// Answers each connection with what the function makes of the whole request; both are as they go over the wire. The
/// function runs on another thread. An empty answer keeps the client waiting.
class LoopbackServer {
public:
    using Answer = std::function<std::string(const std::string& request)>;

    explicit LoopbackServer(Answer answer);
    ~LoopbackServer();
    LoopbackServer(const LoopbackServer&) = delete;
    LoopbackServer& operator=(const LoopbackServer&) = delete;

    std::string url(const std::string& path) const;

    /// A whole answer with this body.
    static std::string reply(const std::string& body, const std::string& headers = "",
                             const std::string& status = "200 OK");

    /// Unless it is 0, answers are sent byte by byte.
    std::atomic<int> millisecondsPerByte = 0;
    std::atomic<size_t> bytesSent = 0;

private:
    void serve();

    Answer _answer;
    int _socket;
    int _port;
    std::thread _thread;
};

}  // namespace game::test
