/*
 * Gives one dialog two forms, chosen by whether billing reports the last purchase as paid. The
 * paid form has its own template and texts and listens for the order to be credited; the other
 * uses the template passed to the constructor.
 */
#include "dialogs/shop/PurchaseFailedDialog.h"

#include "dialogs/shop/showFarmMoneyPicture.h"
#include "player/billing/BillingApi.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"

namespace game::dialogs {

namespace {

bool isPaid() {
    return player::BillingApi::getInstance().isLastPurchasePaid();
}

}  // namespace

PurchaseFailedDialog::PurchaseFailedDialog(std::string templateName)
    : NoticeDialog(isPaid() ? "PopupPurchasePaid" : std::move(templateName), "purchaseFailedDialog",
                   "PurchaseFailedDialog") {}

void PurchaseFailedDialog::initialize() {
    translate("MainBgPopup.tfTitle", isPaid() ? "txtTitlePaid" : "txtTitle");
    translate("tfDescr.tfDescr", isPaid() ? "txtLabelPaid" : "txtLabel");
    if (isPaid()) {
        player::BillingApi& billing = player::BillingApi::getInstance();
        // The awaited purchase is captured now, since lastPurchase() can change later. Credits for
        // other orders don't close the dialog.
        const auto onCredited = [this, awaited = billing.lastPurchase()](const events::Event& event) {
            if (event.data() == awaited) {
                close();
            }
        };
        _awaitingPurchase =
            billing.listen(player::BillingApi::ORDER_CREDITED, events::Listener::closure(this, onCredited));
    }
    setTfText("PopupCanvas.tfCount.tfCount", "+0");
    wireButton("ButtonClose");
    wireButton("ButtonContinue", "btnOk");
    // A sale's cancel opens this dialog with null parameters; the cast then gives null and the
    // template's picture stays.
    if (const auto purchase = std::dynamic_pointer_cast<player::PurchaseSuccessWindowParams>(_params)) {
        showFarmMoneyPicture(purchase->billingItem.get(), getElement("PopupCanvas.CoinsPackImage_4"));
    }
}

}  // namespace game::dialogs
