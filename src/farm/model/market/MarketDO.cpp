/*
 * Restores a player's market from its stored state, writes it back in two halves, and answers how
 * long renewals still take. Parsing looks up each stored id in the configuration, copies the
 * record, fills in the stored count and computes the price afresh, so the configuration has to be
 * loaded first, and orders also need the user's level. Slots are positions in the arrays: empty
 * ones are kept as null orders, and cancel times are keyed by the same positions. merge fills gaps
 * in one state from another.
 */
#include "farm/model/market/MarketDO.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <optional>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Json.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/checkedEntries.h"
#include "player/time/TimeUtil.h"

namespace game::farm {

namespace {

/// Servers write the numbers of the state as numbers or as their decimal texts.
double stateNumber(const Value& value) {
    // A text that isn't a number counts as 0.
    return value.isString() ? parseNumber(value.asString()).value_or(0) : value.asDouble();
}

void reportInState(std::string_view problem) {
    Cc::error(fmt::format("MarketDO :: parse, {}", problem));
}

int secondsLeftOf(int waitSeconds, int64_t startTime) {
    // Fractions of a second are dropped: with a wait of 3600, a start at 1000 and the clock at
    // 1600.7, 600 seconds have passed and 3000 are left. Once the wait is over the result goes
    // below 0.
    const double passed = std::trunc(player::TimeUtil::localTimeSeconds() - static_cast<double>(startTime));
    return passed < 0 ? 0 : toInt(waitSeconds - passed);  // the device's clock was ahead at the start
}

/// A copy of the configured resource with this count; nothing for an unknown id.
std::optional<MarketResourceConfigDO> storedResource(int id, const Value& count) {
    const MarketResourceConfigDO* const config =
        FarmGameConfig::instance().marketDOManager.getResourceConfigByUniqueID(id);
    if (!config) {
        return std::nullopt;
    }
    // The count is set on a copy, as the configured record is shared. It isn't checked against the
    // allowed range here; isCorrupted does that.
    MarketResourceConfigDO resource = *config;
    resource.count = toInt(stateNumber(count));
    return resource;
}

/// `entry` is the order's id, followed by the id and the count of each resource.
Ref<const MarketPackConfigDO> storedOrder(MarketPackConfigDO order, const ValueList& entry) {
    // For the entry 7, 3, 5, 9, 2 the order is 7, with 5 of resource 3 and 2 of resource 9. The
    // bound makes sure that an id has its count behind it.
    for (size_t index = 1; index + 1 < entry.size(); index += 2) {
        const int resourceId = toInt(stateNumber(entry[index]));
        if (const std::optional<MarketResourceConfigDO> resource = storedResource(resourceId, entry[index + 1])) {
            order.resources.push_back(*resource);
        } else {
            // The order is kept with its remaining resources.
            reportInState(
                fmt::format("can't find a resource from pack with UniqueId = {}:{}", order.uniqueId, resourceId));
        }
    }
    // Pricing comes after the loop, when the order has its resources, and before the order is
    // shared as const.
    FarmGameConfig::instance().marketBalance.priceOrder(order, FarmUser::instance().level());
    return std::make_shared<MarketPackConfigDO>(std::move(order));
}

}  // namespace

void MarketDO::parse(const Value& state) {
    // Anything but a map leaves the whole state as it was.
    if (!state.isMap()) {
        if (state != Value::list()) {  // servers write an empty map as an empty list
            reportInState("the state is not a map");
        }
        return;
    }
    // A missing key falls back to the present value, so it passes through the clamp unchanged
    // unless that value was out of range.
    const int slots = player::intEntry(state, "extraBuySlots", extraBuySlots);
    extraBuySlots = std::clamp(slots, 0, MarketGameBalance::MOST_SLOTS);
    if (extraBuySlots != slots) {
        reportInState(fmt::format("can't have {} extra slots", slots));
    }
    if (state.has("buyUpdateTime")) {
        buyUpdateTime = toInt64(stateNumber(state["buyUpdateTime"]));
    }
    if (state.has("sellSlotsCancellTime")) {
        // The stored times replace the old ones as a whole; otherwise a slot that is no longer
        // cancelled would keep its time.
        sellSlotsCancellTime.clear();
        for (const auto& [slot, time] : player::mapEntry(state, "sellSlotsCancellTime").entries()) {
            sellSlotsCancellTime.set(parseInt(slot), toInt64(stateNumber(time)));
        }
    }
    // The id governs the other booster keys: without it, a position or a list of boosters in the
    // state is ignored.
    if (state.has("boostersId")) {
        parseBoosters(state);
    }
    if (state.has("buy")) {
        parseLots(player::listEntry(state, "buy"));
    }
    if (state.has("sell")) {
        parseOrders(player::listEntry(state, "sell"));
    }
}

void MarketDO::parseBoosters(const Value& state) {
    buyBoostersConfigId = state["boostersId"].toInt();
    buyBoostersPosition = state["boostersPos"].toInt();
    const MarketBoostersConfigDO* const config =
        FarmGameConfig::instance().marketDOManager.getBoostersConfigByUniqueID(buyBoostersConfigId);
    // An unknown id leaves the price, the discount and the boosters as they were. An id of 0 means
    // that there is no pack, so it isn't logged.
    if (!config) {
        if (buyBoostersConfigId != 0) {
            reportInState(fmt::format("can't find a boosters config with UniqueId = {}", buyBoostersConfigId));
        }
        return;
    }
    // These two come from the configuration, as the state holds just the id, the position and the
    // boosters.
    buyBoostersPrice = config->price;
    buyBoostersDiscount = config->discount;
    // Without a list the present boosters stay, while an empty list clears them.
    if (!state.has("boosters")) {
        return;
    }
    buyBoostersArray.clear();
    for (const Value& entry : player::listEntry(state, "boosters").items()) {
        const MarketBuyBoosterDO booster{textOf(entry["name"]), entry["count"].toInt()};
        // A count of 0 is accepted.
        if (booster.name.empty() || booster.count < 0) {
            reportInState("can't offer " + booster.toString());
        } else {
            buyBoostersArray.push_back(booster);
        }
    }
}

void MarketDO::parseLots(const Value& pairs) {
    buyResourcesArray.clear();
    for (const Value& pair : pairs.items()) {
        const int id = toInt(stateNumber(pair[0]));
        if (pair.items().size() < 2) {
            reportInState("a lot lacks its id or its count");
        } else if (std::optional<MarketResourceConfigDO> lot = storedResource(id, pair[1])) {
            // The lot has its stored count by now, so the price is worked out for the restored lot
            // and not for the bare configuration record.
            lot->price = MarketGameBalance::getResourcesBuyPrice(*lot);
            buyResourcesArray.push_back(*lot);
        } else {
            reportInState(fmt::format("can't find a resourse with UniqueId = {}", id));
        }
    }
}

void MarketDO::parseOrders(const Value& entries) {
    const MarketDOManager& configs = FarmGameConfig::instance().marketDOManager;
    sellLotsArray.clear();
    for (const Value& entry : entries.items()) {
        const int id = toInt(stateNumber(entry[0]));
        // An id followed by pairs has an odd length: 7, 3, 5 is complete, while 7, 3 lacks a
        // count. The single 0 of an empty slot passes as well.
        if (entry.items().size() % 2 == 0) {
            reportInState("an order lacks its id or a count");
        } else if (id == 0) {
            // The null holds the place, so the orders behind it keep their slot numbers and with
            // them their cancel times.
            sellLotsArray.push_back(nullptr);
        } else if (const MarketPackConfigDO* const config = configs.getLotConfigByUniqueID(id)) {
            sellLotsArray.push_back(storedOrder(*config, entry.items()));
        } else {
            reportInState(fmt::format("can't find a pack with UniqueId = {}", id));
        }
    }
}

std::string MarketDO::serializeToObfuscatedJSON(std::string_view marketType) const {
    if (marketType == MarketType::MARKET) {
        return writeJson(marketHalf());
    }
    // An unknown type gives an empty map, which parse accepts without changing anything.
    return marketType == MarketType::BOARD ? writeJson(boardHalf()) : "{}";
}

Value MarketDO::marketHalf() const {
    Value lots = Value::list();
    for (const MarketResourceConfigDO& lot : buyResourcesArray) {
        // The id comes before the count, the order in which parseLots reads them. A sold lot is
        // written too, with the count 0, so that it keeps its slot.
        lots.append(Value::list({lot.uniqueId, lot.count}));
    }
    Value boosters = Value::list();
    for (const MarketBuyBoosterDO& booster : buyBoostersArray) {
        boosters.append(Value::map({{"name", booster.name}, {"count", booster.count}}));
    }
    return Value::map({{"buy", lots},
                       {"boosters", boosters},
                       {"boostersId", buyBoostersConfigId},
                       {"boostersPos", buyBoostersPosition},
                       {"extraBuySlots", extraBuySlots},
                       {"buyUpdateTime", buyUpdateTime}});
}

Value MarketDO::boardHalf() const {
    Value orders = Value::list();
    for (const Ref<const MarketPackConfigDO>& order : sellLotsArray) {
        // An empty slot is written as a list with a single 0, which parseOrders turns back into
        // null.
        Value entry = Value::list({order ? order->uniqueId : 0});
        if (order) {
            for (const MarketResourceConfigDO& resource : order->resources) {
                entry.append(resource.uniqueId);
                entry.append(resource.count);
            }
        }
        orders.append(entry);
    }
    Value cancelTimes = Value::map();
    for (const auto& [slot, time] : sellSlotsCancellTime) {
        // Keys of a JSON map are texts; parse turns them back into slot numbers.
        cancelTimes.set(std::to_string(slot), time);
    }
    return Value::map({{"sell", orders}, {"sellSlotsCancellTime", cancelTimes}});
}

void MarketDO::merge(const MarketDO& another) {
    // The fields are tested one by one, so the result can mix values from both states.
    for (int MarketDO::* const field :
         {&MarketDO::buyBoostersConfigId, &MarketDO::buyBoostersPrice, &MarketDO::buyBoostersDiscount,
          &MarketDO::buyBoostersPosition, &MarketDO::extraBuySlots}) {
        if (this->*field == 0) {
            this->*field = another.*field;
        }
    }
    if (buyUpdateTime == 0) {
        buyUpdateTime = another.buyUpdateTime;
    }
    // The cancel times refer to slots of these orders, so both are taken together. If the other
    // state has no orders either, this one keeps its own times.
    if (sellLotsArray.empty() && !another.sellLotsArray.empty()) {
        sellLotsArray = another.sellLotsArray;
        sellSlotsCancellTime = another.sellSlotsCancellTime;
    }
    if (buyResourcesArray.empty()) {
        buyResourcesArray = another.buyResourcesArray;
    }
    if (buyBoostersArray.empty()) {
        buyBoostersArray = another.buyBoostersArray;
    }
}

int MarketDO::getSecondsRemainBeforeBuyUpdate() const {
    return secondsLeftOf(FarmGameConfig::instance().marketBalance.getBuyUpdateTimeSeconds(), buyUpdateTime);
}

Ref<const MarketPackConfigDO> MarketDO::getSellLots(int slotIndex) const {
    // The size is taken as a signed number, so it compares correctly with the int index.
    return slotIndex >= 0 && slotIndex < std::ssize(sellLotsArray) ? sellLotsArray[slotIndex] : nullptr;
}

int MarketDO::getSecondsRemainBeforeSellUpdate(int slotIndex) const {
    const int wholeWait = FarmGameConfig::instance().marketBalance.getSellUpdateTimeSeconds();
    const int64_t* cancelTime = sellSlotsCancellTime.find(slotIndex);
    // The smallest time is the earliest cancellation: with slot 0 at 500 and slot 2 at 300, the
    // wait is counted from 300.
    if (slotIndex == EARLIEST_SLOT) {
        for (const auto& [slot, time] : sellSlotsCancellTime) {
            if (!cancelTime || time < *cancelTime) {
                // The time is bound by reference because its address is used after the loop.
                cancelTime = &time;
            }
        }
    }
    // Without a cancelled slot there is no start to count from, so the answer is the full wait.
    return cancelTime ? secondsLeftOf(wholeWait, *cancelTime) : wholeWait;
}

void MarketDO::setSecondsRemainBeforeSellUpdate(int slotIndex, int64_t timestamp) {
    if (timestamp > 0) {
        sellSlotsCancellTime.set(slotIndex, timestamp);
    } else {
        // isSellPackCancelled tests whether an entry exists, so a stored 0 would still count as
        // cancelled.
        sellSlotsCancellTime.remove(slotIndex);
    }
}

}  // namespace game::farm
