#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "player/rewards/Reward.h"

namespace game::dialogs {

/// Shows what a purchase has brought, flies it to the panels and closes.
class PurchaseSuccessDialog : public NoticeDialog {
public:
    PurchaseSuccessDialog() : NoticeDialog("PopupPurchaseSuccess", "purchaseSuccessDialog", "PurchaseSuccessDialog") {}

    void close() override;

private:
    void initialize() override;
    void completeTweenOpen() override;
    void onContinueClick() { _isShownCoins ? close() : showCoins(); }
    void showCoins();

    player::Rewards _rewards;
    Delegate<void()> _callback;
    bool _isShownCoins = false;
};

}  // namespace game::dialogs
