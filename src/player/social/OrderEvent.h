#pragma once

#include <string>

#include "platform/events/Event.h"

namespace game::player {

/// How a real-money order goes on, dispatched on the SocialApi.
class OrderEvent : public events::Event {
public:
    /// The store has taken the payment; the server is being asked to verify it.
    static constexpr events::EventOf<OrderEvent> ORDER_PENDING = "orderPending";
    /// The server has accepted the payment. The store's purchase is consumed when the listeners have returned.
    static constexpr events::EventOf<OrderEvent> ORDER_SUCCESS = "orderSuccess";
    static constexpr events::EventOf<OrderEvent> ORDER_CANCELED = "orderCanceled";
    static constexpr events::EventOf<OrderEvent> ORDER_ERROR = "orderError";

    OrderEvent(events::EventOf<OrderEvent> type, std::string id) : Event(type), orderId(std::move(id)) {}

    /// From a store, the catalogue item's name. A web network has ids of its own, or none.
    const std::string orderId;
    /// From a store: a digest of the receipt, which tells one payment from another.
    std::string paymentId;
    /// From a web network: what the server checks the payment with.
    std::string signedRequest;
};

}  // namespace game::player
