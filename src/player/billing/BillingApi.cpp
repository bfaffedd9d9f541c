/*
 * Runs purchases as transactions and turns the store's order events into credits on the device and
 * messages to those transactions. The buy methods build a transaction and pass it to
 * startTransaction(), which lists it in _activeTransactions until transactionFinished() takes it
 * off. An order event finds its transaction through findOpenOrder(); for a pending or successful
 * one, adoptOrder() makes a listening transaction if none is open. Payments left over from earlier
 * are bought again by checkForNotFinishedPurchaes(), one at a time, as its success callback calls
 * it for the next.
 */
#include "player/billing/BillingApi.h"

#include <algorithm>

#include "match3/statistics/CategoryLevels.h"
#include "net/ApiConnector.h"
#include "platform/base/Log.h"
#include "platform/context/AppContext.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/eventValues.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/billing/BillingAction.h"
#include "player/billing/BillingItemManager.h"
#include "player/billing/IngameTransaction.h"
#include "player/billing/NewPlayerPromotionTransaction.h"
#include "player/billing/VideoTransaction.h"
#include "player/billing/creditPurchase.h"
#include "player/dialogs/BuyLifesWindowParams.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/offline/LocalGameManager.h"
#include "player/social/SocialApi.h"
#include "player/store/MobileBillingApi.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

namespace {

// Has a side effect: the item is handed to CategoryPayments, so call this only for a purchase that
// is about to start. The level values are a snapshot of that moment.
Value getTransactionParams(const BillingItem& item) {
    CategoryPayments::getInstance().setItem(item);
    const Analytics& analytics = Analytics::getInstance();
    return Value::map({{"item", item.nameItem()},
                       {"state", M3Repository::getInstance().getCurrentStateName()},
                       {"goal", decimalValue(analytics.levelStatistics->getProgressRound())},
                       {"level", analytics.levelStatistics->currentLevel},
                       {"attempt", analytics.sessionProgress.currentAttempt}});
}

/// Gives the player a paid item without waiting for the server's figures, which may not arrive in this run.
void creditOnDevice(BillingItem& item, const std::string& paymentId) {
    // Has to precede the credit, which reads the client parameters. After a restart the item is
    // built from its record alone and carries none.
    item.restoreClientParams();
    creditPurchase(item, paymentId, item.getClientParams());
    // Comes straight after the credit, so that an exception in the steps below can't prevent it.
    LocalGameManager::getInstance().flushAndWait();

    // The changes are gathered in the form of a server reply, so that User::updateData() can take
    // them in like a real one.
    Value credited = Value::map();
    LocalGameManager::getInstance().addCommonDataToEmulatedResponse(credited);
    // Only an action that sells this very item is marked for removal; one for another item stays.
    if (User::instance().billingAction()->item() == item.nameItem()) {
        credited.set("removeBillingAction", true);
    }
    if (const Value opened = openBoughtBonusLocation(item, item.getClientParams()); opened.isMap()) {
        credited.set("rewardBonusLocation", opened);
    }
    User::instance().updateData(credited.clone());
}

}  // namespace

BillingApi& BillingApi::getInstance() {
    return context::AppContext::get<BillingApi>();
}

void BillingApi::construct() {
    SocialApi& social = SocialApi::getInstance();
    // Cancelled and failed orders share a handler that passes no event on, so a transaction can't
    // tell the two apart.
    social.addEventListener(OrderEvent::ORDER_PENDING, {this, &BillingApi::onOrderPending});
    social.addEventListener(OrderEvent::ORDER_SUCCESS, {this, &BillingApi::onOrderSuccess});
    social.addEventListener(OrderEvent::ORDER_CANCELED, {this, &BillingApi::onOrderNotPaid});
    social.addEventListener(OrderEvent::ORDER_ERROR, {this, &BillingApi::onOrderNotPaid});
}

void BillingApi::dispose() {
    // The member is emptied before the loop, because a transaction that ends may call
    // transactionFinished(), which erases from _activeTransactions and would invalidate the
    // iteration. The moved list also keeps the transactions alive until the loop is over.
    for (const Ref<BillingTransactionBase>& transaction : std::exchange(_activeTransactions, {})) {
        transaction->forceFinish();
    }
}

Ref<BillingTransactionBase> BillingApi::buy(const Ref<BillingItem>& item, BillingSuccessCallback onSuccess,
                                            BillingFailCallback onFail) {
    Cc::logch(BILLING_CHANNEL, "buy " + item->nameItem());
    if (item->isRealPayment()) {
        return startTransaction(make<RealTransaction>(item, getTransactionParams(*item), onSuccess, onFail));
    }
    return startTransaction(make<IngameTransaction>(item, getTransactionParams(*item), onSuccess, onFail));
}

