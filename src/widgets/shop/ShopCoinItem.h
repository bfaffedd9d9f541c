#pragma once

#include "platform/tween/Tween.h"
#include "player/billing/BillingItem.h"
#include "widgets/shop/ShopItem.h"

namespace game::widgets {

/// What every look of a coin pack has: the pack's picture and its number of coins.
class CoinPackLook : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void show(const std::string& picture, int coins);

private:
    DisplayObjectContainer* _coinsContainer = nullptr;
    display::TextField* _tfCountCoins = nullptr;
};

/// A pack of coins for real money. It shows one of four looks: plain coins, coins with unlimited lives, or the sale
/// for a player who has never paid, as extra coins on a phone and as a lower price in a browser.
class ShopCoinItem : public IShopItem {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

    /// To be called once. The index, from 1, selects the pack's name and picture; the discount is measured against
    /// the standard pack, which may be null.
    virtual void setContent(const Ref<player::BillingItem>& item, int index,
                            const player::BillingItem* standartPriceItem);
    void setSaleVisible(bool visible) { setSaleLookVisible(*_salePromoBlock, *_bubbleSale, visible); }
    void setMobileSaleVisible(bool visible) { setSaleLookVisible(*_freeCoinsBlock, *_freeCoinsSticker, visible); }

    const Ref<player::BillingItem>& billingItem() const { return _billingItem; }
    const std::string& nameItem() const { return _billingItem->nameItem(); }

protected:
    void onUIInitialized() override;
    void onDesrtoying() override { _saleTween.kill(); }
    virtual void onButtonClick(display::Event& /*event*/) { _callback(nameItem()); }

    ui::UISecurityButton* _buttonBuy = nullptr;
    ui::UIButton* _touchButton = nullptr;
    display::TextField* _tfPrice = nullptr;
    display::TextField* _tfPackName = nullptr;
    display::TextField* _tfDiscount = nullptr;

    CoinPackLook* _singleCoinsBlock = nullptr;

    CoinPackLook* _lifeCoinsBlock = nullptr;
    display::TextField* _tfLifesTimer = nullptr;

    CoinPackLook* _salePromoBlock = nullptr;
    DisplayObjectContainer* _bubbleSale = nullptr;
    display::TextField* _tfSalePercent = nullptr;
    display::TextField* _tfSale = nullptr;
    DisplayObjectContainer* _oldPriceBlock = nullptr;
    display::TextField* _tfOldPrice = nullptr;

    CoinPackLook* _freeCoinsBlock = nullptr;
    DisplayObjectContainer* _freeCoinsSticker = nullptr;
    display::TextField* _tfFree = nullptr;
    display::TextField* _tfAdditionalFreeCoinsCount = nullptr;

private:
    CoinPackLook& prepareSaleLook();
    CoinPackLook& prepareRegularLook();
    void setSaleLookVisible(DisplayObject& look, DisplayObject& sticker, bool visible);
    void pulse(DisplayObject& sticker, bool isShrinking);

    Ref<player::BillingItem> _billingItem;
    tween::Tween _saleTween;
};

}  // namespace game::widgets
