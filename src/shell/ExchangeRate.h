#pragma once

#include <string>

#include "platform/base/Value.h"

namespace game::shell {

/// The player's currency, in which real-money prices are shown. By default US dollars, with prices stored in cents.
struct ExchangeRate {
    ExchangeRate() = default;
    /// From the currency part of a social network's profile; the default where that isn't a map.
    explicit ExchangeRate(const Value& data);

    /// A stored US price in this currency's stored units, rounded. Euro prices are the same numbers as dollar prices.
    int convertPrice(float priceUsd) const;

    /// US dollars for one unit of the currency, and the other way round.
    float usdExchange = 1;
    float usdExchangeInverse = 1;
    std::string currency = "USD";
    /// What a stored price is divided by to be shown; at least 1.
    int delimiter = 100;
};

}  // namespace game::shell
