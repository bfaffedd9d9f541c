/*
 * Fills a sale tile from a billing action or from the new payer's gift. Both entry points store
 * the item, write the texts, pass the prices to showPrice and end in showRewards, which reads the
 * stored item. The child pointers are null until the template is bound, and a tap uses both the
 * item and the callback, so these must be set before the player can press the button.
 */
#include "widgets/shop/ShopActionItem.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "player/billing/BillingItem.h"
#include "services/text/T.h"
#include "widgets/shop/rewardsOfItem.h"

namespace game::widgets {

using services::T;

const ClassInfo& ShopActionItem::info() {
    static const ClassInfo info = ClassInfo::of<ShopActionItem, IShopItem>("widgets.ShopActionItem")
                                      .bind(&ShopActionItem::_buttonBuy, "ButtonBuy")
                                      .bind(&ShopActionItem::_tfTitle, "MainBgPopup.tfTitle")
                                      .bind(&ShopActionItem::_tfDescr, "MainBgPopup.tfDescr")
                                      .bind(&ShopActionItem::_iconPlus, "MainBgPopup.IconPlus")
                                      .bind(&ShopActionItem::_containerLifeCoins, "MainBgPopup.ContainerSale")
                                      .bind(&ShopActionItem::_containerSaleItems, "MainBgPopup.ContainerSaleItems")
                                      .bind(&ShopActionItem::_bubbleSale, "BubbleSale")
                                      .bind(&ShopActionItem::_oldPriceBlock, "OldPriceBlock");
    return info;
}

void ShopActionItem::construct() {
    IShopItem::construct();
    // The constructor has already fixed the look, since the template is chosen here, before the
    // tile has any item.
    buildBoth(_isGift ? "ShopItemGift" : "ShopItemSale");
}

void ShopActionItem::onUIInitialized() {
    _buttonBuy->addEventListener(display::Event::TRIGGERED, {this, &ShopActionItem::onButtonClick});
}

void ShopActionItem::showAction(const player::BillingAction& action) {
    _itemInfo = action.itemInfo();
    // Each action type can have its own texts: type 7 looks in "action7Dialog". A type without a
    // title there takes the universal texts, as does any action for a player who hasn't paid for a
    // long time.
    std::string domain = fmt::format("action{}Dialog", action.actionType());
    if (action.isNoPaymentLongTime() || !T::existsId(T::createIdForDomain(domain, "txtTitle"))) {
        domain = "actionUniversalDialog";
    }
    _tfTitle->setText(T::domainText(domain, "txtTitle"));
    _tfDescr->setText(T::domainText(domain, "txtDescription"));
    // An old price of 0 means no discount to show, and the test also keeps it from being a
    // divisor. With a price of 60 and an old price of 80 the bubble reads "-25%".
    if (const float oldPrice = _itemInfo->oldPrice(); oldPrice > 0) {
        showPrice(_itemInfo->priceText(), fmt::format("-{}%", std::lround((1 - _itemInfo->price() / oldPrice) * 100)),
                  _itemInfo->oldPriceTextWithoutCurrecy());
    } else {
        showPrice(_itemInfo->priceText(), "", "");
    }
    showRewards();
}

void ShopActionItem::showNewPayerPromotion(const Ref<player::BillingItem>& item) {
    _itemInfo = item;
    _tfTitle->setText(T::domainText("newPayerPromotionDialog", "title"));
    _tfDescr->setText(T::domainText("newPayerPromotionDialog", "labelShop"));
    // The button says the gift is free, so the item's regular price goes into the old price's
    // place.
    showPrice(T::domainText("common", "free"), T::domainText("newPayerPromotionDialog", "offer"),
              item->priceTextWithoutCurrecy());
    showRewards();
}

void ShopActionItem::showPrice(const std::string& price, const std::string& bubble, const std::string& oldPrice) {
    _buttonBuy->setTfText("tfPrice", price);
    _bubbleSale->setTfText("tfSalePercent", bubble);
    // An empty bubble text is the sign of no sale: it hides the old price as well, whatever that
    // string holds.
    _bubbleSale->setVisible(!bubble.empty());
    _oldPriceBlock->setTfText("tfOldPrice", oldPrice);
    _oldPriceBlock->setVisible(!bubble.empty());
}

void ShopActionItem::showRewards() {
    player::Rewards others = rewardsOfItem(*_itemInfo);
    player::Rewards chief;
    // Moves the main and the secondary reward out of the list, in that order, so neither is shown
    // twice. Only the first entry of each name is taken; another of the same name would stay among
    // the others.
    for (const char* const name : {getMainItem(), getSecondaryItem()}) {
        if (const auto found = std::ranges::find(others, name, &player::Reward::name); found != others.end()) {
            chief.push_back(*found);
            others.erase(found);
        }
    }
    for (player::Rewards* const rewards : {&chief, &others}) {
        for (player::Reward& reward : *rewards) {
            // Renamed only after the search above, which compares the original names; a subclass
            // may therefore choose FARM_MONEY as a chief reward.
            if (reward.name == player::RewardNames::FARM_MONEY) {
                reward.name = "IconCoinBig";
            }
        }
    }
    _chiefRewards.show<ItemCountWithCircle>(*_containerLifeCoins, chief, {.step = 181});
    // The plus stands between two chief rewards, so it is hidden when the item has only one of
    // them or neither.
    _iconPlus->setVisible(chief.size() == 2);
    _otherRewards.show<ItemCountRewardShop>(
        *_containerSaleItems, others,
        {.step = others.size() <= 3 ? 120.0F : 146.0F, .columns = others.size() <= 3 ? 3U : 2U, .maxHeight = 150});
}

}  // namespace game::widgets
