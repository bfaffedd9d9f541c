#include "dialogs/farm/market/DovizudivMarketSellDialog.h"

#include <fmt/format.h>

#include <algorithm>

#include "farm/model/market/MarketEvent.h"
#include "farm/model/user/FarmUser.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/rewards/RewardManager.h"
#include "player/support/SupportUtil.h"
#include "player/time/TimeUtil.h"
#include "services/sound/SoundManager.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using farm::MarketEvent;
using farm::MarketManager;
using player::RewardAction;
using player::RewardManager;
using GuideAction = farm::MarketGuideMessage::Action;

namespace {

constexpr int NO_SLOT = -1;

struct OrderSelection : Object {
    int slot = NO_SLOT;
};

int& rememberedSlot() {
    return context::AppContext::getOrAdd<OrderSelection>().slot;
}

/// Orders that can be sent come first, then the other open ones, the cancelled ones and the locks.
int rankOnTheBoard(const Ref<DovizudivMarketItemSell>& tile) {
    return tile->isReady() ? 0 : !tile->packDO ? 3 : tile->isCancelled ? 2 : 1;
}

}  // namespace

const ClassInfo& DovizudivMarketSellDialog::info() {
    using Self = DovizudivMarketSellDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivMarketSellDialog")
                                      .bind(&Self::_scrollContainerSell, "PopupCanvas.OrderItemsContainer")
                                      .bind(&Self::_blockOrder, "PopupCanvas.BlockOrder")
                                      .bind(&Self::_blockOrderCancel, "PopupCanvas.BlockOrderCancel");
    return info;
}

void DovizudivMarketSellDialog::initialize() {
    MarketDialogBase::initialize();
    _scrollContainerSell->ignoreWheelToggleEnableEvents = true;
    _scrollContainerSell->setHasClipRect(true);
    _scrollContainerSell->setSpringDirections(0, 0, 0.15F, 0.15F);
    _scrollContainerSell->horisontalScrollEnabled(false);
    _scrollContainerSell->setMaxPerRow(3);
    _blockOrder->enableToolTips(*this);
    for (const std::string id : {"tfTitle", "tfOrder", "tfSpeedUp"}) {
        setTfText("PopupCanvas.BlockOrderCancel." + id, services::T::domainText("metagameMarketDialogCanceled", id));
    }

    onClick("BlockOrder.ButtonSend", "SellPackClick", [this] {
        taskUIAction();
        if (const Tile::Order order = selectedOrder("onButtonSellPackClick")) {
            sellPack(order);
        }
    });
    part("BlockOrder.ButtonSend").takesDoubleClicks = part("BlockOrder.ButtonDelete").takesDoubleClicks = false;
    onClick("BlockOrder.ButtonDelete", "CancelPackClick", [this] { onButtonCancelPackClick(); });
    onClick("BlockOrderCancel.ButtonBuy", "SpeedUpCanceledPackClick", [this] { onButtonSpeedUpCanceledPackClick(); });
    listenUntilClosed(MarketEvent::MARKET_SELL_COMPLETED, [this] { onMarketManagerSellCompleted(); });
    listenUntilClosed(MarketEvent::START_MARKET_SELL_TASK_SCANARIO, [this] {
        _isSellScenarioStarted = true;
        if (opened()) {
            taskPrepareShowFirstSellPack();
        }
    });

    refresh();
    if (_curSelectedSellTile && !_curSelectedSellTile->isReady() && _sellTilesSorted.front()->isReady()) {
        select(_sellTilesSorted.front());
    }
}

/// The guiding scene's arrow doesn't move once it is placed, so it gets its target when the window has stopped growing.
void DovizudivMarketSellDialog::completeTweenOpen() {
    MarketDialogBase::completeTweenOpen();
    if (_isSellScenarioStarted) {
        taskPrepareShowFirstSellPack();
    }
}

void DovizudivMarketSellDialog::onTemplateChanged() {
    if (_marketManager) {
        taskUIAction();
    }
}

void DovizudivMarketSellDialog::refresh() {
    uiRefreshTiles();
    select(tileOfSlot(rememberedSlot()));
}

void DovizudivMarketSellDialog::advanceTime(float time) {
    uiUpdateTimerLabels();
    if (_cooldownReadyCheckbox.isOK(time)) {
        for (const Ref<Tile>& tile : _sellTiles) {
            tile->setReady(canSend(*tile));
        }
    }
}

// The board.

