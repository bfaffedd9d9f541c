#pragma once

#include "dialogs/bases/DialogWindowWithBilling.h"
#include "dialogs/map/StarsBlock.h"
#include "ui/elements/UIButton.h"
#include "widgets/shop/Purchase.h"

namespace game::dialogs {

/// The player lacks stars for a bonus location, and may go and earn them or buy the way in.
class NoStarsDialog : public DialogWindowWithBilling {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

private:
    void initialize() override;
    void completeTweenOpen() override;
    Ref<const match3::LocationData> parentLocation() const;
    void showOffer();

    void onBuy(display::Event& event);
    void onPaymentCredited(events::Event& event);
    void onSuccess(const player::BillingApiSuccessData& data);
    void onFail(std::string_view reason);
    void onStarsClick(display::Event& event);
    void onCloseClick(display::Event& /*event*/) { close(); }

    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfDescr = nullptr;
    display::TextField* _tfDescrBuy = nullptr;
    StarsBlock* _stars = nullptr;
    UIElement* _coinsBlock = nullptr;
    ui::UIButton* _buttonClose = nullptr;
    ui::UIButton* _buttonEpisode = nullptr;
    ui::UIButton* _buttonBuy = nullptr;

    /// Null while it can't be bought.
    Ref<player::BillingItem> _billingItem;
    widgets::Purchase _purchase;
    Hold _hearingPayments;
};

}  // namespace game::dialogs
