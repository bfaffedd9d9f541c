/*
 * Fetches one file over the web and passes its bytes on for decoding. The steps of fetch build on
 * each other: receive waits frame by frame for the transfer and stores the reply, unpackReply
 * moves the body to _rawContent and undoes gzip where needed, and decode works on the result. A
 * timeout, a reply error or empty content ends the sequence with an exception.
 */
#include "assets/sources/NetworkLoadingItem.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "assets/LoadedBytes.h"
#include "assets/ResourcesConfig.h"
#include "platform/base/secrets.h"
#include "platform/engine/Clock.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Inflater.h"
#include "platform/engine/Web.h"

namespace game::assets {

namespace {

// One field that holds the second alternative of its variant makes the whole form multipart; a
// body that isn't a form never is.
bool isMultipart(const engine::WebRequest& request) {
    const auto* form = std::get_if<engine::WebForm>(&request.body);
    return form && std::ranges::any_of(*form, [](const auto& field) { return field.second.index() == 1; });
}

/// Sets a header, or replaces an earlier one of the same name.
void setHeader(engine::WebHeaders& headers, const std::pair<std::string, std::string>& header) {
    std::erase_if(headers, [&](const auto& earlier) { return earlier.first == header.first; });
    headers.push_back(header);
}

engine::WebRequest toWebRequest(const RequestData& data) {
    engine::WebRequest request{.url = data.url, .body = data.data};
    // Requests without a body and multipart forms leave here without extra headers, so
    // requestHeaders has no effect on them.
    if (request.body.index() == 0 || isMultipart(request)) {
        return request;
    }
    request.headers = {{"Accept-Encoding", "gzip"},
                       {"X-M3ServerVersion", ResourcesConfig::getInstance().SERVER_VERSION}};
    for (const auto& header : data.requestHeaders) {
        setHeader(request.headers, header);
    }
    return request;
}

}  // namespace

engine::Task NetworkLoadingItem::fetch() {
    co_await receive();
    if (!_reply.error.empty()) {
        throw std::runtime_error(_reply.error);
    }
    unpackReply();
    if (_rawContent->value.empty()) {
        throw std::runtime_error("Content is empty");
    }
    co_await decode(_rawContent);
}

engine::Task NetworkLoadingItem::receive() {
    const engine::Clock& clock = engine::Engine::current().clock();
    const Ref<engine::WebTransfer> transfer = engine::Engine::current().web().start(toWebRequest(requestData()));
    const double start = clock.sinceSceneLoad();
    // Without a time limit the end is infinite, and only a stall can time out.
    const double end = start + requestData().timeLimit.value_or(std::numeric_limits<double>::infinity());
    double lastProgress = start;
    while (!transfer->isDone()) {
        if (transfer->progress() != percentLoaded()) {
            setProgress(transfer->progress());
            lastProgress = clock.sinceSceneLoad();
        }
        // The earlier limit counts: if the last progress came 50 seconds after the start and the
        // time limit is 60, the transfer stops after 60 seconds, not after 70.
        if (clock.sinceSceneLoad() > std::min(lastProgress + REQUEST_TIMEOUT, end)) {
            transfer->dispose();
            throw std::runtime_error(fmt::format("[NETWORK] : Timeout error for {}", maskSecrets(requestData().url)));
        }
        co_await engine::nextFrame();
    }
    _reply = transfer->reply();
}

/// Undoes a compression that was only applied for the transfer, so the saved file is what the server has.
void NetworkLoadingItem::unpackReply() {
    _rawContent = make<LoadedBytes>(std::move(_reply.body));
    // These two bytes begin gzip data. Both they and the header are required: a packed file sent
    // without the header stays packed, and a body that has already been unpacked isn't unpacked
    // again.
    const bool isPacked = asText(_rawContent->value).starts_with("\x1F\x8B");
    if (isPacked && _reply.header("Content-Encoding") == "gzip") {
        _rawContent = make<LoadedBytes>(engine::Inflater::unpack(bytesOf(_rawContent)));
    }
}

}  // namespace game::assets
