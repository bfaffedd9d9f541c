/*
 * Sorts the configuration's market list into three stores, one each for resources, packs and
 * boosters, and answers which records are open at a farm level. Entries are sent to a store by
 * their type, and a resource is first tied to its entity in addResource. The queries return
 * pointers into the stores, so a caller must ask again after the next parse.
 */
#include "farm/model/market/MarketDOManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "farm/model/config/EntityDOManager.h"
#include "platform/util/Cc.h"
#include "player/checkedEntries.h"

namespace game::farm {

template <class Config>
void MarketDOManager::Configs<Config>::add(Config config) {
    // A repeated id is refused: lots are checked against the first record with their id, so those of the second record
    // would be found corrupted and replaced in every frame.
    if (!indexById.emplace(config.uniqueId, all.size()).second) {
        throw std::invalid_argument(fmt::format("'{}' repeats the id {}", config.name, config.uniqueId));
    }
    // The id was indexed with the size before this push, which is the position the record gets
    // here. A refused id has thrown by now, so the index and the list stay in step.
    all.push_back(std::move(config));
}

template <class Config>
std::vector<const Config*> MarketDOManager::Configs<Config>::openAt(int farmLevel) const {
    std::vector<const Config*> open;
    for (const Config& config : all) {
        if (config.isOpenAt(farmLevel)) {
            open.push_back(&config);
        }
    }
    return open;
}

void MarketDOManager::parse(const Value& items, const EntityDOManager& entities) {
    if (items.isNull()) {
        return;
    }
    *this = {};
    // Each entry is parsed on its own, so that a bad one is dropped alone. An entry of any other
    // type is passed over without a log.
    for (const Value& item : items.items()) {
        player::parseEntry("market", [&] {
            const std::string& type = item["type"].asString();
            if (type == "resource") {
                addResource(MarketResourceConfigDO(item), entities);
            } else if (type == "pack") {
                _configLots.add(MarketPackConfigDO(item));
            } else if (type == "boosters") {
                _configBoosters.add(MarketBoostersConfigDO(item));
            }
        });
    }
}

void MarketDOManager::addResource(MarketResourceConfigDO config, const EntityDOManager& entities) {
    config.resourceDO = entities.getByName(config.name);
    // The price methods read resourceDO without a null check, so a record without its entity must
    // not reach the store.
    if (!config.resourceDO) {
        Cc::error(fmt::format(
            "MarketManager.initConfiguration() :: Invalid resource configuration! '{}' was not found!", config.name));
        return;
    }
    _configResources.add(std::move(config));
}

std::vector<const MarketResourceConfigDO*> MarketDOManager::filterAvailableResourceConfigs(
    int farmLevel, std::span<const MarketResourceConfigDO> exceptions) const {
    std::vector<const MarketResourceConfigDO*> open = _configResources.openAt(farmLevel);
    // Matching the name as well as the id bars every lot of that resource: an exception with id 3
    // named "wheat" also removes a wheat lot with id 7.
    std::erase_if(open, [&](const MarketResourceConfigDO* config) {
        return std::ranges::any_of(exceptions, [&](const MarketResourceConfigDO& exception) {
            return exception.uniqueId == config->uniqueId || exception.name == config->name;
        });
    });
    return open;
}

std::vector<const MarketPackConfigDO*> MarketDOManager::filterAvailableLotConfigs(int farmLevel) const {
    return _configLots.openAt(farmLevel);
}

std::vector<const MarketBoostersConfigDO*> MarketDOManager::filterAvailableBoostersConfigs(int farmLevel) const {
    return _configBoosters.openAt(farmLevel);
}

}  // namespace game::farm
