/*
 * Fills the blocks that present a booster pack: a picture and a count for each kind, the price, a
 * struck-out old price and a discount badge. onTemplateChanged() makes the layout from the bound
 * blocks, and setCurrentBoosters() then fills as many as the pack needs, hides the rest and
 * centres what is left. Price, old price and badge have setters of their own, so a change of pack
 * needs those calls too. getUIBlockByBoosterName() finds a block by the name its last update
 * stored.
 */
#include "dialogs/farm/market/DovizudivUIMarketBlockBoosters.h"

#include "platform/util/Cc.h"
#include "services/text/T.h"

namespace game::dialogs {

const ClassInfo& DovizudivUIMarketBlockBoostersBooster::info() {
    using Self = DovizudivUIMarketBlockBoostersBooster;
    static const ClassInfo info = ClassInfo::of<Self, UIElement>("dialogs.DovizudivUIMarketBlockBoostersBooster")
                                      .bind(&Self::_containerBoosterImage, "ContainerBoosterImage");
    return info;
}

void DovizudivUIMarketBlockBoostersBooster::updateBooster(const farm::MarketBuyBoosterDO& booster) {
    // The exchange stores the new name and yields the old one, so the picture is set again only
    // for a different booster. Going from 3 to 5 of the same booster changes just the count below.
    if (std::exchange(_boosterName, booster.name) != booster.name) {
        _containerBoosterImage->setIconOptions({.isLargeBooster = true});
        _containerBoosterImage->targetSize(200, 200);
        _containerBoosterImage->updateByName(booster.name);
    }
    setTfText("tfBoosterCount", std::to_string(booster.count));
}

void DovizudivUIOldPriceBlock::setPrice(int oldPrice) {
    // Zero stands for "no old price"; the text is still written, but into a hidden block.
    setVisible(oldPrice != 0);
    setTfText("tfOldPrice", std::to_string(oldPrice));
}

const ClassInfo& DovizudivUIMarketBlockBoosters::info() {
    using Self = DovizudivUIMarketBlockBoosters;
    static const ClassInfo info = ClassInfo::of<Self, UIElement>("dialogs.DovizudivUIMarketBlockBoosters")
                                      .bind(&Self::_booster1, "Booster_1")
                                      .bind(&Self::_booster2, "Booster_2")
                                      .bind(&Self::_booster3, "Booster_3")
                                      .bind(&Self::_booster4, "Booster_4")
                                      .bind(&Self::_oldPriceBlock, "OldPriceBlock");
    return info;
}

void DovizudivUIMarketBlockBoosters::onUIInitialized() {
    setTfText("tfDescr", services::T::domainText("metagameMarketDialogBuy", "tfDescr"));
}

void DovizudivUIMarketBlockBoosters::onTemplateChanged() {
    // The layout works from where the template has put the blocks, so a new one is made here
    // before align() moves them.
    _layout = MarketItemsLayout({_booster1, _booster2, _booster3, _booster4});
    _layout.align();
}

std::string DovizudivUIMarketBlockBoosters::getBoostersBadgeText(int discount) {
    // The empty text is what setBoostersBadgeText() takes as the sign to hide the badge, so a
    // discount of 0 or less shows none.
    return discount < 1
               ? ""
               : services::T::domainText("metagameMarketDialog", "boosterDiscount", {{std::to_string(discount)}});
}

void DovizudivUIMarketBlockBoosters::setCurrentBoosters(std::span<const farm::MarketBuyBoosterDO> boosters) {
    if (boosters.size() > blocks().size()) {
        Cc::error(
            "DovizudivUIMarketBlockBoosters :: setCurrentBoosters() ERROR! passed boosters DO amount > UI blocks "
            "amount");
    }
    // The loop is bound by the four blocks, not by the pack, so a fifth booster gets no block.
    // With two boosters the first two blocks are filled and the last two are hidden, keeping their
    // old names.
    for (size_t i = 0; i < blocks().size(); ++i) {
        blocks()[i]->setVisible(i < boosters.size());
        if (i < boosters.size()) {
            blocks()[i]->updateBooster(boosters[i]);
        }
    }
    // Centring counts only visible blocks, so it has to follow the loop that shows and hides them.
    _layout.align();
}

void DovizudivUIMarketBlockBoosters::setBoostersPrice(int price) const {
    setTfText("ButtonBuy.tfPrice", std::to_string(price));
}

void DovizudivUIMarketBlockBoosters::setBoostersBadgeText(std::string_view badgeText) const {
    getElement("SaleBadge")->setVisible(!badgeText.empty());
    setTfText("SaleBadge.tfSalePercent", badgeText);
}

DovizudivUIMarketBlockBoostersBooster* DovizudivUIMarketBlockBoosters::getUIBlockByBoosterName(
    std::string_view boosterName) const {
    for (Booster* const block : blocks()) {
        // A hidden block may still carry the name of a booster from an earlier, larger pack, hence
        // the test for visibility.
        if (block->visible() && block->boosterName() == boosterName) {
            return block;
        }
    }
    return nullptr;
}

const ClassInfo& DovizudivUIMarketOrderInfo::info() {
    using Self = DovizudivUIMarketOrderInfo;
    static const ClassInfo info = ClassInfo::of<Self, UIElement>("dialogs.DovizudivUIMarketOrderInfo")
                                      .bind(&Self::blockBoosters, "BlockBoosters")
                                      .bind(&Self::blockOrder, "BlockOrder")
                                      .bind(&Self::blockOrderCancel, "BlockOrderCancel");
    return info;
}

}  // namespace game::dialogs
