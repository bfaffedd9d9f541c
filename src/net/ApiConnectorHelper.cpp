/*
 * Carries one awaited request at a time over HTTP and reports its outcome through the callback
 * given to send(). The completion and error events both end in finish(), which hands over a single
 * TransportReply. Immediate requests live in a list of their own, so they neither replace nor
 * delay the awaited one.
 */
#include "net/ApiConnectorHelper.h"

#include <utility>

#include "platform/util/Cc.h"

namespace game::net {

void ApiConnectorHelper::send(const assets::RequestData& request, Done done) {
    // Gives up a request still under way, so that a late event of it can't reach the new callback.
    abort();
    _done = std::move(done);
    assets::RequestData limited = request;
    limited.timeLimit = assets::NetworkLoadingItem::REPLY_TIMEOUT;
    _item = make<assets::NetworkLoadingItem>(limited);
    _item->addEventListener(events::Event::COMPLETE, {this, &ApiConnectorHelper::onResponse});
    _item->addEventListener(events::Event::ERROR, {this, &ApiConnectorHelper::onResponseError});
    _item->load();
}

void ApiConnectorHelper::abort() {
    if (const Ref<assets::NetworkLoadingItem> item = std::exchange(_item, nullptr)) {
        item->dispose();
    }
}

void ApiConnectorHelper::sendImmediately(const assets::RequestData& request) {
    std::erase_if(_immediateItems, [](const auto& item) { return item->isLoaded(); });
    _immediateItems.emplace_back(make<assets::NetworkLoadingItem>(request))->load();
}

void ApiConnectorHelper::onResponse(events::Event& /*event*/) {
    Cc::logch("ApiConnector", ">> call, X-Cached: " + _item->getResponseHeader("x-cached").value_or("null"));
    finish({.content = std::string(asText(_item->rawContent()->value)),
            .signature = _item->getResponseHeader("x-m3signature")});
}

void ApiConnectorHelper::onResponseError(events::Event& event) {
    finish({.error = event.data().asString("the request failed")});
}

void ApiConnectorHelper::finish(const TransportReply& reply) {
    // Both members are emptied before the callback runs, because it may call send() again and fill
    // them anew. The local reference keeps the item alive meanwhile.
    const Ref<assets::NetworkLoadingItem> itemDuringCall = std::exchange(_item, nullptr);
    std::exchange(_done, {})(reply);
}

}  // namespace game::net
