/*
 * Builds the market's records from configuration entries and checks them while doing so. The base
 * constructor runs first and reads the shared fields, then the derived one adds its own; an
 * exception from either rejects the whole record. Copies that a player's market holds are later
 * compared with the current configuration through isCorrupted, and getRewardData turns them into a
 * cost and a gain.
 */
#include "farm/model/market/MarketConfigs.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "farm/model/market/MarketDOManager.h"
#include "farm/model/market/marketRewards.h"
#include "platform/base/Numbers.h"
#include "platform/base/random.h"

namespace game::farm {

namespace {

void checkCountRange(std::string_view name, int from, int to) {
    // Equal counts are allowed and give a fixed amount; 0 to 0 passes too.
    if (from < 0 || to < from) {
        throw std::invalid_argument(fmt::format("'{}' has the counts {} to {}", name, from, to));
    }
}

}  // namespace

MarketBaseConfigDO::MarketBaseConfigDO(const Value& data)
    : uniqueId(data["uniqueId"].toInt()),
      name(textOf(data["name"])),
      farmLevelFrom(data["farmLevelFrom"].toInt()),
      farmLevelTo(data["farmLevelTo"].toInt()),
      randomWeight(data["randomWeight"].toInt()) {
    if (randomWeight < 0) {
        throw std::invalid_argument(fmt::format("'{}' has a negative weight", name));
    }
}

std::string MarketBaseConfigDO::describe(std::string_view className) const {
    return fmt::format("[{} '{}' weight={} ]", className, name, randomWeight);
}

MarketResourceConfigDO::MarketResourceConfigDO(const Value& data)
    : MarketBaseConfigDO(data), countFrom(data["countFrom"].toInt()), countTo(data["countTo"].toInt()) {
    // The first listed resource replaces the name read by the base. This comes before the count
    // check, so its error message carries the resource's name.
    if (const ValueList& names = data["resourceTypes"].items(); !names.empty()) {
        name = names.front().asString();
    }
    checkCountRange(name, countFrom, countTo);
}

bool MarketResourceConfigDO::isCorrupted(const MarketDOManager& manager) const {
    const MarketResourceConfigDO* const config = manager.getResourceConfigByUniqueID(uniqueId);
    // The limits come from the record found by id, not from this copy's own countFrom and countTo,
    // which may date from before a reload.
    return !config || count < config->countFrom || count > config->countTo;
}

int MarketResourceConfigDO::getInventorySize() const {
    // The product is formed as a double, so a large count can't overflow int.
    return toInt(static_cast<double>(count) * resourceDO->size());
}

int MarketResourceConfigDO::generateRandomCount() const {
    // For 2 to 5 the random part runs from 0 to 3 before rounding: below 0.5 gives 2, from 0.5 to
    // 1.5 gives 3, and only from 2.5 on gives 5.
    return countFrom + toInt(std::round(randomDouble() * (countTo - countFrom)));
}

player::RewardData MarketResourceConfigDO::getRewardData() const {
    return createRewardDataForResourceBuy(*this, price);
}

MarketPackConfigDO::MarketPackConfigDO(const Value& data)
    : MarketBaseConfigDO(data), types(textsOf(data["resourceTypes"])) {
    // MarketDO reads a stored id of 0 as a slot without an order, so an order of such a pack
    // couldn't be restored.
    if (uniqueId == 0) {
        throw std::invalid_argument(fmt::format("'{}' has the id 0, which stands for an empty slot", name));
    }
}

bool MarketPackConfigDO::isCorrupted(const MarketDOManager& manager) const {
    const MarketPackConfigDO* const config = manager.getLotConfigByUniqueID(uniqueId);
    // The kinds are compared in order, so the same kinds in another sequence also count as a
    // change.
    return !config || config->types != types ||
           std::ranges::any_of(resources, [&](const MarketResourceConfigDO& resource) {
               return resource.isCorrupted(manager) ||
                      std::ranges::count(resources, resource.uniqueId, &MarketBaseConfigDO::uniqueId) > 1;
           });
}

player::RewardData MarketPackConfigDO::getRewardData() const {
    return createRewardDataForPackSell(*this);
}

MarketBoostersConfigDO::MarketBoostersConfigDO(const Value& data) : MarketBaseConfigDO(data) {
    const Value& pack = data["resourceTypes"];
    discount = pack["discount"].toInt();
    price = pack["price"].toInt();
    for (const Value& entry : pack["items"].items()) {
        const Value& counts = entry["count"];
        Item item{textOf(entry["name"]), counts[0].toInt(), counts[1].toInt()};
        if (item.name.empty() || counts.items().size() < 2) {
            throw std::invalid_argument(fmt::format("a booster of '{}' lacks its name or its two counts", name));
        }
        // One bad range throws out of the constructor, so the pack is rejected whole rather than
        // offered without this booster.
        checkCountRange(item.name, item.countFrom, item.countTo);
        items.push_back(std::move(item));
    }
}

std::string MarketBuyBoosterDO::toString() const {
    return fmt::format("[MarketBuyBoosterDO '{}' (x{})]", name, count);
}

}  // namespace game::farm
