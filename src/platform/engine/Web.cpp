#include "platform/engine/Web.h"

#include <algorithm>
#include <chrono>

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
    auto connection = std::make_unique<WebConnection>(request, _limits);
    if (_isCutOff) {
        connection->refuse("the game runs without a server");
    }
    connection->start(_multi);
    return _running.emplace_back(make<WebTransfer>(std::move(connection), std::move(ended)));
}

void Web::step() {
    std::erase_if(_running, [](const Ref<WebTransfer>& transfer) { return !transfer->_connection; });
    if (_running.empty()) {
        return;
    }
    move();

    // Callbacks may start and end transfers, so all of libcurl's messages are read before the first callback.
    std::vector<std::pair<CURL*, CURLcode>> ended;
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(_multi, &left)) {
        ended.emplace_back(message->easy_handle, message->data.result);
    }
    for (const auto& [handle, result] : ended) {
        finish(handle, result);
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

void Web::finish(const void* handle, int result) {
    const auto isIt = [handle](const Ref<WebTransfer>& transfer) {
        return transfer->_connection && transfer->_connection->handle() == handle;
    };
    const auto place = std::ranges::find_if(_running, isIt);
    if (place == _running.end()) {
        return;  // an earlier callback disposed of it
    }
    const Ref<WebTransfer> transfer = *place;
    _running.erase(place);
    log::contained("web", [&] { transfer->finish(result); });
}

}  // namespace game::engine
