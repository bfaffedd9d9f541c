#pragma once

#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// Follows a purchase of unlimited lives: their heart flies to the lives panel, and the dialog closes. Then the opener
/// of the lives shop is called, if the player has a life.
class PurchaseLifeSuccessDialog : public NoticeDialog {
public:
    PurchaseLifeSuccessDialog()
        : NoticeDialog("PopupPurchaseLifesSuccess", "purchaseLifesSuccess", "PurchaseSuccessLifeDialog") {}

private:
    void initialize() override;
    void completeTweenOpen() override;
    void completeTweenClose() override;
};

}  // namespace game::dialogs
