/*
 * Declares the HTTP transport, which tracks one awaited request with its callback beside a list of
 * requests whose replies nobody reads.
 */
#pragma once

#include <vector>

#include "assets/sources/NetworkLoadingItem.h"
#include "net/IApiTransport.h"

namespace game::net {

/// The connector's transport over HTTP.
class ApiConnectorHelper : public IApiTransport {
public:
    void send(const assets::RequestData& request, Done done) override;
    void abort() override;
    void sendImmediately(const assets::RequestData& request) override;

private:
    void onResponse(events::Event& event);
    void onResponseError(events::Event& event);
    void finish(const TransportReply& reply);

    Ref<assets::NetworkLoadingItem> _item;
    Done _done;
    // Keeps immediate requests alive while they load; loaded ones leave when the next is sent.
    std::vector<Ref<assets::NetworkLoadingItem>> _immediateItems;
};

}  // namespace game::net
