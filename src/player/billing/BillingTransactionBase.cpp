/*
 * Carries a purchase from its server calls to its single end. A subclass asks the server through
 * askServer(), and the reply, a timeout or a cancellation leads to callOnSuccess() or
 * callOnFail(). Both check _finished and set it through forceFinish(), so the first to come wins
 * and later ones do nothing. updateUserCustomParams() adds a round that reads the changed user
 * data before success.
 */
#include "player/billing/BillingTransactionBase.h"

#include <fmt/format.h>

#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/billing/BillingApi.h"
#include "player/commands/Methods.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/openDialog.h"

namespace game::player {

void BillingTransactionBase::forceFinish() {
    // The flag goes up first, so that a callOnSuccess() or callOnFail() made from within the calls
    // below returns at once.
    _finished = true;
    hideWaitScreen();
    BillingApi::getInstance().transactionFinished(*this);
}

void BillingTransactionBase::callOnSuccess(const Value& response) {
    if (_finished) {
        return;
    }
    // BillingApi may drop its reference once it hears of the end; this one keeps the object alive
    // until the callback has returned.
    const Ref<Object> keptForCallback = shared_from_this();
    forceFinish();
    _onSuccess({_currentItem, Value(response["rewardsList"])});
}

void BillingTransactionBase::callOnFail(std::string_view reason) {
    if (_finished) {
        return;
    }
    const Ref<Object> keptForCallback = shared_from_this();
    forceFinish();
    // Other reasons, such as COINS_CANCEL, raise no event and reach only the callback.
    if (reason == BillingFailure::CANCEL) {
        Cc::logch(BILLING_CHANNEL, "order canceled");
        announce(BillingApi::BILLING_CANCEL);
    } else if (reason == BillingFailure::ERROR) {
        Cc::errorch(BILLING_CHANNEL, "order failed");
        announce(BillingApi::BILLING_FAIL);
    }
    _onFail(reason);
}

void BillingTransactionBase::showWaitScreen(shell::WaitScreen look) {
    if (!_finished) {
        _waitScreen = holdWaitScreen(look);
    }
}

void BillingTransactionBase::announce(const char* billingEvent) {
    M3Repository::getInstance().eventDispatcher().dispatchEvent(events::Event(billingEvent));
}

void BillingTransactionBase::logErrorReply(std::string_view what, const Value& reply) {
    Cc::errorch(BILLING_CHANNEL,
                fmt::format("{} error: '{}':{}", what, reply["error"].toText(), reply["error"]["message"].asString()));
}

void BillingTransactionBase::askServer(const Ref<net::Method>& method, net::ReplyCallback onReply) {
    // The timer is set before the call, so that a reply given within call() can already stop it.
    tween::Delayed::call(REPLY_TIMEOUT, this, &BillingTransactionBase::failWithError);
    const auto inTime = [this, onReply](const Value& reply) {
        tween::Delayed::killCallsTo(this, &BillingTransactionBase::failWithError);
        // A reply that comes after the timeout has ended the transaction is dropped here.
        if (!_finished) {
            onReply(reply);
        }
    };
    net::ApiConnector::getInstance().call(method, net::ReplyCallback::closure(this, inTime));
}

void BillingTransactionBase::updateUserCustomParams() {
    askServer(Methods::makeUserUpdate(getParamsToUpdate()), {this, &BillingTransactionBase::onUserUpdated});
}

void BillingTransactionBase::onUserUpdated(const Value& reply) {
    if (reply["response"].isMap()) {
        updateFromSuccessResponse(reply["response"]);
        return;
    }
    logErrorReply("booster updating", reply);
    hideWaitScreen();
    const bool canRetry =
        reply["error"]["code"] == net::ApiErrorCodes::OFFLINE && !isDialogOpen(shell::ERROR_DIALOG.id);
    // When show() answers false, the transaction ends here instead of waiting for the dialog's
    // callbacks.
    if (!canRetry || !ConnectDialog::show({this, &BillingTransactionBase::updateUserCustomParams},
                                          {this, &BillingTransactionBase::failWithError})) {
        failWithError();
    }
}

void BillingTransactionBase::updateFromSuccessResponse(const Value& response) {
    announce(BillingApi::BILLING_SUCCESS);
    Cc::logch(BILLING_CHANNEL, "billingSuccessEventHandler");
    callOnSuccess(response);
}

}  // namespace game::player
