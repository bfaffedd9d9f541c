#include "dialogs/farm/market/DovizudivMarketDialog.h"

#include "farm/field/BuilderState.h"
#include "farm/field/overlays/SingleTextTooltip.h"
#include "farm/model/market/MarketEvent.h"
#include "farm/model/market/marketRewards.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "platform/context/AppContext.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using farm::MarketAction;
using farm::MarketManager;
using player::RewardAction;
using player::RewardManager;

namespace {

struct MarketHints : Object {
    bool userKnowsHowToBuyRes = false;
};

}  // namespace

const ClassInfo& DovizudivMarketDialog::info() {
    using Self = DovizudivMarketDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivMarketDialog")
                                      .bind(&Self::_scrollContainerBuy1, "PopupCanvas.ScrollContainer_1")
                                      .bind(&Self::_scrollContainerBuy2, "PopupCanvas.ScrollContainer_2");
    return info;
}

void DovizudivMarketDialog::initialize() {
    constexpr int ONE_ROW = 9999;
    MarketDialogBase::initialize();
    for (ui::UIGridScrollController* const shelf : shelves()) {
        shelf->ignoreWheelToggleEnableEvents = true;
        shelf->setHasClipRect(true);
        shelf->setSpringDirections(0.15F, 0.15F, 0, 0);
        shelf->verticalScrollEnabled(false);
        shelf->setMaxPerRow(ONE_ROW);
    }
    setTfText("PopupCanvas.BlockUpdate.tfUpdate", services::T::domainText("metagameMarketDialogBuy", "tfUpdate"));
    auto& refreshButton = part<ui::UIButton>("BlockUpdate.ButtonSpeedUp");
    refreshButton.setLabel(services::T::domainText("metagameMarketDialogBuy", "tfSpeedUp"));
    refreshButton.takesDoubleClicks = false;
    onClick("BlockUpdate.ButtonSpeedUp", "BuyRefreshSpeedUpClick", [this] { speedUpRefresh(); });

    listenUntilClosed(farm::MarketEvent::MARKET_BUY_COMPLETED, [this] { onBuyBoostersCompleted(); });
    listenUntilClosed(farm::BuilderState::GAMESTATE_INACTIVE, [this] { showBuyResHint(); });
    listenUntilClosed(farm::BuilderState::GAMESTATE_ACTIVE, [this] { removeBuyResHint(); });
    refresh();
}

void DovizudivMarketDialog::onPreResize() {
    MarketDialogBase::onPreResize();
    removeBuyResHint();
}

void DovizudivMarketDialog::refresh() {
    if (const std::string offers = describeOffers(); std::exchange(_shownOffers, offers) != offers) {
        uiRefreshTiles();
    }
    setTfText("PopupCanvas.BlockUpdate.ButtonSpeedUp.tfPrice",
              std::to_string(MarketManager::marketBalance().getBuySpeedUpPrice()));
    advanceTime(0);
}

void DovizudivMarketDialog::advanceTime(float /*time*/) {
    const int seconds = std::max(market().getSecondsRemainBeforeBuyUpdate(), 0);
    if (std::exchange(_shownSeconds, seconds) != seconds) {
        setTfText("PopupCanvas.BlockUpdate.tfCount", player::TimeUtil::formatDynamicDateNumbers(seconds));
    }
}

// The shelves.

std::string DovizudivMarketDialog::describeOffers() const {
    return market().serializeToObfuscatedJSON(farm::MarketType::MARKET);
}

void DovizudivMarketDialog::uiRefreshTiles() {
    const farm::MarketDO& state = market();
    const int lots = static_cast<int>(state.buyResourcesArray.size());
    const bool isRenewed = std::exchange(_shownUpdateTime, state.buyUpdateTime) != state.buyUpdateTime;
    const bool offersSlot =
        _marketManager->isAvailableBuyNewResourceSlot() && MarketManager::marketBalance().getPurchaseBuySlotPrice() > 0;
    _slotTile = nullptr;
    _boosterTile = nullptr;
    std::vector<Ref<DovizudivMarketItemBase>> tiles;
    for (int slot = 0; slot < lots + (offersSlot ? 1 : 0); ++slot) {
        if (lots > 0 && slot == state.buyBoostersPosition) {
            tiles.push_back(createBoostersTile());
        }
        tiles.push_back(createBuyTile(slot));
    }

    // The two shelves read column by column.
    for (size_t row = 0; row < shelves().size(); ++row) {
        ui::UIGridScrollController& shelf = *shelves()[row];
        const float scrolled = isRenewed && !_isKeepScrollBarPosition ? 0 : shelf.percentPosition().x;
        shelf.clearContent();
        for (size_t i = row; i < tiles.size(); i += shelves().size()) {
            shelf.addItem(tiles[i]);
        }
        shelf.repositionItems();
        shelf.setPercentPositionX(scrolled);
    }
}

