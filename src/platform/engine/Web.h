// Requests to servers.
#pragma once

#include <vector>

#include "platform/engine/WebTransfer.h"

namespace game::engine {

/// Certificates are checked, and redirects lead only to http and https, and never from https to http.
class Web {
public:
    explicit Web(const WebLimits& limits = {});
    ~Web();
    Web(const Web&) = delete;
    Web& operator=(const Web&) = delete;

    /// `ended` is called in a later frame, never before this returns. The request continues even if nobody holds the
    /// transfer.
    Ref<WebTransfer> start(const WebRequest& request, WebTransfer::Ended ended = {});

    /// Until reconnect(), new requests fail without leaving the process.
    void cutOff() { _isCutOff = true; }
    void reconnect() { _isCutOff = false; }
    bool isCutOff() const { return _isCutOff; }

    /// Whether any request is in flight.
    bool isBusy() const { return !_running.empty(); }

    /// Called by the engine in each frame.
    void step();

private:
    void move();
    void finish(const void* handle, int result);

    WebLimits _limits;
    bool _isCutOff = false;
    void* _multi;  // libcurl's CURLM
    std::vector<Ref<WebTransfer>> _running;
};

}  // namespace game::engine
