#pragma once

#include "dialogs/bases/DialogWindowWithBilling.h"
#include "dialogs/offers/OfferRewards.h"
#include "player/billing/BillingAction.h"
#include "ui/elements/UIButton.h"
#include "widgets/shop/Purchase.h"
#include "widgets/time/Countdown.h"

namespace game::dialogs {

/// Sells the item of the player's current sale, with the texts and the picture of the sale's season.
class ActionManyStatesDialog : public DialogWindowWithBilling {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void close() override;
    void dispose() override;

protected:
    /// The name of the sale's text domain and of its folder of pictures.
    virtual std::string season() const;
    /// How many of the three stage pictures are shown.
    virtual int stage() const { return _actionBillingItem->stage(); }

private:
    void initialize() override;
    void completeTweenOpen() override;
    void showStages(int count) const;
    void setContent();
    void setTimeEnded();

    void onBuyClick();
    void onBillingConfirm(events::Event& event);
    void successBuy(const player::BillingApiSuccessData& data);
    void failBuy(std::string_view reason);

    Ref<player::BillingAction> _action;
    Ref<player::BillingItem> _actionBillingItem;
    OfferRewards _rewards;
    widgets::Purchase _purchase;
    bool _isBought = false;
    Ref<widgets::Countdown> _countdown;
    Hold _hearingPayments;
    Hold _panelsFrozen;

    ui::UIButton* _buttonClose = nullptr;
    ui::UISecurityButton* _buttonBuy = nullptr;
    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfSaleDescr = nullptr;
    display::TextField* _tfTimer = nullptr;
    display::TextField* _tfOldPrice = nullptr;
    display::TextField* _tfNewPrice = nullptr;
    DisplayObject* _timerBlock = nullptr;
    DisplayObject* _oldPriceBlock = nullptr;
    DisplayObject* _saleBadge = nullptr;
    DisplayObject* _saleBadgeShort = nullptr;
    DisplayObjectContainer* _containerLifeCoins = nullptr;
    DisplayObjectContainer* _containerSaleItems = nullptr;
    DisplayObjectContainer* _containerSaleStage = nullptr;
};

/// The same for the sales that belong to no season.
class UniversalActionDialog : public ActionManyStatesDialog {
protected:
    std::string season() const override;
    int stage() const override { return 1; }
};

}  // namespace game::dialogs