Ref<BillingTransactionBase> BillingApi::buyPayerPromotion(const Ref<BillingItem>& item,
                                                          BillingSuccessCallback onSuccess,
                                                          BillingFailCallback onFail) {
    Cc::logch(BILLING_CHANNEL, "buy payer promotion " + item->nameItem());
    return startTransaction(make<NewPlayerPromotionTransaction>(item, getTransactionParams(*item), onSuccess, onFail));
}

Ref<BillingTransactionBase> BillingApi::buyVideoItem(const Ref<BillingItem>& item, BillingSuccessCallback onSuccess,
                                                     BillingFailCallback onFail) {
    Cc::logch(BILLING_CHANNEL, "buy video " + item->nameItem());
    // The closure holds copies of the item and the callbacks, since it can run after this call has
    // returned. It goes through buyVideoItem() again, so the connection is checked again. The
    // caller already has null by then and hears of that later transaction through the callbacks
    // alone.
    if (ConnectDialog::showIfOffline(
            Delegate<void()>::closure(this, [=, this] { buyVideoItem(item, onSuccess, onFail); }))) {
        return nullptr;
    }
    return startTransaction(make<VideoTransaction>(item, onSuccess, onFail));
}

Ref<BillingTransactionBase> BillingApi::startTransaction(Ref<BillingTransactionBase> transaction) {
    // Listed before buy() runs, so that an order event or a transactionFinished() that comes
    // during the call finds it there.
    _activeTransactions.push_back(transaction);
    // A cost that no checker can read throws; the caller still has to hear of the end.
    if (!log::contained(BILLING_CHANNEL, [&] { transaction->buy(); })) {
        transaction->callOnFail(BillingFailure::ERROR);
    }
    // The transaction may already have ended here, so a callback can reach the caller before this
    // result does.
    return transaction;
}

void BillingApi::transactionFinished(const BillingTransactionBase& transaction) {
    // The name is read before the erase, which may drop the last reference and destroy the
    // transaction. The search goes by address, so a second transaction for the same item stays
    // listed.
    _lastItem = transaction.billingItem()->nameItem();
    std::erase_if(_activeTransactions, [&](const auto& active) { return active.get() == &transaction; });
}

bool BillingApi::isLastPurchasePaid() const {
    // The name comes from transactionFinished() alone, so a purchase that is still running doesn't
    // affect the answer.
    return MobileBillingApi::getInstance().isPending(_lastItem);
}

// Order events.

Ref<RealTransaction> BillingApi::findOpenOrder(std::string_view orderId) const {
    // With open orders for "a" and "b", in that order, the id "b" gives the second. An id "x" that
    // the catalogue lacks switches the name check off and gives the first.
    const bool namesItem = BillingItemManager::getInstance().getItemById(orderId) != nullptr;
    for (const Ref<BillingTransactionBase>& transaction : _activeTransactions) {
        const auto order = std::dynamic_pointer_cast<RealTransaction>(transaction);
        if (order && order->isOpen() && (!namesItem || order->billingItem()->nameItem() == orderId)) {
            return order;
        }
    }
    return nullptr;
}

/// The open order of the item. For a payment that no caller waits for, a transaction is made that only listens.
Ref<RealTransaction> BillingApi::adoptOrder(const std::string& orderId) {
    const Ref<BillingItem> item = BillingItemManager::getInstance().getItemById(orderId);
    // An open order keeps its own callbacks. Without a catalogue item no transaction can be built,
    // so the result is whatever was found, perhaps null.
    if (Ref<RealTransaction> open = findOpenOrder(orderId); open || !item) {
        return open;
    }
    BillingSuccessCallback onSuccess{this, &BillingApi::onSuccesNotFinished};
    BillingFailCallback onFail{this, &BillingApi::onFailNotFinished};
    // A running video transaction supplies both callbacks in place of the defaults, so its caller
    // hears of this payment. Only the first one is asked.
    for (const Ref<BillingTransactionBase>& transaction : _activeTransactions) {
        if (const auto video = std::dynamic_pointer_cast<VideoTransaction>(transaction)) {
            std::tie(onSuccess, onFail) = video->waitForRealTransaction(orderId);
            break;
        }
    }
    const auto order = make<RealTransaction>(item, Value::map(), onSuccess, onFail);
    // Listed by hand and not through startTransaction(), which would call buy() and so begin a
    // purchase instead of waiting for this one.
    _activeTransactions.push_back(order);
    order->awaitOrder();
    return order;
}

