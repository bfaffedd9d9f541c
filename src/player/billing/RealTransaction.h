#pragma once

#include "player/billing/BillingTransactionBase.h"
#include "player/social/OrderEvent.h"

namespace game::player {

/// A purchase with real money, in the store or through a web network. The BillingApi hands it its order's events.
class RealTransaction : public BillingTransactionBase {
public:
    RealTransaction(Ref<BillingItem> item, Value params, BillingSuccessCallback onSuccess, BillingFailCallback onFail)
        : BillingTransactionBase(std::move(item), std::move(onSuccess), std::move(onFail)),
          _params(std::move(params)) {}

    void buy() override;

    /// Whether it has been started and its payment has neither gone through nor failed.
    bool isOpen() const { return _stage == Stage::Starting || _stage == Stage::Ordering; }
    /// The item is paid for already: the transaction waits for the verdict and opens no order box.
    void awaitOrder() { _stage = Stage::Ordering; }
    /// A store's purchase has been verified by then. The payment of a web network is polled for at the server.
    void onOrderSuccess(const OrderEvent& event, bool isStorePurchase);
    /// The payment was cancelled or has failed.
    void billingCancelEventHandler();

protected:
    virtual void openOrderBox();
    virtual void onStartRefused(const Value& error);
    /// Succeeds all the same if the device has credited the item: a failure would let the player pay again.
    void failWithError() override;

    bool _showsWaitScreenAfterPayment = false;

private:
    enum class Stage { Created, Starting, Ordering, Paid, Credited };

    void onBuyTransactionStarted(const Value& reply);
    void createCheckBilling();
    void onBillingReceived(const Value& reply);
    void offerRestart();

    Value _params;
    Stage _stage = Stage::Created;
    std::string _pSignedRequest;
    int _tries = 0;
};

}  // namespace game::player
