#pragma once

#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// Says that a purchase didn't go through, or that it is paid for and comes later. In that case it closes when the
/// purchase comes.
class PurchaseFailedDialog : public NoticeDialog {
public:
    explicit PurchaseFailedDialog(std::string templateName = "PopupPurchaseFailed");

private:
    void initialize() override;

    Hold _awaitingPurchase;
};

class PurchaseLifeFailedDialog : public PurchaseFailedDialog {
public:
    PurchaseLifeFailedDialog() : PurchaseFailedDialog("PopupPurchaseLifesFailed") {}
};

}  // namespace game::dialogs
