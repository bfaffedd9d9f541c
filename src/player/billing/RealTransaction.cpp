/*
 * Takes a real-money purchase through its stages: Starting while the server is told of it,
 * Ordering while the payment is awaited, then Paid, and Credited for a store purchase. buy()
 * starts it, onBuyTransactionStarted() opens the order box, and the outcome comes in through
 * onOrderSuccess() or billingCancelEventHandler(). A store purchase then only refreshes the user's
 * data, while a web payment is polled at the server until it is completed. The stage decides
 * whether a start reply still counts and whether a timeout ends in success.
 */
#include "player/billing/RealTransaction.h"

#include <algorithm>

#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/billing/BillingApi.h"
#include "player/commands/BillingCommands.h"
#include "player/commands/Methods.h"
#include "player/dialogs/openDialog.h"
#include "player/social/SocialApi.h"
#include "player/store/MobileBillingApi.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

namespace {

constexpr int mostPaymentChecks = 200;
constexpr int longestPaymentCheckPause = 10;  // seconds
/// The payer type of a player who has begun a payment and never finished one.
constexpr int cancelledPaymentProfile = 31;

}  // namespace

void RealTransaction::buy() {
    if (BillingApi::getInstance().findOpenOrder(_currentItem->nameItem())) {
        callOnFail(BillingFailure::CANCEL);
        return;
    }
    // Set before the start is sent, because onBuyTransactionStarted() ignores a reply in any other
    // stage.
    _stage = Stage::Starting;
    // What is paid for already is ordered again as it was: the item may have been offered for more since.
    if (MobileBillingApi::getInstance().isPending(_currentItem->nameItem())) {
        _currentItem->restoreClientParams();
    }
    // The item's client parameters are laid over those given to the constructor and win where both
    // have a key.
    for (const auto& [key, value] : _currentItem->getClientParams().entries()) {
        _params.set(key, value);
    }

    net::ApiConnector& connector = net::ApiConnector::getInstance();
    const auto start = make<MethodBiliingStartTransaction>(_params);
    // This network's payment window has to open within the player's click.
    _showsWaitScreenAfterPayment = shell::PlatformInfo::getSocialPlatform() == "OK";
    // Here the next step runs at once with an empty reply, which has no "error" and so passes as
    // accepted; the server's own answer isn't read.
    if (_showsWaitScreenAfterPayment) {
        connector.call(start);
        onBuyTransactionStarted({});
    } else {
        showWaitScreen();
        connector.call(start, {this, &RealTransaction::onBuyTransactionStarted});
    }
}

void RealTransaction::onBuyTransactionStarted(const Value& reply) {
    // A reply that comes after the payment has gone through or the transaction has ended must not
    // open an order box.
    if (_stage != Stage::Starting || finished()) {
        return;
    }
    if (reply.has("error")) {
        onStartRefused(reply["error"]);
        return;
    }
    _stage = Stage::Ordering;
    // A payment that may still be pending needs the parameters saved for it, so they aren't
    // overwritten then.
    if (!MobileBillingApi::getInstance().mayBePending(_currentItem->nameItem())) {
        _currentItem->saveClientParams();
    }
    openOrderBox();
}

void RealTransaction::openOrderBox() {
    SocialApi::getInstance().showOrderBox(_currentItem->nameItem());
}

void RealTransaction::onStartRefused(const Value& error) {
    if (error["code"] == net::ApiErrorCodes::CANCELED) {
        Cc::logch(BILLING_CHANNEL, "cancelStartTransaction");
        callOnFail(BillingFailure::CANCEL);
    } else {
        Cc::errorch(BILLING_CHANNEL, "onBuyTransactionStarted error", error["message"]);
        callOnFail(BillingFailure::ERROR);
    }
}

void RealTransaction::onOrderSuccess(const OrderEvent& event, bool isStorePurchase) {
    _stage = Stage::Paid;
    Cc::logch(BILLING_CHANNEL, "order SUCCESS, id:" + event.orderId);
    Trackers::trackPurchase(*_currentItem);
    announce(BillingApi::BILLING_CONFIRM);
    if (_showsWaitScreenAfterPayment) {
        showWaitScreen();
    }
    if (isStorePurchase) {
        // This must precede the update: failWithError() reads the stage, and a timeout would
        // otherwise report a failure for an item the player has.
        _stage = Stage::Credited;
        updateUserCustomParams();
    } else {
        _pSignedRequest = event.signedRequest;
        createCheckBilling();
    }
}

void RealTransaction::failWithError() {
    if (_stage == Stage::Credited) {
        updateFromSuccessResponse({});
    } else {
        BillingTransactionBase::failWithError();
    }
}

void RealTransaction::createCheckBilling() {
    // The timeout covers one check at a time, since a reply stops the timer before the pause for
    // the next check begins.
    askServer(SocialApi::getInstance().createShopCheckPaymentMethod(_pSignedRequest),
              {this, &RealTransaction::onBillingReceived});
}

void RealTransaction::onBillingReceived(const Value& reply) {
    const Value& response = reply["response"];
    if (response.isNull()) {
        logErrorReply("onBillingReceived", reply);
        callOnFail(BillingFailure::ERROR);
    } else if (response["completed"].asBool(true)) {
        SocialApi::getInstance().confirmOrder(_currentItem->nameItem());
        BillingApi::getInstance().dispatchEvent(
            events::Event(BillingApi::ORDER_CREDITED, false, false, _currentItem->nameItem()));
        updateFromSuccessResponse(response);
    } else if (++_tries < mostPaymentChecks) {
        // The pause in seconds equals the number of tries up to the cap: 1, 2, 3 and so on to 10,
        // then 10 each time. The 199 pauses before the last check add up to 45 + 190 * 10 = 1945
        // seconds, not counting the replies' own time.
        tween::Delayed::call(std::min(_tries, longestPaymentCheckPause), this, &RealTransaction::createCheckBilling);
    } else {
        Cc::errorch(BILLING_CHANNEL, "onBillingReceived out of tries");
        offerRestart();
    }
}

// The player has paid but the credit isn't confirmed, so neither callback is called; the dialog
// leads to reloadPage() instead.
void RealTransaction::offerRestart() {
    using services::T;
    const auto params = make<shell::ErrorDialogWindowParams>();
    params->title = T::domainText("error", "title");
    params->message =
        T::domainText("error", shell::ApplicationConfig::getInstance().isMobile() ? "message_mob" : "message");
    params->callback = {&M3Repository::getInstance(), &M3Repository::reloadPage};
    hideWaitScreen();
    openDialog(shell::ERROR_DIALOG, params, {.top = true});
}

void RealTransaction::billingCancelEventHandler() {
    Cc::logch(BILLING_CHANNEL, "billingCancelEventHandler");
    net::ApiConnector::getInstance().call(Methods::billingCancelPayment());
    // A payment that only its check has failed for is tried again later, and then needs its parameters.
    if (!MobileBillingApi::getInstance().mayBePending(_currentItem->nameItem())) {
        _currentItem->clearCliendParams();
    }
    // Only a player marked as not having paid gets the new type; a payer keeps both profile types.
    if (User& user = User::instance(); user.isNotPayed()) {
        user.updateShopProfileType(cancelledPaymentProfile);
        user.updateProfileType(cancelledPaymentProfile);
    }
    FirebaseEventSender::cancelPayment(*_currentItem);
    // This comes last because it may let go of the transaction, whose item the lines above still
    // use.
    callOnFail(BillingFailure::CANCEL);
}

}  // namespace game::player
