#pragma once

#include <string_view>

#include "player/billing/BillingItem.h"

namespace game::player {

/// The price of an item on a web network, which has no store to ask: taken from the catalogue's own price points.
BillingItemPriceData webPriceData(const BillingItem& item, std::string_view network);

}  // namespace game::player
