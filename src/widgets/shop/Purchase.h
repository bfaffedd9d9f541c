#pragma once

#include "player/billing/BillingCallbacks.h"

namespace game::player {
class BillingTransactionBase;
}

namespace game::widgets {

/// The purchases of one dialog or tile, one at a time: a tap during a purchase does nothing, and the buttons work again
/// however it ends. A purchase outlives this object, and the player is credited even when no callback is left to hear.
class Purchase {
public:
    using Item = Ref<player::BillingItem>;

    bool isRunning() const;

    /// Each is the BillingApi's operation, and does nothing while a purchase runs or for a null item.
    void buy(const Item& item, player::BillingSuccessCallback onSuccess, player::BillingFailCallback onFail = {});
    void buyPayerPromotion(const Item& item, player::BillingSuccessCallback onSuccess,
                           player::BillingFailCallback onFail = {});
    /// A video that fails, and isn't cancelled by the player, opens the notice that there is none.
    void watchVideo(const Item& item, player::BillingSuccessCallback onSuccess);

    /// Ends the running purchase without a callback.
    void forceFinish();

private:
    Weak<player::BillingTransactionBase> _transaction;
};

}  // namespace game::widgets
