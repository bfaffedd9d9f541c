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

    /// Makes a test repeatable: replies come only in every so many frames, and such a frame waits for all of them, so
    /// it doesn't matter how fast the server is. With 0, which is the normal way, each comes as soon as it can.
    void setReplyInterval(int frames) { _replyInterval = frames; }
    int replyInterval() const { return _replyInterval; }

    /// Whether any request is in flight.
    bool isBusy() const { return !_running.empty(); }

    /// Called by the engine in each frame.
    void step();

private:
    void move();
    void moveToTheEnd();

    WebLimits _limits;
    bool _isCutOff = false;
    int _replyInterval = 0;
    int _framesWithoutReplies = 0;
    void* _multi;  // libcurl's CURLM
    std::vector<Ref<WebTransfer>> _running;
};

}  // namespace game::engine
