/*
 * Holds the connection of one request until finish() turns it into the reply, frees it and calls
 * the callback, or until dispose() drops it; without a connection, progress() is 1.
 */
#include "platform/engine/WebTransfer.h"

#include "platform/engine/WebConnection.h"

namespace game::engine {

WebTransfer::WebTransfer(std::unique_ptr<WebConnection> connection, Ended ended)
    : _connection(std::move(connection)), _ended(std::move(ended)) {}

WebTransfer::~WebTransfer() = default;

float WebTransfer::progress() const {
    return _connection ? _connection->progress() : 1;
}

void WebTransfer::dispose() {
    _connection.reset();
}

void WebTransfer::finish(int result) {
    _reply = _connection->finish(static_cast<CURLcode>(result));
    _connection.reset();
    _isDone = true;
    _ended(_reply);
}

}  // namespace game::engine
