/*
 * Shows a coin pack by choosing one of several prepared blocks in the template. All blocks and
 * plates start hidden; setContent stores the item, decides between the sale and the regular look,
 * may add a plate, and passes the chosen block to showPack, which fills and reveals it. The buy
 * button's place depends on whether a plate was shown, so it is settled last and again whenever
 * the position or template changes.
 */
#include "widgets/shop/ShopCoinItem.h"

#include <algorithm>

#include "display/tree/tweenProperties.h"
#include "player/social/NetworkCodes.h"
#include "player/social/SocialApi.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/images/IRewardsIconHelper.h"

namespace game::widgets {

using player::BillingItem;
using services::T;
using enum ClassInfo::Need;

const ClassInfo& ShopCoinItemBlock::info() {
    static const ClassInfo info = ClassInfo::of<ShopCoinItemBlock, UIElement>("widgets.ShopCoinItemBlock")
                                      .bind(&ShopCoinItemBlock::_iconContainer, "CoinsContainer")
                                      .bind(&ShopCoinItemBlock::_tfCountCoins, "tfPackPrice")
                                      .bind(&ShopCoinItemBlock::_bubble, "BubbleSale", Optional)
                                      .bind(&ShopCoinItemBlock::_tfSalePercent, "BubbleSale.tfSalePercent", Optional);
    return info;
}

void ShopCoinItemBlock::show(const std::string& picture, int coins) {
    setVisible(true);
    _tfCountCoins->setText(std::to_string(coins));
    updateIcon(picture, _iconContainer, {.atlasName = assets::CoreLoaderBase::DIALOGS_ATLAS});
}

void ShopCoinItemBlock::setSaleText(std::string_view text) {
    // The text field lies inside the bubble, so finding it means that _bubble is there too. In a
    // block without them the call does nothing.
    if (_tfSalePercent) {
        _tfSalePercent->setText(text);
        // The pulse repeats forever, so the old one has to be stopped here, or a second call would
        // leave two tweens driving the same scale. The block's destruction stops it for the same
        // reason.
        _pulse.kill();
        _pulse = tween::to(_bubble, 0.7, {{display::SCALE, 0.9}}).yoyo().repeat(tween::FOREVER);
    }
}

const ClassInfo& ShopCoinItem::info() {
    static const ClassInfo info =
        ClassInfo::of<ShopCoinItem, IShopItem>("widgets.ShopCoinItem")
            .bind(&ShopCoinItem::_buttonBuy, "BuyBlock.ButtonBuy")
            .bind(&ShopCoinItem::_tfPrice, "BuyBlock.ButtonBuy.tfPrice")
            .bind(&ShopCoinItem::_buttonPositionWithoutPlate, "BuyBlock.BtnAlignContainer", Optional)
            .bind(&ShopCoinItem::_tfPackName, "MainBgPopup.tfPackName")
            .bind(&ShopCoinItem::_singleCoinsBlock, "MainBgPopup.SingleCoinsBlock")
            .bind(&ShopCoinItem::_lifeCoinsBlock, "MainBgPopup.LifeCoinsBlock")
            .bind(&ShopCoinItem::_salePromoBlock, "MainBgPopup.SalePromo")
            .bind(&ShopCoinItem::_freeCoinsBlock, "MainBgPopup.FreeCoinsBlock")
            .bind(&ShopCoinItem::_oldPriceBlock, "OldPriceBlock")
            .bind(&ShopCoinItem::_bestValuePlate, "BestValuePlate")
            .bind(&ShopCoinItem::_popularPlate, "PopularPlate")
            .bind(&ShopCoinItem::_discountPlate, "DiscountPlate");
    return info;
}

void ShopCoinItem::construct() {
    IShopItem::construct();
    buildBoth(getTemplateName());
}

void ShopCoinItem::onUIInitialized() {
    for (DisplayObject* const part :
         std::initializer_list<DisplayObject*>{_lifeCoinsBlock, _singleCoinsBlock, _salePromoBlock, _freeCoinsBlock,
                                               _oldPriceBlock, _bestValuePlate, _popularPlate, _discountPlate}) {
        // Later code only ever reveals parts, so whatever setContent doesn't choose stays hidden.
        // This is also why a tile can't be given a second item: the first one's look would remain.
        part->setVisible(false);
    }
    _buttonBuy->addEventListener(display::Event::TRIGGERED, {this, &ShopCoinItem::onButtonClick});
}

void ShopCoinItem::setContent(const Ref<BillingItem>& item, int index, const BillingItem* standartPriceItem) {
    _billingItem = item;
    // The sale look needs both a player who has never paid and an old price above the current one;
    // a paying player sees the same item in its regular look.
    const bool isSale = player::User::instance().isNotPayed() && item->oldPrice() > item->price();
    // A sale has its own bubble, so it gets no plate. The plate must come before showPack, which
    // moves the button at its end if _hasPlate is still false, and nothing moves it back.
    if (const int discount = BillingItem::getDiscount(item.get(), standartPriceItem); discount > 0 && !isSale) {
        showPlate(discount);
    }
    showPack(isSale ? prepareSaleLook() : prepareRegularLook(), index);
    _tfPrice->setText(item->priceText());
}

void ShopCoinItem::showPack(ShopCoinItemBlock& block, int index) {
    constexpr int NAMED_PACKS = 5;
    // Index 7 takes the name and picture of pack 5. There is no lower bound, so callers must count
    // from 1.
    index = std::min(index, NAMED_PACKS);  // a whale's packs count down from the size of the catalogue
    block.show(getIcon(index), getPackSize());
    _tfPackName->setText(getPackName(index));
    centerBuyButton();
}

std::string ShopCoinItem::getPackName(int index) const {
    return T::domainText(TEXTS, "packName" + std::to_string(index));
}

std::string ShopCoinItem::getIcon(int index) const {
    return ui::IRewardsIconHelper::getInstance().getCoinIcon(index);
}

ShopCoinItemBlock& ShopCoinItem::prepareSaleLook() {
    // Here the sale is told as extra coins: an extra count of 20 gives "+20", and no old price is
    // shown. Elsewhere it is told as a lower price beside the old one.
    if (shell::ApplicationConfig::getInstance().isMobile() ||
        player::SocialApi::getInstance().networkCode() == player::NetworkCodes::FB_INSTANT) {
        _freeCoinsBlock->setSaleText("+" + std::to_string(_billingItem->extraCount()));
        return *_freeCoinsBlock;
    }
    _salePromoBlock->setSaleText("-50%");  // whatever the real discount is
    _oldPriceBlock->setTfText("tfOldPrice", _billingItem->oldPriceTextWithoutCurrecy());
    _oldPriceBlock->setVisible(true);
    return *_salePromoBlock;
}

ShopCoinItemBlock& ShopCoinItem::prepareRegularLook() {
    // The lives reward's count is a duration in seconds, and its presence alone selects the look.
    const std::optional<player::Reward> lives = _billingItem->getReward(player::RewardNames::UNLIMITED_LIVES);
    if (!lives) {
        return *_singleCoinsBlock;
    }
    _lifeCoinsBlock->setTfText("ShopBlockLifes.tfLifesTimer",
                               player::TimeUtil::secondToString(lives->count, true, true));
    return *_lifeCoinsBlock;
}

void ShopCoinItem::showPlate(int discount) {
    // One plate at most, by priority: a pack that is both popular and profitable is called
    // popular. The discount is passed to whichever text is chosen, and a pack without a discount
    // doesn't get here, even if it is popular.
    const auto [plate, key] = _billingItem->popular()      ? std::pair(_popularPlate, "popular")
                              : _billingItem->profitably() ? std::pair(_bestValuePlate, "bestPrice")
                                                           : std::pair(_discountPlate, "discount");
    plate->setTfText("tfLabel", T::domainText(TEXTS, key, T::Params{std::to_string(discount)}));
    plate->setVisible(true);
    _hasPlate = true;
}

void ShopCoinItem::centerBuyButton() {
    // Position and template events may arrive before setContent, when it isn't yet known whether a
    // plate will show; the missing item makes them wait. The marker is optional, and without it
    // the button stays where the template has it. Both lie in BuyBlock, so the coordinates can be
    // copied as they are.
    if (_billingItem && !_hasPlate && _buttonPositionWithoutPlate) {
        _buttonBuy->setPosition(_buttonPositionWithoutPlate->x(), _buttonPositionWithoutPlate->y());
    }
}

void ShopCoinVideoItem::setContent(const Ref<BillingItem>& item, int index, const BillingItem* /*standartPriceItem*/) {
    // Stored first, because showPack reads the coin count from it. A video has no sale look and no
    // plate, so the button takes the marker's place if the template has one.
    _billingItem = item;
    showPack(*_singleCoinsBlock, index);
    _buttonBuy->setTfText("tfPrice", T::domainText("common", "for_movie_adv"));
}

}  // namespace game::widgets
