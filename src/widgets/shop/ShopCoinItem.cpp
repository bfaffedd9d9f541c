#include "widgets/shop/ShopCoinItem.h"

#include "display/tree/tweenProperties.h"
#include "player/social/SocialApi.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/images/IRewardsIconHelper.h"

namespace game::widgets {

using player::BillingItem;
using services::T;

const ClassInfo& CoinPackLook::info() {
    static const ClassInfo info = ClassInfo::of<CoinPackLook, UIElement>("widgets.CoinPackLook")
                                      .bind(&CoinPackLook::_coinsContainer, "CoinsContainer")
                                      .bind(&CoinPackLook::_tfCountCoins, "tfPackPrice");
    return info;
}

void CoinPackLook::show(const std::string& picture, int coins) {
    setVisible(true);
    _tfCountCoins->setText(std::to_string(coins));
    updateIcon(picture, _coinsContainer, {.atlasName = assets::CoreLoaderBase::DIALOGS_ATLAS});
}

const ClassInfo& ShopCoinItem::info() {
    static const ClassInfo info =
        ClassInfo::of<ShopCoinItem, IShopItem>("widgets.ShopCoinItem")
            .bind(&ShopCoinItem::_buttonBuy, "ButtonBuy")
            .bind(&ShopCoinItem::_touchButton, "TouchButton")
            .bind(&ShopCoinItem::_tfPrice, "ButtonBuy.tfPrice")
            .bind(&ShopCoinItem::_tfPackName, "tfPackName")
            .bind(&ShopCoinItem::_tfDiscount, "tfDiscount")
            .bind(&ShopCoinItem::_singleCoinsBlock, "SingleCoinsBlock")
            .bind(&ShopCoinItem::_lifeCoinsBlock, "LifeCoinsBlock")
            .bind(&ShopCoinItem::_tfLifesTimer, "LifeCoinsBlock.ShopBlockLifes.tfLifesTimer")
            .bind(&ShopCoinItem::_salePromoBlock, "SalePromo")
            .bind(&ShopCoinItem::_bubbleSale, "SalePromo.BubbleSale")
            .bind(&ShopCoinItem::_tfSalePercent, "SalePromo.BubbleSale.tfSalePercent")
            .bind(&ShopCoinItem::_tfSale, "SalePromo.BubbleSale.tfSale")
            .bind(&ShopCoinItem::_oldPriceBlock, "OldPriceBlock")
            .bind(&ShopCoinItem::_tfOldPrice, "OldPriceBlock.tfOldPrice")
            .bind(&ShopCoinItem::_freeCoinsBlock, "FreeCoinsBlock")
            .bind(&ShopCoinItem::_freeCoinsSticker, "FreeCoinsBlock.FreeCoinsSticker")
            .bind(&ShopCoinItem::_tfFree, "FreeCoinsBlock.FreeCoinsSticker.tfFree")
            .bind(&ShopCoinItem::_tfAdditionalFreeCoinsCount, "FreeCoinsBlock.FreeCoinsSticker.tfCoinsCount");
    return info;
}

void ShopCoinItem::construct() {
    IShopItem::construct();
    build("ShopItem");
}

void ShopCoinItem::onUIInitialized() {
    for (DisplayObject* const part : std::initializer_list<DisplayObject*>{
             _lifeCoinsBlock, _singleCoinsBlock, _salePromoBlock, _freeCoinsBlock, _tfDiscount, _oldPriceBlock}) {
        part->setVisible(false);
    }
    _buttonBuy->addEventListener(display::Event::TRIGGERED, {this, &ShopCoinItem::onButtonClick});
    _touchButton->addEventListener(display::Event::TRIGGERED, {this, &ShopCoinItem::onButtonClick});
}

void ShopCoinItem::setContent(const Ref<BillingItem>& item, int index, const BillingItem* standartPriceItem) {
    _billingItem = item;
    const bool isSale = player::User::instance().isNotPayed() && item->oldPrice() > item->price();
    const int discount = BillingItem::getDiscount(item.get(), standartPriceItem);
    setTfObjectText(_tfDiscount, T::domainText(TEXTS, "discount", T::Params{std::to_string(discount)}),
                    discount > 0 && !isSale);
    CoinPackLook& look = isSale ? prepareSaleLook() : prepareRegularLook();
    look.show(ui::IRewardsIconHelper::getInstance().getCoinIcon(index), item->count());
    _tfPrice->setText(item->priceText());
    _tfPackName->setText(T::domainText(TEXTS, "packName" + std::to_string(index)));
}

CoinPackLook& ShopCoinItem::prepareSaleLook() {
    if (shell::ApplicationConfig::getInstance().isMobile() ||
        player::SocialApi::getInstance().networkCode() == "FB_INSTANT") {
        setMobileSaleVisible(true);
        _tfFree->setText(T::domainText("common", "free"));
        _tfAdditionalFreeCoinsCount->setText("+" + std::to_string(_billingItem->extraCount()));
        return *_freeCoinsBlock;
    }
    setSaleVisible(true);
    _tfSalePercent->setText("-50%");  // whatever the real discount is
    _tfSale->setText(T::domainText(TEXTS, "SaleText"));
    if (_billingItem->oldPrice() > 0) {
        _tfOldPrice->setText(_billingItem->oldPriceText());
        _oldPriceBlock->setVisible(true);
    }
    return *_salePromoBlock;
}

CoinPackLook& ShopCoinItem::prepareRegularLook() {
    const std::optional<player::Reward> lives = _billingItem->getReward(player::RewardNames::UNLIMITED_LIVES);
    if (!lives) {
        return *_singleCoinsBlock;
    }
    _tfLifesTimer->setText(player::TimeUtil::secondToString(lives->count, true, true));
    return *_lifeCoinsBlock;
}

void ShopCoinItem::setSaleLookVisible(DisplayObject& look, DisplayObject& sticker, bool visible) {
    look.setVisible(visible);
    if (!visible) {
        _saleTween.kill();
    } else if (!_saleTween.isActive()) {
        pulse(sticker, true);
    }
}

void ShopCoinItem::pulse(DisplayObject& sticker, bool isShrinking) {
    _saleTween = tween::to(&sticker, 0.7, {{display::SCALE, isShrinking ? 0.9 : 1}})
                     .onComplete(this, [this, &sticker, isShrinking] { pulse(sticker, !isShrinking); });
}

}  // namespace game::widgets
