#include "platform/engine/Web.h"

#include <algorithm>
#include <chrono>
#include <map>

#include "platform/base/Log.h"
#include "platform/engine/WebConnection.h"

namespace game::engine {

Web::Web(const WebLimits& limits) : _limits(limits) {
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    static_cast<void>(started);
    _multi = curl_multi_init();
}

Web::~Web() {
    for (const Ref<WebTransfer>& transfer : _running) {
        transfer->dispose();
    }
    curl_multi_cleanup(_multi);
}

Ref<WebTransfer> Web::start(const WebRequest& request, WebTransfer::Ended ended) {
    WebLimits limits = _limits;
    if (_replyInterval > 0) {
        limits.secondsWithoutProgress = 0;  // none: a busy machine's server may be slower than any limit
    }
    auto connection = std::make_unique<WebConnection>(request, limits);
    if (_isCutOff) {
        connection->refuse("the game runs without a server");
    }
    connection->start(_multi);
    return _running.emplace_back(make<WebTransfer>(std::move(connection), std::move(ended)));
}

void Web::step() {
    std::erase_if(_running, [](const Ref<WebTransfer>& transfer) { return !transfer->_connection; });
    if (_running.empty() || ++_framesWithoutReplies < _replyInterval) {
        return;
    }
    _framesWithoutReplies = 0;
    _replyInterval > 0 ? moveToTheEnd() : move();

    // Callbacks may start and end transfers, so all of libcurl's messages are read before the first callback.
    std::map<const CURL*, CURLcode> results;
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(_multi, &left)) {
        results[message->easy_handle] = message->data.result;
    }
    std::vector<std::pair<Ref<WebTransfer>, CURLcode>> ended;  // in the order of their requests
    for (const Ref<WebTransfer>& transfer : _running) {
        if (const auto result = results.find(transfer->_connection->handle()); result != results.end()) {
            ended.emplace_back(transfer, result->second);
        }
    }
    for (const auto& entry : ended) {
        const Ref<WebTransfer>& transfer = entry.first;
        if (transfer->_connection) {  // no earlier callback has disposed of it
            std::erase(_running, transfer);
            log::contained("web", [&] { transfer->finish(entry.second); });
        }
    }
}

/// Sends and receives data. Each round moves one buffer at most, so fast connections get several rounds in one frame.
void Web::move() {
    constexpr std::chrono::milliseconds SHARE_OF_A_FRAME(3);
    const auto end = std::chrono::steady_clock::now() + SHARE_OF_A_FRAME;
    int running = 0;
    int ready = 0;
    do {
        curl_multi_perform(_multi, &running);
        curl_multi_poll(_multi, nullptr, 0, 0, &ready);
    } while (ready > 0 && std::chrono::steady_clock::now() < end);
}

void Web::moveToTheEnd() {
    constexpr int LONGEST_WAIT_MS = 100;
    int running = 0;
    while (curl_multi_perform(_multi, &running) == CURLM_OK && running > 0) {
        curl_multi_poll(_multi, nullptr, 0, LONGEST_WAIT_MS, nullptr);
    }
}

}  // namespace game::engine
