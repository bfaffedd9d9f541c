// What the caller of a purchase hears. At most one of the two callbacks is called, once, and the wait screen is gone
// by then.
#pragma once

#include <string_view>

#include "platform/base/Delegate.h"
#include "platform/base/Value.h"

namespace game::player {

class BillingItem;

inline constexpr const char* BILLING_CHANNEL = "BillingApi";

struct BillingApiSuccessData {
    Ref<BillingItem> item;
    Value rewardsData;  ///< the "rewardsList" of the server's reply; null where it has none
};

/// The reasons that a failure callback is given.
struct BillingFailure {
    /// The payment or the video was cancelled, or the store has failed.
    static constexpr const char* CANCEL = "cancel";
    /// The server or the ad has failed.
    static constexpr const char* ERROR = "error";
    /// The player couldn't pay and was shown where to get more; the caller may try again.
    static constexpr const char* COINS_SUCCESS = "coins_succes";
    /// The player lacked coins and closed the coin shop without buying.
    static constexpr const char* COINS_CANCEL = "coins_cancel";
};

using BillingSuccessCallback = Delegate<void(const BillingApiSuccessData& data)>;
using BillingFailCallback = Delegate<void(std::string_view reason)>;

}  // namespace game::player
