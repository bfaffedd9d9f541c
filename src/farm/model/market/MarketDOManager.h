#pragma once

#include <span>
#include <unordered_map>
#include <vector>

#include "farm/model/market/MarketConfigs.h"

namespace game::farm {

class EntityDOManager;

/// The configuration's list "market", by kind. A reload ends the pointers that it has handed out.
class MarketDOManager {
public:
    /// Replaces all records; a null list changes nothing. A record that is malformed, repeats an id of its kind or
    /// names an unknown resource is logged and left out.
    void parse(const Value& items, const EntityDOManager& entities);

    const std::vector<MarketResourceConfigDO>& configResources() const { return _configResources.all; }
    const std::vector<MarketPackConfigDO>& configLots() const { return _configLots.all; }

    // The records that are open at a farm level, in the configuration's order.

    /// Leaves out those that have the id or the name of an exception.
    std::vector<const MarketResourceConfigDO*> filterAvailableResourceConfigs(
        int farmLevel, std::span<const MarketResourceConfigDO> exceptions = {}) const;
    std::vector<const MarketPackConfigDO*> filterAvailableLotConfigs(int farmLevel) const;
    std::vector<const MarketBoostersConfigDO*> filterAvailableBoostersConfigs(int farmLevel) const;

    // Null where there is none.

    const MarketResourceConfigDO* getResourceConfigByUniqueID(int id) const { return _configResources.find(id); }
    const MarketPackConfigDO* getLotConfigByUniqueID(int id) const { return _configLots.find(id); }
    const MarketBoostersConfigDO* getBoostersConfigByUniqueID(int id) const { return _configBoosters.find(id); }

private:
    template <class Config>
    struct Configs {
        void add(Config config);
        std::vector<const Config*> openAt(int farmLevel) const;
        const Config* find(int id) const {
            const auto found = indexById.find(id);
            return found != indexById.end() ? &all[found->second] : nullptr;
        }

        std::vector<Config> all;
        std::unordered_map<int, size_t> indexById;
    };

    void addResource(MarketResourceConfigDO config, const EntityDOManager& entities);

    Configs<MarketResourceConfigDO> _configResources;
    Configs<MarketPackConfigDO> _configLots;
    Configs<MarketBoostersConfigDO> _configBoosters;
};

}  // namespace game::farm
