#pragma once

#include "platform/events/Event.h"

namespace game::farm {

/// What happens in the market. Dispatched on the repository's event dispatcher.
class MarketEvent : public events::Event {
public:
    /// The state was filled or renewed, or a market command was answered or refused.
    static constexpr const char* MARKET_UPDATED = "market_updated";
    /// The booster pack was bought.
    static constexpr const char* MARKET_BUY_COMPLETED = "market_buy_completed";
    /// A sale from the storage is being sent.
    static constexpr const char* MARKET_SELL_BEGIN = "market_sell_begin";
    /// An order was fulfilled, or resources were sold from the storage.
    static constexpr const char* MARKET_SELL_COMPLETED = "market_sell_completed";
    static constexpr const char* MARKET_CANCEL = "market_cancel";

    // The scene that teaches the order board. The second carries the scene's next step and its target.
    static constexpr const char* START_MARKET_SELL_TASK_SCANARIO = "startMarketSellTaskScanario";
    static constexpr const char* COMPLETE_MARKET_SELL_TASK_SCANARIO = "completeMarketSellTaskScanario";

    explicit MarketEvent(std::string type, const Value& data = {}) : Event(std::move(type), false, false, data) {}
};

}  // namespace game::farm
