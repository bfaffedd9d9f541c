#pragma once

#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// Says that a purchase didn't go through, or that it is paid for and comes later.
class PurchaseFailedDialog : public NoticeDialog {
public:
    explicit PurchaseFailedDialog(std::string templateName = "PopupPurchaseFailed");

private:
    void initialize() override;
};

class PurchaseLifeFailedDialog : public PurchaseFailedDialog {
public:
    PurchaseLifeFailedDialog() : PurchaseFailedDialog("PopupPurchaseLifesFailed") {}
};

}  // namespace game::dialogs
