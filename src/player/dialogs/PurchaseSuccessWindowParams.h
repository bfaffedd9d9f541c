/*
 * Carries the billing item and the close callback to the dialog that ends a purchase.
 */
#pragma once

#include "shell/dialogs/DialogWindowParams.h"

namespace game::player {

// Declared only, as the item is just stored here; code that reads it must include its definition.
class BillingItem;

class PurchaseSuccessWindowParams : public shell::DialogWindowParams {
public:
    explicit PurchaseSuccessWindowParams(Ref<BillingItem> item, Delegate<void()> onClose = {})
        : DialogWindowParams(std::move(onClose)), billingItem(std::move(item)) {}

    Ref<BillingItem> billingItem;
};

inline constexpr shell::DialogKey<PurchaseSuccessWindowParams> PURCHASE_SUCCESS_DIALOG{"PurchaseSuccessTemplate"};
// A failed purchase takes the same parameters, in spite of the type's name.
inline constexpr shell::DialogKey<PurchaseSuccessWindowParams> PURCHASE_FAILED_DIALOG{"PurchaseFailedTemplate"};

}  // namespace game::player
