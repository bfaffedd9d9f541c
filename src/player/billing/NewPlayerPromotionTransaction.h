#pragma once

#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/billing/RealTransaction.h"
#include "player/social/SocialApi.h"
#include "player/stand_in/answerOnce.h"
#include "shell/Repository.h"

namespace game::player {

/// Buys the offer that a web network makes once to a player who has never paid.
class NewPlayerPromotionTransaction : public RealTransaction {
public:
    using RealTransaction::RealTransaction;

private:
    /// A phone's network has no box for this offer and never answers. So the player may leave, and the wait has an end.
    void openOrderBox() override {
        hideWaitScreen();
        _showsWaitScreenAfterPayment = true;
        tween::Delayed::call(SERVICE_BOX_TIMEOUT, this, [this] {
            if (isOpen()) {
                callOnFail(BillingFailure::ERROR);
            }
        });
        SocialApi::getInstance().getPayerPromotion(_currentItem->nameItem());
    }

    void onStartRefused(const Value&) override {
        Cc::logch(BILLING_CHANNEL, "onPayerTransactionStarted error");
        callOnFail(BillingFailure::ERROR);
    }

    void updateFromSuccessResponse(const Value& response) override {
        RealTransaction::updateFromSuccessResponse(response);
        shell::Repository::getInstance()->socialUser.isEligiblePromo = false;
    }
};

}  // namespace game::player
