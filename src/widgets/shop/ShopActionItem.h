#pragma once

#include "player/billing/BillingAction.h"
#include "ui/elements/UIButton.h"
#include "widgets/rewards/RewardRow.h"
#include "widgets/shop/IShopItem.h"

namespace game::widgets {

/// The tile of the player's current sale. Its two chief rewards are large, and the others stand in a small grid.
class ShopActionItem : public IShopItem {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// A gift has a green button.
    explicit ShopActionItem(bool isGift = false) : _isGift(isGift) {}
    void construct() override;

    /// To be called once, with an action whose item exists.
    void showAction(const player::BillingAction& action);
    /// The same for the network's free gift to a player who has never paid.
    void showNewPayerPromotion(const Ref<player::BillingItem>& item);

protected:
    void onUIInitialized() override;
    virtual const char* getMainItem() const { return player::RewardNames::UNLIMITED_LIVES; }
    virtual const char* getSecondaryItem() const { return player::RewardNames::COINS; }

private:
    void showRewards();
    void showPrice(const std::string& price, const std::string& bubble, const std::string& oldPrice);
    void onButtonClick(display::Event& /*event*/) { _callback(_itemInfo->nameItem()); }

    bool _isGift;
    Ref<player::BillingItem> _itemInfo;
    ui::UISecurityButton* _buttonBuy = nullptr;
    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfDescr = nullptr;
    DisplayObject* _iconPlus = nullptr;
    UIElement* _bubbleSale = nullptr;
    UIElement* _oldPriceBlock = nullptr;
    DisplayObjectContainer* _containerLifeCoins = nullptr;
    DisplayObjectContainer* _containerSaleItems = nullptr;
    RewardRow _chiefRewards;
    RewardRow _otherRewards;
};

}  // namespace game::widgets
