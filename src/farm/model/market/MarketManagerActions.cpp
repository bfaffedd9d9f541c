// What the player does in the market, the commands that carry it, and what the player can afford.
#include <fmt/format.h>

#include <algorithm>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/commands/MarketCommands.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/market/MarketEvent.h"
#include "farm/model/market/MarketManager.h"
#include "farm/model/market/marketGeneration.h"
#include "farm/model/market/marketRewards.h"
#include "farm/model/statistics/FarmSessionManagerModule.h"
#include "farm/model/user/FarmUser.h"
#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/analytics/session/SessionManager.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"

namespace game::farm {

using player::RewardManager;
using player::SessionManager;

namespace {

void warnOfAction(std::string_view action, std::string_view problem) {
    Cc::warn(fmt::format("MarketManager.{}() :: {}", action, problem));
}

// Asks for the player's coins, which pay for the extra slot and the speed-ups. Lots and booster
// packs are measured against the farm money instead.
bool hasCoins(int price) {
    return player::User::instance().currency().coins >= price;
}

/// Adds up the counts of a resource that the order lists more than once.
bool isInStorage(const MarketPackConfigDO& order) {
    // Requirements carry their counts as negative numbers, so a cost of -5 passes with 5 or more
    // in the storage. An order that requires nothing passes too.
    return std::ranges::all_of(
        RewardManager::getRequirements(order.getRewardData(), player::RewardAction::FINISH),
        [](const auto& cost) { return FarmUser::instance().inventory().getCountName(cost.first) >= -cost.second; });
}

// Gives back the pack's five fields and nothing else, so what has happened to the lots and orders
// meanwhile stays. generateBuyBooster writes the same five; a further field belongs in both
// places.
void restoreBoosterPack(MarketDO& state, const MarketDO& before) {
    state.buyBoostersArray = before.buyBoostersArray;
    state.buyBoostersConfigId = before.buyBoostersConfigId;
    state.buyBoostersPrice = before.buyBoostersPrice;
    state.buyBoostersDiscount = before.buyBoostersDiscount;
    state.buyBoostersPosition = before.buyBoostersPosition;
}

/// Returns what gives the slot its present order and cancel time back.
auto undoOfOrderSlot(const MarketDO& before, int slot) {
    // Order and time are copied now, so this must be called before the action touches the slot. A
    // slot without an entry gets 0, the value that also clears a cancel time.
    const int64_t* const cancelTime = before.sellSlotsCancellTime.find(slot);
    return [slot, order = before.getSellLots(slot), time = cancelTime ? *cancelTime : int64_t{0}](MarketDO& state) {
        // The list may have been exchanged by the time the answer comes, so the slot is checked
        // again.
        if (slot < std::ssize(state.sellLotsArray)) {
            state.sellLotsArray[slot] = order;
            state.setSecondsRemainBeforeSellUpdate(slot, time);
        }
    };
}

}  // namespace

// Commands.

FarmBuildingID MarketManager::getMarketBuildingId(std::string_view marketType) const {
    // Whatever isn't the market is taken for the board. A building that doesn't stand gives a
    // default id.
    const Ref<FarmBuilding>& building = marketType == MarketType::MARKET ? _marketBuilding : _sellBuilding;
    return building ? building->id : FarmBuildingID();
}

// Needs the state, so callers make sure of _marketDo first. Call it after the change, because the
// command has to carry the state as the action leaves it.
std::string MarketManager::stateText(std::string_view marketType) const {
    return _marketDo->serializeToObfuscatedJSON(marketType);
}

// Sent without a callback, so nothing is taken back if this command fails.
void MarketManager::serverRequestMarketUpdate(std::string_view marketType) const {
    net::ApiConnector::getInstance().call(
        make<MethodMarketUpdate>(getMarketBuildingId(marketType), stateText(marketType), marketType));
}

// Expects the change to be in the state already. Success raises `doneEvent`, runs `onDone` and
// then announces MARKET_UPDATED. A refusal runs `undo` before MARKET_UPDATED, so that listeners
// read the restored state.
void MarketManager::send(const Ref<net::Method>& command, const char* marketType, const char* doneEvent, Undo undo,
                         std::function<void()> onDone) {
    // The callback keeps the manager and belongs to the user, because the answer may come after the farm has closed.
    const auto self = std::static_pointer_cast<MarketManager>(shared_from_this());
    // Shared by the two callbacks below. It starts as false, so a command that is dropped without
    // an answer counts as refused.
    const auto isDone = std::make_shared<bool>(false);
    // This also runs when the connector drops the command, and the callback with it.
    const auto pending = std::make_shared<Hold>(&FarmUser::instance(), [self, command, isDone, undo] {
        // Matches for the purchase of a slot only. Until it is cleared, buyBuySlot turns further
        // purchases away.
        if (command == self->_pendingBuySlotRequest) {
            self->_pendingBuySlotRequest = nullptr;
        }
        if (!*isDone && undo) {
            undo(*self->_marketDo);
        }
        self->announce(MarketEvent::MARKET_UPDATED);
    });
    const auto onReply = [=, canUndo = undo != nullptr](const Value& reply) {
        *isDone = !reply.has("error");
        if (*isDone && doneEvent) {
            self->announce(doneEvent);
        }
        if (*isDone && onDone) {
            onDone();
        }
        // Runs the Hold's callback now, so that the undo is finished before the update below
        // writes the state into its command.
        pending->release();
        // A sale from the storage passes neither an undo nor a side; `canUndo` keeps that null
        // side out of the call.
        if (!*isDone && canUndo) {
            // Commands that were queued meanwhile carry the refused change, so the restored state must follow them.
            self->serverRequestMarketUpdate(marketType);
        }
    };
    net::ApiConnector::getInstance().call(command, net::ReplyCallback::closure(&FarmUser::instance(), onReply));
}

// The market.

void MarketManager::buyResourse(const MarketResourceConfigDO& lot, std::optional<int> arrayIndex) {
    // An index of -1 counts as none. A lot that was drawn twice has the same id in both slots and
    // the search stops at the first, so the second is reached by its index.
    const int slot = arrayIndex.value_or(-1) != -1 ? *arrayIndex : getBuyResourceIndexByPackUniqueId(lot.uniqueId);
    if (!_marketDo || slot < 0 || slot >= std::ssize(_marketDo->buyResourcesArray)) {
        warnOfAction("buyResourse", "Can't find this resource in the list: " + lot.toString());
        return;
    }
    // A copy, because the slot's count is about to become 0 while the trade and the undo need the
    // full one.
    const MarketResourceConfigDO bought = _marketDo->buyResourcesArray[slot];
    if (bought.count < 1) {
        warnOfAction("buyResourse", "Resources in this slot have been already sold: " + lot.toString());
        return;
    }
    // The sold lot keeps its slot, with a count of 0. Erasing it would shift the indexes that
    // other commands and their undos hold.
    _marketDo->buyResourcesArray[slot].count = 0;

    const player::RewardData trade = bought.getRewardData();
    const char* const side = MarketType::MARKET;
    send(make<MethodMarketBuy>(getMarketBuildingId(side), slot, bought.price, stateText(side), trade), side, nullptr,
         [slot, bought](MarketDO& state) {
             std::vector<MarketResourceConfigDO>& lots = state.buyResourcesArray;
             // Puts the lot back only while its sold remains are still there. After a refresh the
             // slot may hold another lot, which must not be overwritten.
             if (slot < std::ssize(lots) && lots[slot].isSold() && lots[slot].uniqueId == bought.uniqueId) {
                 lots[slot] = bought;
             }
         });
    const FarmSessionManagerModule& statistics = FarmSessionManagerModule::getInstance();
    statistics.marketBuyResourse(trade);
    statistics.farmMoneySpentDetails(bought.name, bought.price);
}

void MarketManager::buyBuySlot() {
    if (!_marketDo) {
        return;
    }
    if (!haveEnoughMoneyForNewBuySlot()) {
        warnOfAction("buyBuySlot", "Not enough money to buy an extra slot");
        return;
    }
    // One purchase at a time: the undo cuts the list to the slot count from before its own
    // purchase, so with two under way the first could cut off the slot of the second.
    if (_pendingBuySlotRequest) {
        warnOfAction("buyBuySlot", "Can't buy a slot before previous request is completed");
        return;
    }
    const int price = marketBalance().getPurchaseBuySlotPrice();
    SessionManager::coinsSpentDetails("market_buy_slot", price);
    // Taken before extraBuySlots grows, because this is the size to which the undo cuts the list.
    const auto slotsBefore = static_cast<size_t>(getBuySlotsAvailable());
    ++_marketDo->extraBuySlots;

    const char* const side = MarketType::MARKET;
    // Set before send(), whose callback compares its command with this field in order to clear it.
    _pendingBuySlotRequest = make<MethodMarketBuySlot>(getMarketBuildingId(side), price, stateText(side));
    send(_pendingBuySlotRequest, side, nullptr, [slotsBefore](MarketDO& state) {
        --state.extraBuySlots;
        // A frame may have filled the new slot by now. With 6 slots before and 7 lots now, the
        // last lot goes. With 4 lots the list stays at 4, since the minimum keeps resize from
        // adding blank ones.
        state.buyResourcesArray.resize(std::min(state.buyResourcesArray.size(), slotsBefore));
    });
}

void MarketManager::buyBoosters() {
    // Read first, because generateBuyBooster overwrites it with the next pack's price. Without a
    // state the price is 0, so the check below also covers a missing _marketDo.
    const int price = getPurchaseBoostersPrice();
    if (price <= 0 || !hasBoosterForSale()) {
        warnOfAction("buyBoosters", "there is nothing to buy or price is invalid!");
        return;
    }
    // The next pack moves in at once, so the goods for the command and the values for the undo
    // come from this copy.
    const MarketDO before = *_marketDo;
    generateBuyBooster(*_marketDo);

    const char* const side = MarketType::MARKET;
    send(make<MethodMarketBuyBoosters>(getMarketBuildingId(side), price, stateText(side),
                                       createRewardDataForBoostersBuy(before.buyBoostersArray, price)),
         side, MarketEvent::MARKET_BUY_COMPLETED, [before](MarketDO& state) { restoreBoosterPack(state, before); });
}

void MarketManager::speedUpRefreshBuyResources() {
    if (!_marketDo) {
        return;
    }
    if (!haveEnoughMoneyToRefreshBuySlots()) {
        warnOfAction("speedUpRefreshBuyResources", "Not enough money to refresh buy-slots and boosters");
        return;
    }
    const char* const action = MarketAction::REFRESH_BUY_SLOT;
    SessionManager::coinsSpentDetails(action, RewardManager::getRequirementQuantity(
                                                  marketBalance().getRewards(), action, player::RewardNames::COINS));
    const MarketDO before = *_marketDo;
    // The lots come first, because generateBuyBooster draws the pack's position from their number.
    generateBuyLots(*_marketDo, getBuySlotsAvailable(), true);
    generateBuyBooster(*_marketDo);

    const char* const side = MarketType::MARKET;
    send(make<MethodMarketBuyRefresh>(getMarketBuildingId(side), marketBalance().getBuySpeedUpPrice(), stateText(side)),
         side, nullptr, [before](MarketDO& state) {
             // The time goes back together with the lots; otherwise a refused refresh would still
             // have restarted their renewal.
             state.buyResourcesArray = before.buyResourcesArray;
             state.buyUpdateTime = before.buyUpdateTime;
             restoreBoosterPack(state, before);
         });
}

// The board.

int MarketManager::findOrderFor(std::string_view action, const MarketPackConfigDO& order) const {
    const int slot = getSellPackIndexByPackObject(order);
    if (slot == -1) {
        warnOfAction(action, "Can't find this pack in the list: " + order.toString());
    }
    return slot;
}

void MarketManager::sellPack(const MarketPackConfigDO& packToSell) {
    const int slot = findOrderFor("sellPack", packToSell);
    if (slot == -1) {
        // A sale that fails also forgets the one before it, so getLastSoldPack() doesn't answer
        // with an earlier order.
        _lastSoldPack = nullptr;
        return;
    }
    // Made while the slot still has its order. It keeps the cancel time as well, which is cleared
    // when the slot is filled again.
    const Undo undo = undoOfOrderSlot(*_marketDo, slot);
    // The slot gives up its reference here, so `order` keeps the object for the trade, the command
    // and the callback. From here on it is used in place of packToSell.
    const Ref<const MarketPackConfigDO> order = std::exchange(_marketDo->sellLotsArray[slot], nullptr);
    _lastSoldPack = order;
    // Runs before stateText(), so that the command reports the successor along with the sale.
    generateOrders(false);

    const player::RewardData trade = order->getRewardData();
    const char* const side = MarketType::BOARD;
    send(make<MethodMarketSell>(getMarketBuildingId(side), slot, order->price, order->xp, stateText(side), trade), side,
         MarketEvent::MARKET_SELL_COMPLETED, undo, [order, trade] {
             // Counted after a successful answer only, whereas cancelSellPack counts its rejection
             // at once.
             FarmSessionManagerModule::getInstance().marketOrderComplete(order->name, trade);
             FarmUser::instance().dispatchEvent(FarmGameEvent(FarmGameEvent::MARKET_SELL_PACK, order->name));
         });
}

void MarketManager::cancelSellPack(const MarketPackConfigDO& packToCancel) {
    const int slot = findOrderFor("cancelSellPack", packToCancel);
    if (slot == -1) {
        return;
    }
    const Undo undo = undoOfOrderSlot(*_marketDo, slot);
    // The order stays in its slot and is marked with the present time in seconds. A refusal puts
    // the earlier time back, or 0 if there was none.
    _marketDo->setSecondsRemainBeforeSellUpdate(slot, toInt64(player::TimeUtil::localTimeSeconds()));

    const char* const side = MarketType::BOARD;
    send(make<MethodMarketCancel>(getMarketBuildingId(side), slot, stateText(side), side), side,
         MarketEvent::MARKET_CANCEL, undo);
    FarmSessionManagerModule::getInstance().marketOrderReject(packToCancel.name);
}

void MarketManager::speedUpCancelledSellPackRefresh(const MarketPackConfigDO& packToRefresh) {
    const int slot = findOrderFor("speedUpCancelledSellPackRefresh", packToRefresh);
    if (slot == -1) {
        return;
    }
    const Undo undo = undoOfOrderSlot(*_marketDo, slot);
    _marketDo->setSecondsRemainBeforeSellUpdate(slot, 0);
    // The order is remembered so that the generation can avoid its resources, which would
    // otherwise be free to be drawn again as soon as the slot is empty.
    _skippedSellLot = std::exchange(_marketDo->sellLotsArray[slot], nullptr);
    if (!generateOrders(false)) {
        _skippedSellLot = nullptr;  // an order for the same resources is better than none
        if (!generateOrders(false)) {
            warnOfAction("speedUpCancelledSellPackRefresh", "There is no order to take its place");
            // No command has been made yet, so the slot is restored directly and no coins are
            // asked for.
            undo(*_marketDo);
            announce(MarketEvent::MARKET_UPDATED);  // the dialog waits for it
            return;
        }
    }

    const char* const side = MarketType::BOARD;
    const int price = marketBalance().getCancelledLotResrfeshPrice();
    send(make<MethodMarketSellRefresh>(getMarketBuildingId(side), slot, price, stateText(side)), side, nullptr, undo);
}

// The storage.

bool MarketManager::sellStorageResources(const std::string& resourceName, int resourceCount, bool oldVerison) {
    const BuildingDO* const resource = FarmGameConfig::instance().buildingInfo.getByName(resourceName);
    // The lower limit on the count is needed because every stock is at least as large as a
    // negative count.
    if (!resource || !resource->isInventoryItem() || resourceCount < 1 ||
        getResourceAmount(*resource) < resourceCount) {
        return false;
    }
    if (_isStopped) {
        return true;
    }
    const int level = FarmUser::instance().level();
    const int price = oldVerison ? marketBalance().getResourcesStorageSellPrice(*resource, resourceCount, level)
                                 : getResourcesStorageSellPrice(*resource, resourceCount, level);
    announce(MarketEvent::MARKET_SELL_BEGIN);
    // The storage isn't changed here, so there is nothing to undo, and the side is null because no
    // building's state is sent. A refusal raises MARKET_UPDATED alone.
    send(make<MethodStorageSellResource>(resourceName, resourceCount, price, oldVerison), nullptr,
         MarketEvent::MARKET_SELL_COMPLETED, {});
    return true;
}

// Queries.

int MarketManager::getBuyResourceIndexByPackUniqueId(int id) const {
    for (int slot = 0; _marketDo && slot < std::ssize(_marketDo->buyResourcesArray); ++slot) {
        if (_marketDo->buyResourcesArray[slot].uniqueId == id) {
            return slot;
        }
    }
    return -1;
}

int MarketManager::getSellPackIndexByPackObject(const MarketPackConfigDO& order) const {
    for (int slot = 0; _marketDo && slot < std::ssize(_marketDo->sellLotsArray); ++slot) {
        // Compares addresses, so two orders with equal content are told apart.
        if (_marketDo->sellLotsArray[slot].get() == &order) {
            return slot;
        }
    }
    return -1;
}

int MarketManager::getResourceAmount(const BuildingDO& resourceDO) {
    return FarmUser::instance().inventory().getCountName(resourceDO.name);
}

// Checks each entry by itself against the whole stock. With 5 held, entries of 3 and 4 of the same
// resource both pass, where isInStorage asks for 7. An empty list passes.
bool MarketManager::haveEnoughResources(const std::vector<MarketResourceConfigDO>& resources) {
    return std::ranges::all_of(resources, [](const MarketResourceConfigDO& resource) {
        return getResourceAmount(*resource.resourceDO) >= resource.count;
    });
}

bool MarketManager::haveEnoughMoneyForBuyResource(const MarketResourceConfigDO& lot) {
    return FarmUser::instance().farmMoney() >= lot.price;
}

// Without a pack the price is 0 and this holds for every balance that isn't negative, so ask
// hasBoosterForSale() whether there is a pack at all.
bool MarketManager::haveEnoughMoneyForBoosters() const {
    return FarmUser::instance().farmMoney() >= getPurchaseBoostersPrice();
}

bool MarketManager::haveEnoughMoneyForNewBuySlot() {
    return hasCoins(marketBalance().getPurchaseBuySlotPrice());
}

bool MarketManager::haveEnoughMoneyToRefreshBuySlots() {
    return hasCoins(marketBalance().getBuySpeedUpPrice());
}

bool MarketManager::haveEnoughMoneyForCancelledSellPackRefresh() {
    return hasCoins(marketBalance().getCancelledLotResrfeshPrice());
}

bool MarketManager::haveAvailableToSellLot() const {
    for (int slot = 0; _marketDo && slot < std::ssize(_marketDo->sellLotsArray); ++slot) {
        const Ref<const MarketPackConfigDO>& order = _marketDo->sellLotsArray[slot];
        // An empty slot is null and must be ruled out before isInStorage reads the order.
        if (order && !_marketDo->isSellPackCancelled(slot) && isInStorage(*order)) {
            return true;
        }
    }
    return false;
}

}  // namespace game::farm
