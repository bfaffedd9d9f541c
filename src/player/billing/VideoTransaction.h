#pragma once

#include <utility>

#include "player/billing/BillingTransactionBase.h"

namespace game::player {

/// Grants an item for a rewarded video, once the server has confirmed that it was watched.
class VideoTransaction : public BillingTransactionBase {
public:
    using BillingTransactionBase::BillingTransactionBase;

    void buy() override;

    /// A store's payment has come in during the video. The reward is not checked until that purchase has ended, which
    /// the returned callbacks have to be told.
    std::pair<BillingSuccessCallback, BillingFailCallback> waitForRealTransaction(const std::string& orderId);

private:
    std::vector<std::string> getParamsToUpdate() const override;

    void failWithError() override;
    void videoHandler(const std::string& provider, bool watched);
    void checkVideoReward();
    void onCheckVideoReward(const Value& reply);
    void cancelVideo(bool byPlayer);
    void onOrderSuccess(const BillingApiSuccessData& data);
    void onFail(std::string_view reason);
    void continueVideo();

    std::string _provider;
    std::string _videoTransactionId;
    int _triesVideo = 0;
    int _awaitedOrders = 0;
    bool _isCheckPostponed = false;
    bool _isRewarded = false;
};

}  // namespace game::player
