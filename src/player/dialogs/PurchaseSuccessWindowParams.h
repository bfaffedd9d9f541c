#pragma once

#include "platform/base/Delegate.h"
#include "shell/dialogs/DialogKey.h"

namespace game::player {

class BillingItem;

class PurchaseSuccessWindowParams : public Object {
public:
    explicit PurchaseSuccessWindowParams(Ref<BillingItem> item, Delegate<void()> onClose = {})
        : billingItem(std::move(item)), callback(std::move(onClose)) {}

    Ref<BillingItem> billingItem;
    Delegate<void()> callback;
};

inline constexpr shell::DialogKey<PurchaseSuccessWindowParams> PURCHASE_SUCCESS_DIALOG{"PurchaseSuccessTemplate"};
inline constexpr shell::DialogKey<PurchaseSuccessWindowParams> PURCHASE_FAILED_DIALOG{"PurchaseFailedTemplate"};

}  // namespace game::player
