#pragma once

#include "platform/base/Delegate.h"
#include "platform/base/Value.h"

namespace game::player {

class AdCoinsOffer;
class AdStartBoosterOffer;
class BillingItem;

/// The two offers of rewarded videos: one for coins, one for a start booster.
class UserAdOffer {
public:
    /// An offer that the map doesn't name is disabled.
    explicit UserAdOffer(const Value& data);

    /// Updates the offers that the map names. Null disables both.
    void update(const Value& data);

    bool canSeeCoinsVideo() const;
    /// Calls back when the video was watched to its end.
    void showCoinsVideo(const Delegate<void()>& onSuccess);
    /// The shop item that the coins video grants; null where the catalogue has none.
    Ref<BillingItem> coinsVideoBillingItem() const;

    bool canSeeStartBoosterVideo() const;

private:
    Ref<AdCoinsOffer> _coinsOffer;
    Ref<AdStartBoosterOffer> _startBoostersOffer;
};

}  // namespace game::player
