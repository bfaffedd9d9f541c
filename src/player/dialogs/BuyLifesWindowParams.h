#pragma once

#include "platform/base/Delegate.h"
#include "shell/dialogs/DialogKey.h"

namespace game::player {

class BillingItem;

class BuyLifesWindowParams : public Object {
public:
    explicit BuyLifesWindowParams(Delegate<void()> success = {}, Ref<BillingItem> restored = nullptr)
        : onSuccess(std::move(success)), restoreItem(std::move(restored)) {}

    Delegate<void()> onSuccess;
    /// Unlimited lives that were paid for in an earlier run and have just been credited.
    Ref<BillingItem> restoreItem;
};

inline constexpr shell::DialogKey<BuyLifesWindowParams> SHOP_LIFE_DIALOG{"ShopLifeTemplate"};
inline constexpr shell::DialogKey<BuyLifesWindowParams> PURCHASE_LIFE_SUCCESS_DIALOG{"PurchaseLifeSuccessTemplate"};
inline constexpr shell::DialogKey<> PURCHASE_LIFE_FAILED_DIALOG{"PurchaseLifeFailedTemplate"};

}  // namespace game::player
