#pragma once

#include "player/billing/BillingCallbacks.h"

namespace game::player {

/// The videos that the player may watch for coins. The server counts them; the pause between two blocks is timed here.
/// To be made with make().
class AdCoinsOffer : public Object {
public:
    explicit AdCoinsOffer(const Value& data = {}) : _firstRecord(data) {}
    void construct() override { update(std::exchange(_firstRecord, {})); }

    /// Counts that the record lacks keep their values. Without a record the offer is disabled.
    void update(const Value& data);

    /// Null where the catalogue lacks it.
    static Ref<BillingItem> billingItem();
    /// The offer is made to this player, and an ad network has a video.
    bool isEnabled() const;
    /// The offer is enabled, and the current block of videos isn't used up.
    bool canSeeVideo() const;

    void showVideo(Delegate<void()> onSuccess);

private:
    void onSuccessVideo(const BillingApiSuccessData& result);
    void onFailVideo(std::string_view reason);
    void scheduleNextBlock(double secondsSinceLastVideo);
    void enableNextBlock() { _viewedCount = 0; }

    Value _firstRecord;
    int _viewedCount = 0;  // in the current block
    int _blockViewedCount = 0;
    int64_t _lastViewed = 0;  // server time in seconds
    bool _enabled = false;
    Delegate<void()> _onSuccessCallback;
};

}  // namespace game::player