void DovizudivMarketSellDialog::uiRefreshTiles() {
    const farm::MarketDO::Orders& orders = market().sellLotsArray;
    const std::vector<int> lockedLevels = _marketManager->getMarketSellSlotsToUnlock();
    const int nextLevel = farm::FarmUser::instance().level() + 1;
    const bool hasSameOrders = _sellTiles.size() == orders.size() + lockedLevels.size() &&
                               std::ranges::all_of(_sellTiles, [this](const Ref<Tile>& tile) {
                                   return tile->packDO == market().getSellLots(tile->arrayIndex);
                               });
    const float scrolled = hasSameOrders ? _scrollContainerSell->percentPosition().y : 0;

    if (hasSameOrders) {
        // A cancelled order keeps its place on the board.
        for (Ref<Tile>& tile : _sellTilesSorted) {
            if (const int slot = tile->arrayIndex;
                tile->packDO && tile->isCancelled != market().isSellPackCancelled(slot)) {
                _scrollContainerSell->removeItem(tile, true);
                tile = _sellTiles[static_cast<size_t>(slot)] = uiCreateSellTile(slot, nextLevel);
            }
        }
        _scrollContainerSell->clearContent(false);
    } else {
        _scrollContainerSell->clearContent();
        _sellTiles.clear();
        for (size_t slot = 0; slot < orders.size() + lockedLevels.size(); ++slot) {
            const int level = slot < orders.size() ? nextLevel : lockedLevels[slot - orders.size()];
            _sellTiles.push_back(uiCreateSellTile(static_cast<int>(slot), level));
        }
        _sellTilesSorted = _sellTiles;
        std::ranges::stable_sort(_sellTilesSorted, {}, rankOnTheBoard);
    }
    for (const Ref<Tile>& tile : _sellTilesSorted) {
        _scrollContainerSell->addItem(tile);
    }
    _scrollContainerSell->repositionItems();
    _scrollContainerSell->setPercentPositionY(scrolled);
}

Ref<DovizudivMarketItemSell> DovizudivMarketSellDialog::uiCreateSellTile(int slot, int levelToUnlock) {
    const auto tile = make<Tile>(slot, market().getSellLots(slot), market().isSellPackCancelled(slot), levelToUnlock);
    tile->setReady(canSend(*tile));
    ui::whenClicked(this, tile.get(), [this, slot] { onSellTileClicked(slot); });
    return tile;
}

bool DovizudivMarketSellDialog::canSend(const Tile& tile) const {
    return tile.packDO && !market().isSellPackCancelled(tile.arrayIndex) &&
           MarketManager::haveEnoughResources(tile.packDO->resources);
}

void DovizudivMarketSellDialog::uiUpdateTimerLabels() {
    for (const Ref<Tile>& tile : _sellTiles) {
        if (!tile->isCancelled) {
            continue;
        }
        const int seconds = std::max(market().getSecondsRemainBeforeSellUpdate(tile->arrayIndex), 0);
        tile->updateCancelledTime(seconds);
        if (tile == _curSelectedSellTile && std::exchange(_shownSeconds, seconds) != seconds) {
            setTfText("PopupCanvas.BlockOrderCancel.tfCount", player::TimeUtil::formatDynamicDateNumbers(seconds));
        }
    }
}

// The selection.

Ref<DovizudivMarketItemSell> DovizudivMarketSellDialog::tileOfSlot(int slot) const {
    return slot >= 0 && slot < std::ssize(_sellTiles) ? _sellTiles[static_cast<size_t>(slot)] : nullptr;
}

void DovizudivMarketSellDialog::select(Ref<Tile> tile) {
    if ((!tile || !tile->packDO) && !_sellTilesSorted.empty()) {
        tile = _sellTilesSorted.front();
    }
    _curSelectedSellTile = tile;
    rememberedSlot() = tile ? tile->arrayIndex : NO_SLOT;
    for (const Ref<Tile>& each : _sellTiles) {
        each->setSelected(each == tile);
    }

    _blockOrderCancel->setVisible(tile && tile->isCancelled);
    _blockOrder->setVisible(tile && tile->packDO && !tile->isCancelled);
    if (_blockOrder->visible()) {
        _blockOrder->showOrder(*tile->packDO, tile->getPackDisplayName());
    }
    setTfText("PopupCanvas.BlockOrderCancel.ButtonBuy.tfPrice",
              std::to_string(MarketManager::marketBalance().getCancelledLotResrfeshPrice()));
    uiUpdateTimerLabels();
}

void DovizudivMarketSellDialog::onSellTileClicked(int slot) {
    if (slot != rememberedSlot()) {
        taskUIAction();
    }
    select(tileOfSlot(slot));
}

// The buttons.