Ref<DovizudivMarketItemBase> DovizudivMarketDialog::createBuyTile(int slot) {
    const auto tile = make<DovizudivMarketItemBuy>();
    if (slot < std::ssize(market().buyResourcesArray)) {
        tile->setName("lot" + std::to_string(slot));
        tile->setResource(market().buyResourcesArray[static_cast<size_t>(slot)]);
        ui::whenClicked(this, tile->getButtonBuy(), [this, slot] { buyResource(slot); });
    } else {
        tile->setName("newSlot");
        tile->setSlotForSale(MarketManager::marketBalance().getPurchaseBuySlotPrice());
        ui::whenClicked(this, tile->getButtonBuy(), [this] { buySlot(); });
        _slotTile = tile;
    }
    if (ui::UIButton* const button = tile->getButtonBuy()) {  // a sold lot has none
        button->takesDoubleClicks = false;
    }
    return tile;
}

Ref<DovizudivMarketItemBase> DovizudivMarketDialog::createBoostersTile() {
    _boosterTile = make<DovizudivMarketItemBuyBoosters>();
    _boosterTile->setName("boosters");
    _boosterTile->createBoostersPack(market().buyBoostersArray, _marketManager->getPurchaseBoostersPrice());
    _boosterTile->getButtonBuy()->takesDoubleClicks = false;
    ui::whenClicked(this, _boosterTile->getButtonBuy(), [this] { buyBoosters(); });
    return _boosterTile;
}

// Buying.

void DovizudivMarketDialog::buyResource(int slot) {
    if (slot >= std::ssize(market().buyResourcesArray)) {
        return;
    }
    const farm::MarketResourceConfigDO lot = market().buyResourcesArray[static_cast<size_t>(slot)];
    if (!lot.isSold() &&
        RewardManager::getInstance().checkRewardRequirements(lot.getRewardData(), RewardAction::FINISH)) {
        uiLock();
        _isKeepScrollBarPosition = true;
        _marketManager->buyResourse(lot, slot);
    }
}

void DovizudivMarketDialog::buySlot() {
    if (RewardManager::getInstance().checkRewardRequirements(MarketManager::marketBalance().getRewards(),
                                                             MarketAction::PURCHASE_BUY_SLOT)) {
        uiLock();
        _isKeepScrollBarPosition = true;
        _marketManager->buyBuySlot();
    }
}

void DovizudivMarketDialog::speedUpRefresh() {
    if (RewardManager::getInstance().checkRewardRequirements(MarketManager::marketBalance().getRewards(),
                                                             MarketAction::REFRESH_BUY_SLOT)) {
        uiLock();
        _marketManager->speedUpRefreshBuyResources();
    }
}

void DovizudivMarketDialog::buyBoosters() {
    farm::CategoryMetagame::trackDialog("BuyBoostersClick");
    if (!_marketManager->hasBoosterForSale()) {
        return;
    }
    player::RewardData pack =
        farm::createRewardDataForBoostersBuy(market().buyBoostersArray, _marketManager->getPurchaseBoostersPrice());
    if (RewardManager::getInstance().checkRewardRequirements(pack, RewardAction::FINISH)) {
        uiLock();
        _curBuyBoostersRewardData = std::move(pack);
        _marketManager->buyBoosters();
    }
}

void DovizudivMarketDialog::onBuyBoostersCompleted() {
    widgets::RewardEffectsLayer::Rewards flights;
    for (const player::RewardItem& item : std::exchange(_curBuyBoostersRewardData, {}).items(RewardAction::FINISH)) {
        if (DisplayObject* const view = _boosterTile ? _boosterTile->getBoosterView(item.itemName) : nullptr) {
            flights.push_back({item.itemName, item.q, refTo(view)});
        }
    }
    flyRewards(flights);
}

// The hint for an idle player.

void DovizudivMarketDialog::showBuyResHint() {
    bool& isKnown = context::AppContext::getOrAdd<MarketHints>().userKnowsHowToBuyRes;
    const auto showsSlotTile = [this](const ui::UIGridScrollController* shelf) {
        const Rectangle& tile = _slotTile->tileBounds;
        return _slotTile->parent() == &shelf->container() &&
               shelf->currentPosition().contains(Point{tile.x + tile.width / 2, tile.y + tile.height / 2});
    };
    if (isKnown || !_slotTile || std::ranges::none_of(shelves(), showsSlotTile)) {
        return;
    }
    isKnown = true;
    const Rectangle button = _slotTile->getButtonBuy()->getBounds(this);
    _messageTooltip = make<farm::SingleTextTooltip>(text("buyHint"), true, false);
    _messageTooltip->setX(button.x + button.width / 2);
    _messageTooltip->setY(button.y + button.height / 2);
    _messageTooltip->touchable = false;
    addChild(_messageTooltip);
}

void DovizudivMarketDialog::removeBuyResHint() {
    if (const Ref<DisplayObject> hint = std::exchange(_messageTooltip, nullptr)) {
        hint->removeFromParent(true);
    }
}

}  // namespace game::dialogs
