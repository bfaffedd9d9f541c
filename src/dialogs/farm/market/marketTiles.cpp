/*
 * Builds the tiles of the market boards: lots, the booster pack and orders. Each tile first builds
 * the template that suits its state and then fills in its texts and pictures, since these are
 * children of that template. A lot picks between three templates, while an order has a single one
 * and switches between its locked, timer and normal blocks. Selection and the countdown are
 * updated later on the tile as it stands, without building it again.
 */
#include "dialogs/farm/market/marketTiles.h"

#include <fmt/format.h>

#include <array>

#include "farm/model/config/BuildingDO.h"
#include "platform/util/Cc.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"
#include "widgets/rewards/timesText.h"

namespace game::dialogs {

using services::T;

namespace {

constexpr const char* TILE_TEXTS = "metagameMarketDialog";
constexpr float TILE_ICON_SIZE = 150;

}  // namespace

// A lot.

const ClassInfo& DovizudivMarketItemBuy::info() {
    // The image is optional because only the template of an unsold lot is asked for it; the sold
    // and slot-for-sale states never touch it.
    static const ClassInfo info =
        ClassInfo::of<DovizudivMarketItemBuy, UIScrollableItem>("dialogs.DovizudivMarketItemBuy")
            .bind(&DovizudivMarketItemBuy::_imageContainer, "ImageContainer", ClassInfo::Need::Optional);
    return info;
}

void DovizudivMarketItemBuy::setResource(const farm::MarketResourceConfigDO& lot) {
    // A sold lot returns early: it shows neither price, count nor picture.
    if (lot.isSold()) {
        build("MarketItemSold");
        setTfText("tfSold.tfSold", T::domainText(TILE_TEXTS, "tileSold"));
        return;
    }
    build("MarketItemBuy");
    setTfText("ButtonBuy.tfPrice", std::to_string(lot.price));
    setTfText("tfCount", widgets::timesText(lot.count));
    _imageContainer->targetSize(TILE_ICON_SIZE, TILE_ICON_SIZE);
    _imageContainer->updateDO(*lot.resourceDO);
}

void DovizudivMarketItemBuy::setSlotForSale(int buySlotPrice) {
    build("MarketItemBuySlot");
    setTfText("tfBuy", T::domainText(TILE_TEXTS, "tileBuySlot"));
    setTfText("ButtonBuy.tfPrice", std::to_string(buySlotPrice));
}

// The booster pack.

const ClassInfo& DovizudivMarketItemBuyBoosters::info() {
    using Self = DovizudivMarketItemBuyBoosters;
    static const ClassInfo info = ClassInfo::of<Self, UIScrollableItem>("dialogs.DovizudivMarketItemBuyBoosters")
                                      .bind(&Self::_imgBoosterImage1, "Booster_1.ContainerBoosterImage")
                                      .bind(&Self::_imgBoosterImage2, "Booster_2.ContainerBoosterImage")
                                      .bind(&Self::_imgBoosterSingleImage, "Booster_single.ContainerBoosterImage");
    return info;
}

void DovizudivMarketItemBuyBoosters::createBoostersPack(std::span<const farm::MarketBuyBoosterDO> boosters, int price) {
    build("MarketItemBoosters");
    setTfText("ButtonBuy.tfPrice", std::to_string(price));
    // All three blocks start hidden, and updateBooster() shows those it fills. One booster uses
    // the single block; two or more use the pair.
    for (const char* const block : {"Booster_1", "Booster_2", "Booster_single"}) {
        getElement(block)->setVisible(false);
    }
    if (boosters.size() == 1) {
        updateBooster(*_imgBoosterSingleImage, boosters[0]);
    } else if (boosters.size() > 1) {
        updateBooster(*_imgBoosterImage1, boosters[0]);
        updateBooster(*_imgBoosterImage2, boosters[1]);
    }
    // The first two boosters of a larger pack are already on the tile by now; the third and later
    // ones have no block and are only reported.
    if (boosters.size() > 2) {
        Cc::error(
            "DovizudivMarketItemBuyBoosters :: updateBoostersPack() ERROR! passed boosters DO amount > UI blocks "
            "amount");
    }
}

void DovizudivMarketItemBuyBoosters::updateBooster(widgets::MetagameIconConinater& icon,
                                                   const farm::MarketBuyBoosterDO& booster) {
    icon.setIconOptions({.isLargeBooster = true});
    icon.targetSize(100, 100);
    icon.updateByName(booster.name);
    // The icon's parent is the block named in the binding, so showing it reveals picture and count
    // together, and its name leads to the text, as in "Booster_1.tfBoosterCount".
    icon.parent()->setVisible(true);
    setTfText(icon.parent()->name() + ".tfBoosterCount", widgets::timesText(booster.count));
    // Remembered for getBoosterView(), which returns null for a name that was never put on this
    // tile.
    _boosterNameToUIMap[booster.name] = &icon;
}

display::DisplayObject* DovizudivMarketItemBuyBoosters::getBoosterView(const std::string& boosterName) const {
    const auto found = _boosterNameToUIMap.find(boosterName);
    return found == _boosterNameToUIMap.end() ? nullptr : found->second;
}

// An order.

const ClassInfo& DovizudivMarketItemSell::info() {
    static const ClassInfo info =
        ClassInfo::of<DovizudivMarketItemSell, UIScrollableItem>("dialogs.DovizudivMarketItemSell")
            .bind(&DovizudivMarketItemSell::_imageContainer, "ImageContainer")
            .bind(&DovizudivMarketItemSell::_coinsBlock, "BlockNormal.OrderCoinsBlock")
            .bind(&DovizudivMarketItemSell::_xpBlock, "BlockNormal.OrderStarsBlock");
    return info;
}

void DovizudivMarketItemSell::construct() {
    DovizudivMarketItemBase::construct();
    build("MarketItem");
    setName("order" + std::to_string(arrayIndex));
    setSelected(false);
    setReady(false);
    // Exactly one of the three blocks shows if a cancelled tile has a pack: no pack gives the
    // locked one, a cancelled pack the timer, any other pack the normal one.
    getElement("BlockLocked")->setVisible(!packDO);
    getElement("BlockTimer")->setVisible(isCancelled);
    getElement("BlockNormal")->setVisible(packDO && !isCancelled);
    if (!packDO) {
        setTfText("BlockLocked.tfLevel",
                  T::domainText(TILE_TEXTS, "tileLocked", T::Params{std::to_string(_levelToUnlock)}));
        // A locked tile stops here: the code below reads the pack, and without initTouch() the
        // tile is not set up for touch.
        return;
    }
    setTfText("BlockNormal.tfName", getPackDisplayName());
    // Coins and stars are handled alike: a gain of 0 hides its block, so an order paying 50 coins
    // and no stars shows just the coins.
    for (const auto& [block, gain] : {std::pair(_coinsBlock, packDO->price), std::pair(_xpBlock, packDO->xp)}) {
        block->setVisible(gain > 0);
        block->setText(std::to_string(gain));
    }
    showPackImage();
    initTouch();
}

void DovizudivMarketItemSell::showPackImage() {
    static constexpr std::array COLORS{"blue", "darkblue", "green", "orange", "red", "violet"};
    const size_t kinds = packDO->resources.size();
    _imageContainer->targetSize(TILE_ICON_SIZE, TILE_ICON_SIZE);
    _imageContainer->setIconOptions({.isMarket = kinds >= 2 || isCancelled});
    // Cancellation is tested first, so the timer icon replaces the goods whatever the order holds.
    // An order without resources gets no picture update.
    if (isCancelled) {
        _imageContainer->updateByName("icon_timer");
    } else if (kinds == 1) {
        _imageContainer->updateDO(*packDO->resources.front().resourceDO);
    } else if (kinds > 1) {
        // The number of kinds picks the load and the id picks one of six colours: three kinds with
        // id 14 give 14 % 6 = 2, so "bag_green". The colour follows from the id alone, so an order
        // keeps it each time its tile is built.
        const std::string load = kinds == 2 ? "basket_" : kinds == 3 ? "bag_" : "cart_";
        _imageContainer->updateByName(load + COLORS[static_cast<size_t>(packDO->uniqueId) % COLORS.size()]);
    }
}

std::string DovizudivMarketItemSell::getPackDisplayName() const {
    constexpr int NAMES = 12;
    // The name depends on the slot, not on the order in it. Slot 0 gives "builder_pack001", slot
    // 11 "builder_pack012", and slot 12 starts again at 001.
    return T::text(fmt::format("builder_pack{:03}", arrayIndex % NAMES + 1));
}

void DovizudivMarketItemSell::setSelected(bool isSelected) {
    // The two backgrounds are alternatives and must be switched together.
    getElement("OrderPaperSelectedBg")->setVisible(isSelected);
    getElement("OrderPaperNormalBg")->setVisible(!isSelected);
}

void DovizudivMarketItemSell::updateCancelledTime(int seconds) {
    // The text is formatted only when the second changes, so frequent calls with the same value
    // cost little. A negative value is stored as it is but shown as 0.
    if (std::exchange(_secondsForUpdateRemain, seconds) != seconds) {
        setTfText("BlockTimer.tfTimer", player::TimeUtil::formatDynamicDateNumbers(std::max(seconds, 0)));
    }
}

}  // namespace game::dialogs
