#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "farm/model/market/MarketDO.h"
#include "farm/model/market/MarketGameBalance.h"
#include "farm/model/user/FarmBuilding.h"
#include "net/Method.h"
#include "platform/base/Hold.h"
#include "platform/events/EventDispatcher.h"
#include "platform/tween/IAnimatable.h"

namespace game::farm {

/// Runs the farm's two trading buildings while the farm is open: the market, where the player buys lots and a booster
/// pack, and the board, where the player fulfils orders.
///
/// In its first frame it reads the state that the two buildings store. In every frame it fills empty slots, renews what
/// is due, replaces what no longer fits the configuration, and sends each side that has changed. An action of the
/// player changes the state at once and then sends its command, whose answer takes the price and grants the goods. When
/// the command is refused or lost, the change is taken back, also after the manager has ended.
class MarketManager : public Object, public tween::IAnimatable {
public:
    /// The manager that was made last; null once it has stopped.
    static Ref<MarketManager> instance();

    void construct() override;
    /// Ends the renewal and the MarketEvents. Commands that are under way are still answered.
    void stop();
    void dispose() override { stop(); }

    void advanceTime(float /*time*/) override { initializeOrUpdate(); }
    void initializeOrUpdate();

    /// Null until the first frame in which one of the buildings stands.
    Ref<const MarketDO> marketDo() const { return _marketDo; }
    static const MarketGameBalance& marketBalance();
    /// Each is null while it is missing or a construction site.
    const Ref<FarmBuilding>& marketBuilding() const { return _marketBuilding; }
    const Ref<FarmBuilding>& boardBuilding() const { return _sellBuilding; }

    // The player's actions. One that can't be done logs a warning and changes nothing.

    /// Buys the lot in the given slot, or else the first lot that has this one's id.
    void buyResourse(const MarketResourceConfigDO& lot, std::optional<int> arrayIndex = {});
    /// The new slot is filled in the next frame.
    void buyBuySlot();
    void buyBoosters();
    void speedUpRefreshBuyResources();
    /// These three take an order of the state itself, not a copy.
    void sellPack(const MarketPackConfigDO& packToSell);
    void cancelSellPack(const MarketPackConfigDO& packToCancel);
    void speedUpCancelledSellPackRefresh(const MarketPackConfigDO& packToRefresh);
    /// Returns false, without a warning, unless the storage has that many. The old version prices the sale by the base
    /// price, the new one by the resource's action "barnSell".
    bool sellStorageResources(const std::string& resourceName, int resourceCount, bool oldVerison = false);
    /// For the developers' console. The new orders are sent with the board's next command.
    void debugReGenerateSellLots(bool forceReGenerateAllItems);

    // What is on offer. An index is -1 where there is none.

    int getBuyResourceIndexByPackUniqueId(int id) const;
    int getSellPackIndexByPackObject(const MarketPackConfigDO& order) const;
    /// The order that was fulfilled last; may be null.
    const Ref<const MarketPackConfigDO>& getLastSoldPack() const { return _lastSoldPack; }
    bool hasEmptyBuySlots() const;
    /// Looks at the last slot only.
    bool hasEmptySellSlots() const;
    bool hasBoosterForSale() const { return _marketDo && !_marketDo->buyBoostersArray.empty(); }
    int getPurchaseBoostersPrice() const { return _marketDo ? _marketDo->buyBoostersPrice : 0; }

    // What the player can afford.

    static int getResourceAmount(const BuildingDO& resourceDO);
    static bool haveEnoughResources(const std::vector<MarketResourceConfigDO>& resources);
    static bool haveEnoughMoneyForBuyResource(const MarketResourceConfigDO& lot);
    bool haveEnoughMoneyForBoosters() const;
    static bool haveEnoughMoneyForNewBuySlot();
    static bool haveEnoughMoneyToRefreshBuySlots();
    static bool haveEnoughMoneyForCancelledSellPackRefresh();
    /// Whether some order that isn't cancelled can be fulfilled now.
    bool haveAvailableToSellLot() const;

    // Slots and levels.

    int getBuySlotsAvailable() const;
    /// Whether every slot has its lot, so that the dialog offers a further slot.
    bool isAvailableBuyNewResourceSlot() const;
    int getSellSlotsAvailable() const;
    int getFarmLevelToOpenSellSlot(int slotsOpened) const;
    /// The farm levels at which the board's remaining slots open.
    std::vector<int> getMarketSellSlotsToUnlock() const;
    /// For each slot count in the range, the lowest level of the market that has it, or else the next higher count.
    static std::map<int, int> getMarketsSlotsToLevelMap(int slotsFrom, int slotsTo);
    /// The farm level that the tag's highest building requires; 1 for a tag without buildings.
    static int getFarmLevelOfDIscoveringBuilding(std::string_view tagOfBuilding);
    /// 0 without a market.
    int getCurrentMarketBuildingLevel() const { return _marketBuilding ? _marketBuilding->info->level : 0; }
    /// The number that the player is shown for a level of the market.
    int getGameplayMarketBuildingLevel(int level) const;

private:
    /// Takes the change of a refused command back.
    using Undo = std::function<void(MarketDO& state)>;

    void entityCreateHandler(events::Event& event);
    void trackBuilding(const Ref<FarmBuilding>& building);
    int boardLevel() const;

    void updateStateFromMarketBuilding(const Ref<FarmBuilding>& marketOrBoard);
    /// These two return whether their side has changed.
    bool renewBuySide();
    bool renewSellSide();
    bool isAbleToFillEmptyBuySlots();
    bool isAbleToFillEmptySellSlots();
    bool generateOrders(bool force);

    /// The slot of the order, or -1 after a warning in the name of the action.
    int findOrderFor(std::string_view action, const MarketPackConfigDO& order) const;
    FarmBuildingID getMarketBuildingId(std::string_view marketType) const;
    std::string stateText(std::string_view marketType) const;
    /// Its answer raises `doneEvent`, which may be null, and then MARKET_UPDATED.
    void send(const Ref<net::Method>& command, const char* marketType, const char* doneEvent, Undo undo,
              std::function<void()> onDone = {});
    void serverRequestMarketUpdate(std::string_view marketType) const;
    void announce(const char* eventType) const;

    Ref<FarmBuilding> _marketBuilding;
    Ref<FarmBuilding> _sellBuilding;
    Ref<MarketDO> _marketDo;
    std::vector<Hold> _listening;
    bool _isStopped = false;

    /// The command for a further slot, while it waits for its answer.
    Ref<net::Method> _pendingBuySlotRequest;
    /// The order that the player has paid to replace, until a generation has filled a slot.
    Ref<const MarketPackConfigDO> _skippedSellLot;
    Ref<const MarketPackConfigDO> _lastSoldPack;

    /// When it last proved impossible to fill the empty slots, in the device's milliseconds; 0 for never.
    double _timeCheckToFillEmptyBuySlots = 0;
    double _timeCheckToFillEmptySellSlots = 0;

    /// Every frame needs the board's level, so it is kept for one version of the configuration.
    mutable int _boardLevel = 0;
    mutable int _boardLevelConfigVersion = -1;
};

}  // namespace game::farm
