#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "widgets/shop/Purchase.h"

namespace game::dialogs {

/// Tells that the unlimited lives have run out, and offers them again.
class UnlimitedLifeExpiredDialog : public NoticeDialog {
public:
    UnlimitedLifeExpiredDialog() : NoticeDialog("PopupUnlimLivesExpired", "unlimitedLifeExpired") {}

    bool onEscapeButtonClicked() override;

private:
    void initialize() override;
    void onBuyUnlimitedClick();
    void onFail(std::string_view reason);
    void onBought(const player::BillingApiSuccessData& data);
    void onCloseClick();

    Ref<player::BillingItem> _unlimitedLivesBillingItem;
    widgets::Purchase _purchase;
};

}  // namespace game::dialogs
