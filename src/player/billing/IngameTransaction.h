#pragma once

#include "player/billing/BillingTransactionBase.h"

namespace game::player {

/// A purchase with coins, or with whatever the item's "buy" action costs. It is answered on the device.
class IngameTransaction : public BillingTransactionBase {
public:
    IngameTransaction(Ref<BillingItem> item, Value params, BillingSuccessCallback onSuccess, BillingFailCallback onFail)
        : BillingTransactionBase(std::move(item), std::move(onSuccess), std::move(onFail)),
          _params(std::move(params)) {}

    void buy() override;

private:
    /// When the player can't pay, it opens the dialog that says so and sees to the transaction's end.
    bool checkEnoughtResources();
    void closeShopCallback(bool bought, const Ref<BillingItem>& item);
    void serverCallback(const Value& reply);

    Value _params;
};

}  // namespace game::player