DovizudivMarketItemSell::Order DovizudivMarketSellDialog::selectedOrder(std::string_view handler) const {
    Tile::Order order = _curSelectedSellTile ? market().getSellLots(_curSelectedSellTile->arrayIndex) : nullptr;
    if (!order) {
        Cc::warn(fmt::format("DovizudivMarketDialog.{}() :: no sell pack selected", handler));
    }
    return order;
}

/// Runs again once the player has bought what was missing, by when the order may have left the board.
void DovizudivMarketSellDialog::sellPack(const Tile::Order& order) {
    const int slot = _marketManager->getSellPackIndexByPackObject(*order);
    if (closed() || slot == NO_SLOT || market().isSellPackCancelled(slot)) {
        return;
    }
    const auto check = make<player::RewardRequirementCheckParams>();
    check->forceMultiRequirementsWindow = true;
    check->checkUntilFirstRequirementFails = false;
    check->noResDialogDescription = "dovizudivNoResourcesDialog_market_tfDescr";
    check->successCallback = Delegate<void()>::closure(this, [this, order] { sellPack(order); });
    if (!RewardManager::getInstance().checkRewardRequirements(order->getRewardData(), RewardAction::FINISH, check)) {
        return;
    }
    services::SoundManager::getInstance()->playSound("finish_quest");
    _sentOrder = order;
    rememberedSlot() = NO_SLOT;
    _marketManager->sellPack(*order);
    close();
}

void DovizudivMarketSellDialog::onButtonCancelPackClick() {
    taskUIAction();
    if (const Tile::Order order = selectedOrder("onButtonCancelPackClick")) {
        uiLock();
        rememberedSlot() = NO_SLOT;
        _marketManager->cancelSellPack(*order);
    }
}

void DovizudivMarketSellDialog::onButtonSpeedUpCanceledPackClick() {
    taskUIAction();
    const Tile::Order order = selectedOrder("onButtonSpeedUpCanceledPackClick");
    if (!order) {
        return;
    }
    if (const int slot = _curSelectedSellTile->arrayIndex; !market().isSellPackCancelled(slot)) {
        Cc::error("DovizudivMarketDialog.onButtonSpeedUpCanceledPackClick() :: try to speedup not cancelled pack!");
        Cc::log("sellPackCurIndex = " + std::to_string(slot));
        player::SupportUtil::sendLog("errCatched");
        close();
    } else if (RewardManager::getInstance().checkRewardRequirements(MarketManager::marketBalance().getRewards(),
                                                                    farm::MarketAction::REFRESH_CANCELLED_SELL_SLOT)) {
        uiLock();
        _marketManager->speedUpCancelledSellPackRefresh(*order);
    }
}

/// Sending closes the dialog, so only an answer that comes at once finds it open.
void DovizudivMarketSellDialog::onMarketManagerSellCompleted() {
    if (_sentOrder) {
        flyRewards({{player::RewardNames::FARM_MONEY, _sentOrder->price, refTo(_blockOrder->getElement("FarmCoinBg"))},
                    {player::RewardNames::XP, _sentOrder->xp, refTo(_blockOrder->getElement("IconExpBig"))}});
    }
}

void DovizudivMarketSellDialog::onRewardsLayerComplete() {
    MarketDialogBase::onRewardsLayerComplete();
    _isSellPackCompleted = true;
    if (_isSellScenarioStarted && !closed()) {
        taskPrepareShowFirstSellPack();
    }
}

// The guiding scene.

void DovizudivMarketSellDialog::taskPrepareShowFirstSellPack() {
    if (const auto ready = std::ranges::find_if(_sellTilesSorted, &Tile::isReady); ready != _sellTilesSorted.end()) {
        select(*ready);
        tellScene(GuideAction::Show1stSellPack, _blockOrder->getButton("ButtonSend"));
    } else if (_isSellPackCompleted) {
        tellScene(GuideAction::ShowCloseButton, &part("ButtonClose"));
    } else {
        select(_blockOrderCancel->visible() ? nullptr : _curSelectedSellTile);
        tellScene(GuideAction::ShowNeedProduct,
                  _blockOrder->visible() ? _blockOrder->getFirstIncompleteResourceImage() : nullptr);
    }
}

void DovizudivMarketSellDialog::taskUIAction() {
    if (std::exchange(_isSellScenarioStarted, false)) {
        tellScene(GuideAction::UiAction, nullptr);
    }
}

void DovizudivMarketSellDialog::tellScene(GuideAction action, DisplayObject* target) {
    const auto message = make<farm::MarketGuideMessage>(action, target ? refTo(target) : nullptr, refTo(this));
    eventDispatcher().dispatchEvent(MarketEvent(MarketEvent::COMPLETE_MARKET_SELL_TASK_SCANARIO, message));
}

}  // namespace game::dialogs
