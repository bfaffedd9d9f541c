/*
 * Gives an item in return for a watched video. buy() shows the ad, videoHandler() notes the
 * provider and a transaction id, and checkVideoReward() asks the server until it reports
 * completion or the tries run out. Real-money orders that are awaited meanwhile hold back the
 * check: _awaitedOrders counts them, and continueVideo() resumes the check once none is left.
 */
#include "player/billing/VideoTransaction.h"

#include "platform/base/Numbers.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/ads/VideoAdManager.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/commands/BillingCommands.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/openDialog.h"
#include "player/time/TimeUtil.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

std::vector<std::string> VideoTransaction::getParamsToUpdate() const {
    return {"boosters", "lives", "currency", "cbInventory", "cbProperties", "adOffer"};
}

void VideoTransaction::buy() {
    showWaitScreen();
    if (!VideoAdManager::getInstance().showVideoAdv(shell::ApplicationConfig::getInstance().userId(),
                                                    _currentItem->nameItem(),
                                                    {this, &VideoTransaction::videoHandler})) {
        Cc::logch(BILLING_CHANNEL, "show ad failed");
        cancelVideo(false);
    }
}

void VideoTransaction::videoHandler(const std::string& provider, bool watched) {
    if (!watched) {
        cancelVideo(true);
        return;
    }
    _provider = provider;
    // Made once for each watched video and sent unchanged with every retry, so that the checks
    // name the same viewing.
    _videoTransactionId = numberToText(TimeUtil::getUTCTime());
    checkVideoReward();
}

void VideoTransaction::checkVideoReward() {
    // Worked out anew on each call: with two awaited orders, the first continueVideo() lowers the
    // count to 1 and the check is postponed again; the second lowers it to 0 and the check is
    // sent.
    _isCheckPostponed = _awaitedOrders > 0;
    if (!_isCheckPostponed) {
        askServer(make<MethodCheckVideoReward>(_provider, _currentItem->nameItem(), _videoTransactionId),
                  {this, &VideoTransaction::onCheckVideoReward});
    }
}

void VideoTransaction::onCheckVideoReward(const Value& reply) {
    constexpr int mostChecks = 10;
    const Value& response = reply["response"];
    if (response.isNull()) {
        logErrorReply("claimVideoReward updating", reply);
        cancelVideo(false);
    } else if (response["completed"].asBool(true)) {
        FirebaseEventSender::eventVideoAD();
        CategoryInterface::buttonClickDialog("eventVideoViewed_" + _currentItem->nameItem());
        // The answer has brought the item already. Only one that was made offline has the player's other figures.
        _isRewarded = true;
        response["offline"].asBool() ? updateFromSuccessResponse(response) : updateUserCustomParams();
    } else if (++_triesVideo < mostChecks) {
        // The pauses are 1, 2 and so on up to 9 seconds, 45 in all; the tenth incomplete answer
        // ends the transaction.
        tween::Delayed::call(_triesVideo, this, &VideoTransaction::checkVideoReward);
    } else {
        Cc::errorch(BILLING_CHANNEL, "claimVideoReward used maxTries");
        cancelVideo(false);
    }
}

void VideoTransaction::failWithError() {
    if (_isRewarded) {
        updateFromSuccessResponse({});
    } else {
        BillingTransactionBase::failWithError();
    }
}

void VideoTransaction::cancelVideo(bool byPlayer) {
    if (byPlayer) {
        CategoryInterface::buttonClickDialog("eventVideoCanceled_" + _currentItem->nameItem());
    }
    Cc::logch(BILLING_CHANNEL, "cancelFreeCallback");
    callOnFail(byPlayer ? BillingFailure::CANCEL : BillingFailure::ERROR);
}

// Each call must be followed by one of the two callbacks, since only continueVideo() lowers the
// count again.
std::pair<BillingSuccessCallback, BillingFailCallback> VideoTransaction::waitForRealTransaction(
    const std::string& orderId) {
    Cc::logch(BILLING_CHANNEL, "order pending [" + orderId + "], waiting for real transaction");
    ++_awaitedOrders;
    return {{this, &VideoTransaction::onOrderSuccess}, {this, &VideoTransaction::onFail}};
}

void VideoTransaction::onOrderSuccess(const BillingApiSuccessData& data) {
    Cc::logch(BILLING_CHANNEL, "real transaction order success");
    hideWaitScreen();
    const Delegate<void()> onClose{this, &VideoTransaction::continueVideo};
    // If the dialog doesn't open, its closing can't resume the video, and a postponed check would
    // wait for ever.
    if (!openDialog(PURCHASE_SUCCESS_DIALOG, make<PurchaseSuccessWindowParams>(data.item, onClose), {.top = true})) {
        continueVideo();
    }
}

void VideoTransaction::onFail(std::string_view) {
    Cc::logch(BILLING_CHANNEL, "real transaction order fail");
    continueVideo();
}

void VideoTransaction::continueVideo() {
    Cc::logch(BILLING_CHANNEL, "dialog closed, continue video reward");
    showWaitScreen();
    // The count falls before the check, which reads it. When none was postponed, there is nothing
    // to catch up on.
    --_awaitedOrders;
    if (_isCheckPostponed) {
        checkVideoReward();
    }
}

}  // namespace game::player
