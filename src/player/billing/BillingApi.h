// The one entry for every purchase: with coins, with real money, or by watching a video.
//
// A real-money purchase goes: "billing.startTransaction", the store's payment, the server's check of the receipt, the
// credit on the device, the store's confirmation, "user.getCustomParams", the callback. The game may end at any of
// these steps. The store then reports the payment again in the next run, where no caller waits for it. So it is the
// BillingApi that hears the order events and credits, each payment once (see creditPurchase.h); transactions only
// inform callers.
#pragma once

#include <vector>

#include "platform/events/EventDispatcher.h"
#include "player/billing/BillingCallbacks.h"

namespace game::player {

class BillingTransactionBase;
class OrderEvent;
class RealTransaction;

class BillingApi : public events::EventDispatcher {
public:
    /// Dispatched here, with the item's name, when a real-money payment has been accepted, whoever started it.
    static constexpr const char* ORDER_CREDITED = "orderCredited";

    // Dispatched on the application's shared dispatcher, for the analytics.
    static constexpr const char* BILLING_CANCEL = "billingCancel";
    static constexpr const char* BILLING_FAIL = "billingFail";
    static constexpr const char* BILLING_CONFIRM = "billingConfirm";  ///< a payment has gone through
    static constexpr const char* BILLING_SUCCESS = "billingSuccess";  ///< a payment's or a video's reward has arrived
    static constexpr const char* BILLING_SERVER = "billingServer";    ///< a purchase with coins was accepted

    static BillingApi& getInstance();

    void construct() override;
    /// Ends all transactions without a word to their callers.
    void dispose() override;

    /// Pays with real money or with coins, as the item says. While an order of the same real-money item is open, the
    /// new one fails with "cancel".
    Ref<BillingTransactionBase> buy(const Ref<BillingItem>& item, BillingSuccessCallback onSuccess = {},
                                    BillingFailCallback onFail = {});
    /// Only web networks sell it. Elsewhere the transaction waits until its dialog calls forceFinish().
    Ref<BillingTransactionBase> buyPayerPromotion(const Ref<BillingItem>& item, BillingSuccessCallback onSuccess,
                                                  BillingFailCallback onFail);
    /// Offline the connect dialog opens instead, neither callback is called, and the result is null.
    Ref<BillingTransactionBase> buyVideoItem(const Ref<BillingItem>& item, BillingSuccessCallback onSuccess,
                                             BillingFailCallback onFail);

    /// Completes, one after the other, the payments whose check has failed earlier. Called when the map or the coin
    /// shop opens.
    void checkForNotFinishedPurchaes();

    bool hasActiveTransactions() const { return !_activeTransactions.empty(); }
    /// Whether the purchase that ended last is paid for, and waits for the server's confirmation.
    bool isLastPurchasePaid() const;
    const std::string& lastPurchase() const { return _lastItem; }

    // For transactions.

    void transactionFinished(const BillingTransactionBase& transaction);
    /// The first transaction that waits for the order events of this item, or null. An id that names no catalogue item
    /// belongs to any of them.
    Ref<RealTransaction> findOpenOrder(std::string_view orderId) const;

private:
    Ref<BillingTransactionBase> startTransaction(Ref<BillingTransactionBase> transaction);
    Ref<RealTransaction> adoptOrder(const std::string& orderId);

    void onOrderPending(OrderEvent& event);
    void onOrderSuccess(OrderEvent& event);
    void onOrderNotPaid(OrderEvent& event);
    void onBillingApiInit(events::Event& event);
    void onSuccesNotFinished(const BillingApiSuccessData& data);
    void onFailNotFinished(std::string_view reason);

    std::vector<Ref<BillingTransactionBase>> _activeTransactions;
    std::string _lastItem;
};

}  // namespace game::player
