#pragma once

#include "platform/util/Cc.h"
#include "player/billing/RealTransaction.h"
#include "player/social/SocialApi.h"
#include "shell/Repository.h"

namespace game::player {

/// Buys the offer that a web network makes once to a player who has never paid.
class NewPlayerPromotionTransaction : public RealTransaction {
public:
    using RealTransaction::RealTransaction;

private:
    void openOrderBox() override { SocialApi::getInstance().getPayerPromotion(_currentItem->nameItem()); }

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
