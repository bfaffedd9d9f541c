#pragma once

#include <string>

#include "player/billing/BillingItem.h"

namespace game::player {

/// The key of the user record that lists the ids of the last payments that were credited to it.
inline constexpr const char* CREDITED_PAYMENTS_KEY = "purchases";

/// Grants a paid item in the offline store, unless the user record lists the payment already; returns whether it did.
///
/// The store reports a payment again until it is confirmed, so the game may hear of one twice. The id is saved in the
/// same record as the goods: wherever a copy of the record travels, it has both or neither. The player's sale of the
/// item ends, too. `clientParams` are those that the order was made with.
bool creditPurchase(const BillingItem& item, const std::string& paymentId, const Value& clientParams);

/// The key of the client parameter with the number of the bonus location that is bought.
inline constexpr const char* BONUS_LOCATION_PARAM = "bonusLocation";

/// Opens the bonus location that the order is for, unless it is open. Returns it as the "rewardBonusLocation" of a
/// reply, or null if the order is for something else.
Value openBoughtBonusLocation(const BillingItem& item, const Value& clientParams);

}  // namespace game::player
