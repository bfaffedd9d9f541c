#pragma once

#include "platform/tween/Tween.h"
#include "player/billing/BillingItem.h"
#include "ui/elements/UIButton.h"
#include "widgets/shop/IShopItem.h"

namespace game::widgets {

/// One look of a coin pack: its picture, its number of coins and, in the looks of a sale, a bubble.
class ShopCoinItemBlock : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void show(const std::string& picture, int coins);
    /// Writes the bubble's text and makes it pulse.
    void setSaleText(std::string_view text);

protected:
    void onDesrtoying() override { _pulse.kill(); }

private:
    DisplayObjectContainer* _iconContainer = nullptr;
    display::TextField* _tfCountCoins = nullptr;
    DisplayObject* _bubble = nullptr;
    display::TextField* _tfSalePercent = nullptr;
    tween::Tween _pulse;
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

protected:
    void onUIInitialized() override;
    void onPositionUpdated() override { centerBuyButton(); }
    void onTemplateChanged() override { centerBuyButton(); }

    virtual const char* getTemplateName() const { return "ShopItem"; }
    virtual std::string getIcon(int index) const;
    virtual std::string getPackName(int index) const;
    virtual int getPackSize() const { return _billingItem->count(); }
    void showPack(ShopCoinItemBlock& block, int index);

    Ref<player::BillingItem> _billingItem;
    ui::UISecurityButton* _buttonBuy = nullptr;
    display::TextField* _tfPackName = nullptr;
    ShopCoinItemBlock* _singleCoinsBlock = nullptr;

private:
    ShopCoinItemBlock& prepareSaleLook();
    ShopCoinItemBlock& prepareRegularLook();
    void showPlate(int discount);
    void centerBuyButton();
    void onButtonClick(display::Event& /*event*/) { _callback(_billingItem->nameItem()); }

    display::TextField* _tfPrice = nullptr;
    ShopCoinItemBlock* _lifeCoinsBlock = nullptr;
    ShopCoinItemBlock* _salePromoBlock = nullptr;
    ShopCoinItemBlock* _freeCoinsBlock = nullptr;
    UIElement* _oldPriceBlock = nullptr;
    UIElement* _bestValuePlate = nullptr;
    UIElement* _popularPlate = nullptr;
    UIElement* _discountPlate = nullptr;
    DisplayObject* _buttonPositionWithoutPlate = nullptr;
    bool _hasPlate = false;
};

/// Coins for watching a video.
class ShopCoinVideoItem : public ShopCoinItem {
public:
    void setContent(const Ref<player::BillingItem>& item, int index,
                    const player::BillingItem* standartPriceItem) override;

protected:
    const char* getTemplateName() const override { return "ShopItemVideo"; }
};

}  // namespace game::widgets
