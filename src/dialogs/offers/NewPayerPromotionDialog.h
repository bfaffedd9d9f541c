#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "player/dialogs/rewardDialogs.h"
#include "widgets/rewards/RewardRow.h"
#include "widgets/shop/Purchase.h"

namespace game::dialogs {

/// The network's promotion for players who have never paid. Its parameters say what follows it.
class NewPayerPromotionDialog : public NoticeDialog {
public:
    NewPayerPromotionDialog()
        : NoticeDialog("PopupNewPlayerPromo", "newPayerPromotionDialog", "NewPayerPromotionDialog") {}

    void close() override;

private:
    void initialize() override;
    void onBuyClick();
    void successBuy(const player::BillingApiSuccessData& data);
    void failBuy(std::string_view /*reason*/) { _panelsFrozen.release(); }
    void cancelCloseWindow();
    void confirmCloseWindow();

    Ref<player::NewPayerPromotionWindowParams> _followUp;
    Ref<player::BillingItem> _item;
    widgets::RewardRow _rewards;
    widgets::Purchase _purchase;
    Hold _panelsFrozen;
};

}  // namespace game::dialogs
