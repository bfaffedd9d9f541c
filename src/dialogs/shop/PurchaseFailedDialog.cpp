#include "dialogs/shop/PurchaseFailedDialog.h"

#include "dialogs/shop/showFarmMoneyPicture.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"

namespace game::dialogs {

void PurchaseFailedDialog::initialize() {
    translate("MainBgPopup.tfTitle", "txtTitle");
    translate("tfDescr.tfDescr", "txtLabel");
    setTfText("PopupCanvas.tfCount.tfCount", "+0");
    wireButton("ButtonClose");
    wireButton("ButtonContinue", "btnOk");
    if (const auto purchase = std::dynamic_pointer_cast<player::PurchaseSuccessWindowParams>(_params)) {
        showFarmMoneyPicture(purchase->billingItem.get(), getElement("PopupCanvas.CoinsPackImage_4"));
    }
}

}  // namespace game::dialogs
