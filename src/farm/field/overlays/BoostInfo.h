#pragma once

#include <string>
#include <string_view>

#include "player/billing/BillingItem.h"

namespace game::farm {

/// What a timed job can be sped up with, beside coins: a booster from the inventory, and the shop's offer of a video.
struct BoostItems {
    const char* booster;
    const char* videoLot;
};

inline constexpr BoostItems BUILD_BOOST_ITEMS{"build_booster_4_hours", "build_booster_4_hours_video"};
inline constexpr BoostItems CONTRACT_BOOST_ITEMS{"contract_booster_4_hours", "contract_booster_4_hours_video"};

/// Which of those the player may use for one job, as of the moment at which this record was made.
class BoostInfo {
public:
    enum class Offer { Booster, Video, Coins };
    static constexpr int MIN_TIME_FOR_VIDEO = 60;

    BoostInfo(BoostItems items, int secondsLeft);

    int inventoryCount() const { return _inventoryCount; }
    bool userCanSeeAdv() const { return _userCanSeeAdv; }
    /// Null where the shop has no such offer.
    const Ref<player::BillingItem>& videoBillingItem() const { return _videoBillingItem; }
    /// The one button to show.
    Offer offer() const { return _inventoryCount > 0 ? Offer::Booster : _userCanSeeAdv ? Offer::Video : Offer::Coins; }

    /// Changes only this record.
    void useInventory() { --_inventoryCount; }
    /// Counts a watched video against the player's limit.
    void useVideo();

private:
    int _inventoryCount;
    Ref<player::BillingItem> _videoBillingItem;
    bool _userCanSeeAdv;
};

}  // namespace game::farm