void BillingApi::onOrderPending(OrderEvent& event) {
    if (const Ref<RealTransaction> order = adoptOrder(event.orderId)) {
        // For an order that was just adopted this is the second awaitOrder() call, so that method
        // must bear being repeated.
        order->awaitOrder();
    }
}

void BillingApi::onOrderSuccess(OrderEvent& event) {
    const Ref<BillingItem> item = BillingItemManager::getInstance().getItemById(event.orderId);
    // False on the web and for an id that names no catalogue item; then nothing is credited here
    // and the transaction is told so by the flag.
    const bool isStorePurchase = item && shell::ApplicationConfig::getInstance().isMobile();
    if (isStorePurchase) {
        // Should this fail, the server still has the credit, and the transaction reads it from there.
        log::contained(BILLING_CHANNEL, [&] { creditOnDevice(*item, event.paymentId); });
        // Sent even if the credit above threw, since log::contained() keeps the exception from
        // leaving. Listeners hear of it before the transaction does.
        dispatchEvent(events::Event(ORDER_CREDITED, false, false, item->nameItem()));
    }
    if (const Ref<RealTransaction> order = adoptOrder(event.orderId)) {
        order->onOrderSuccess(event, isStorePurchase);
    }
}

void BillingApi::onOrderNotPaid(OrderEvent& event) {
    // Only looks for an order and adopts none: a payment that failed with no transaction open has
    // nobody to inform.
    if (const Ref<RealTransaction> order = findOpenOrder(event.orderId)) {
        order->billingCancelEventHandler();
    }
}

// Unfinished purchases.

void BillingApi::checkForNotFinishedPurchaes() {
    SocialApi& social = SocialApi::getInstance();
    // Nothing is scheduled for when the connection returns; the check has to be called again.
    if (!net::ApiConnector::getInstance().online()) {
        return;
    }
    if (!social.isBillingReady()) {
        social.addEventListener(events::Event::COMPLETE, {this, &BillingApi::onBillingApiInit});
        return;
    }
    const std::vector<Ref<BillingItem>> items = social.getNotFinishedItems();
    // Only the first item is looked at. While its order is open the others wait too, so an order
    // isn't started twice.
    if (items.empty() || findOpenOrder(items.front()->nameItem())) {
        return;
    }
    if (shell::IDialogManager* const dialogs = findDialogManager()) {
        dialogs->closeAll();
    }
    // Success leads back to this check for the next item. Failure is only logged and ends the
    // chain until the check is called from elsewhere.
    buy(items.front(), {this, &BillingApi::onSuccesNotFinished}, {this, &BillingApi::onFailNotFinished});
}

void BillingApi::onBillingApiInit(events::Event&) {
    // Removed before the check, not after it: if billing is still not ready, the check adds this
    // same listener again, and a later removal would drop it.
    SocialApi::getInstance().removeEventListener(events::Event::COMPLETE, {this, &BillingApi::onBillingApiInit});
    checkForNotFinishedPurchaes();
}

void BillingApi::onSuccesNotFinished(const BillingApiSuccessData& data) {
    // The first screen would close the dialog at once, or nobody would see it behind the loading.
    if (!M3Repository::getInstance().isCurrentStateInitialized()) {
        // The data is captured by value, because the reference is no longer valid when the delayed
        // call runs. Each delayed call tests the state again, and the next unfinished payment
        // waits as well.
        tween::Delayed::call(1, this, [this, data] { onSuccesNotFinished(data); });
        return;
    }
    const Ref<BillingItem>& item = data.item;
    if (item->type() == BillingItem::ShopType::Coins && item->count() > 0) {
        FirebaseEventSender::earnCoins("shop", item->count());
    }
    // Matches a part of the name, so variants of the offer with a prefix or suffix count too. It
    // is tested first and so wins over a bonus location in the same item.
    if (item->nameItem().find(BillingItemManager::UNLIMITED_LIVES_OFFER) != std::string::npos) {
        openDialog(SHOP_LIFE_DIALOG, make<BuyLifesWindowParams>(nullptr, item));
    } else if (item->hasReward(BONUS_LOCATION_PARAM)) {
        openDialog(BONUS_LOCATION_OPEN_DIALOG, make<BonusLocationOpenDialogParams>(nullptr), {.top = true});
    } else {
        openDialog(PURCHASE_SUCCESS_DIALOG, make<PurchaseSuccessWindowParams>(item), {.top = true});
    }
    checkForNotFinishedPurchaes();
}

void BillingApi::onFailNotFinished(std::string_view reason) {
    Cc::errorch(BILLING_CHANNEL, "ERROR ! Can't finish non finished transaction " + std::string(reason));
}

}  // namespace game::player
