#pragma once

#include <string>

namespace game::player {

/// The price of a real-money item as the store shows it to this player. The old price is the crossed-out one.
struct BillingItemPriceData {
    std::string priceText = {};
    std::string oldPriceText = {};
    std::string currency = {};
    float localizedPrice = 0;
    float localizedOldPrice = 0;
    bool isAvaliable = false;
};

}  // namespace game::player
