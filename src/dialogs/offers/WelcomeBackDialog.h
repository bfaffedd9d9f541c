#pragma once

#include "dialogs/bases/DialogWindowWithBilling.h"
#include "dialogs/offers/OfferRewards.h"
#include "player/dialogs/rewardDialogs.h"
#include "ui/elements/UIButton.h"
#include "widgets/shop/Purchase.h"

namespace game::dialogs {

/// Presents one of the server's special offers: a gift of unlimited lives, a free pack, or a pack at a reduced price.
/// Closing a free offer claims it.
class WelcomeBackDialog : public DialogWindowWithBilling {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

private:
    enum class Type { LivesGift, FreePack, PaidPack };

    static Type checkType(const player::BillingItem& item);

    void initialize() override;
    std::string offerText(std::string_view prefix) const;
    void setLivesState();
    void setPackState();

    void claim();
    void onClaimResponse(bool isGranted);
    void getSale();
    void onBought(const player::BillingApiSuccessData& /*data*/) { showRewards(/*areCounted=*/true); }
    void failBuy(std::string_view reason);
    /// `areCounted`: the player has the rewards already, so the panels subtract them while they fly.
    void showRewards(bool areCounted = false);
    void onCloseClick();
    void closeDialog();

    Ref<player::BillingAction> _action;
    Ref<player::BillingItem> _item;
    Type _type = Type::FreePack;
    bool _alreadyGetGift = false;  ///< a claim has been tried
    bool _isTaking = false;        ///< a claim is under way, or the rewards are the player's
    OfferRewards _rewards;
    widgets::Purchase _purchase;

    display::TextField* _tfTitle = nullptr;
    ui::UIButton* _buttonClose = nullptr;
    ui::UIElement* _cornerRibbon = nullptr;
    ui::UIElement* _giftBlock = nullptr;
    DisplayObject* _heartIcon = nullptr;
    ui::UIButton* _buttonGet = nullptr;
    ui::UIElement* _saleBlock = nullptr;
    DisplayObjectContainer* _containerSaleLivesCoins = nullptr;
    DisplayObjectContainer* _containerSaleItems = nullptr;
    DisplayObject* _oldPriceBlock = nullptr;
    ui::UIButton* _buttonBuy = nullptr;
    ui::UIButton* _buttonSaleGet = nullptr;
};

}  // namespace game::dialogs
