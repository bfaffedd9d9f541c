/*
 * Builds the price record of a catalogue item for a web network. The network's code picks the pair
 * of current and old price, and both go into the record as numbers and as texts with the currency.
 * An item without a currency of its own takes that of the player's exchange rate.
 */
#include "player/social/clients/webPriceData.h"

#include <fmt/format.h>

#include <cmath>

#include "player/M3Repository.h"
#include "player/social/NetworkCodes.h"

namespace game::player {

namespace {

std::pair<float, float> priceAndOldPrice(const BillingItem& item, std::string_view network) {
    if (network == NetworkCodes::YM) {
        return {item.priceYm(), item.priceYmOld()};
    }
    if (network == NetworkCodes::OK) {
        return {item.priceOk(), item.priceOkOld()};
    }
    if (network == NetworkCodes::VK) {
        return {item.priceVk(), item.priceVkOld()};
    }
    // The networks not named above, FB among them, share the general price.
    return {item.price(), item.oldPrice()};
}

}  // namespace

BillingItemPriceData webPriceData(const BillingItem& item, std::string_view network) {
    const std::string& currency =
        item.currency().empty() ? M3Repository::getInstance().socialUser.exchangeRate.currency : item.currency();
    // A price of 4.5 in USD reads "USD 4.50" on FB and "4.5 USD" elsewhere. On FB a price that is
    // not a number reads as 0.00; the numeric fields keep it unchanged.
    const auto describe = [&](float price) {
        return network == NetworkCodes::FB ? fmt::format("{} {:.2f}", currency, std::isnan(price) ? 0 : price)
                                           : fmt::format("{} {}", price, currency);
    };
    BillingItemPriceData data;
    std::tie(data.localizedPrice, data.localizedOldPrice) = priceAndOldPrice(item, network);
    data.priceText = describe(data.localizedPrice);
    data.oldPriceText = describe(data.localizedOldPrice);
    data.currency = currency;
    data.isAvaliable = true;
    return data;
}

}  // namespace game::player
