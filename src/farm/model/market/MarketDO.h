#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "farm/model/market/MarketConfigs.h"
#include "platform/base/Object.h"
#include "platform/base/OrderedMap.h"

namespace game::farm {

/// The two sides of the market. Each is also the tag of the building that stores its half of the state.
struct MarketType {
    static constexpr const char* MARKET = "market";  ///< where the player buys lots and boosters
    static constexpr const char* BOARD = "board";    ///< where the player fulfils orders
};

/// The state of a player's market. Its times are seconds on the device's clock.
///
/// The stored form has a half for each side, and names the records of the configuration by their ids. Prices and
/// experience aren't stored, but computed again when the state is read:
///
///     {"buy": [[resourceId, count]], "boosters": [{"name": "wand", "count": 2}], "boostersId": 7, "boostersPos": 0,
///      "extraBuySlots": 0, "buyUpdateTime": 1614945600}
///     {"sell": [[packId, resourceId, count, resourceId, count], [0]], "sellSlotsCancellTime": {"0": 1614945600}}
class MarketDO {
public:
    using Orders = std::vector<Ref<const MarketPackConfigDO>>;

    /// Stands for the slot that was cancelled first.
    static constexpr int EARLIEST_SLOT = -1;

    /// Reads the keys that are present. An entry that is malformed or names an unknown id is logged and left out, so
    /// those after it move up.
    void parse(const Value& state);
    /// The JSON text of one MarketType's half.
    std::string serializeToObfuscatedJSON(std::string_view marketType) const;
    /// Takes from the other state what is 0 or empty in this one.
    void merge(const MarketDO& another);

    /// The lots and the booster pack are renewed together, when this is 0 or less.
    int getSecondsRemainBeforeBuyUpdate() const;

    /// Null for an empty slot and past the end.
    Ref<const MarketPackConfigDO> getSellLots(int slotIndex) const;
    bool isSellPackCancelled(int slotIndex) const { return sellSlotsCancellTime.has(slotIndex); }
    /// The wait until a cancelled order is replaced; the whole wait for a slot that isn't cancelled.
    int getSecondsRemainBeforeSellUpdate(int slotIndex) const;
    /// Stores the time at which the slot was cancelled; 0 or less forgets it.
    void setSecondsRemainBeforeSellUpdate(int slotIndex, int64_t timestamp);

    /// The lots, by slot. One that was bought stays, with the count 0.
    std::vector<MarketResourceConfigDO> buyResourcesArray;
    /// When all lots were last renewed.
    int64_t buyUpdateTime = 0;
    /// The slots that the player has bought.
    int extraBuySlots = 0;

    /// The booster pack on offer. Its id is 0 for none; its position is its place among the lots.
    std::vector<MarketBuyBoosterDO> buyBoostersArray;
    int buyBoostersConfigId = 0;
    int buyBoostersPrice = 0;
    int buyBoostersDiscount = 0;
    int buyBoostersPosition = 0;

    /// The orders, by slot; null is an empty slot. An order is known by its address.
    Orders sellLotsArray;
    OrderedMap<int, int64_t> sellSlotsCancellTime;

private:
    void parseBoosters(const Value& state);
    void parseLots(const Value& pairs);
    void parseOrders(const Value& entries);
    Value marketHalf() const;
    Value boardHalf() const;
};

}  // namespace game::farm
