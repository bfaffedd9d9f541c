/*
 * Reads the currency data of a profile and converts US prices with it.
 */
#include "shell/ExchangeRate.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Numbers.h"

namespace game::shell {

ExchangeRate::ExchangeRate(const Value& data) {
    if (!data.isMap()) {
        return;
    }
    usdExchange = static_cast<float>(data["usd_exchange"].asDouble());
    usdExchangeInverse = static_cast<float>(data["usd_exchange_inverse"].asDouble());
    currency = data["user_currency"].asString();
    // A missing or zero offset must not lead to a division by zero.
    delimiter = std::max(data["currency_offset"].asInt(), 1);
}

int ExchangeRate::convertPrice(float priceUsd) const {
    const float price = currency == "USD" || currency == "EUR" ? priceUsd : priceUsd * usdExchangeInverse;
    // Halves go up: 199 at a rate of 90.5 is 18009.5 and becomes 18010.
    return toInt(std::floor(price + 0.5));
}

}  // namespace game::shell
