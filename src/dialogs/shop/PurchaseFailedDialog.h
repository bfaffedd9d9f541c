#pragma once

#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// Says that a purchase didn't go through.
class PurchaseFailedDialog : public NoticeDialog {
public:
    explicit PurchaseFailedDialog(std::string templateName = "PopupPurchaseFailed")
        : NoticeDialog(std::move(templateName), "purchaseFailedDialog", "PurchaseFailedDialog") {}

private:
    void initialize() override;
};

class PurchaseLifeFailedDialog : public PurchaseFailedDialog {
public:
    PurchaseLifeFailedDialog() : PurchaseFailedDialog("PopupPurchaseLifesFailed") {}
};

}  // namespace game::dialogs
