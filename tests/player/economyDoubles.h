// Stand-ins for the members that the economy asks.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/context/AppContext.h"
#include "player/farm/Farm.h"
#include "player/rewards/RewardData.h"

namespace game::test {

struct ScriptedFarm : player::Farm {
    UserValues user() const override { return values; }
    Entity entity(std::string_view name) const override {
        const auto found = entities.find(name);
        return found == entities.end() ? Entity() : found->second;
    }
    bool isEffect(std::string_view name) const override { return name == "sunshine"; }
    int inventoryCount(std::string_view name) const override { return name == "wheat" ? 4 : 0; }

    void addLootbox(const std::string& name, const Value& reward) {
        entities[name] = {.type = "roll", .reward = &(lootboxes[name] = player::RewardData(reward))};
    }

    UserValues values;
    std::map<std::string, Entity, std::less<>> entities;
    std::map<std::string, player::RewardData> lootboxes;
};

/// For HeadlessPlayer::Options::addPorts. Tests find the farm with AppContext::get().
inline void addEconomyDoubles(context::AppContext& context) {
    context.add<ScriptedFarm, player::Farm>();
}

}  // namespace game::test
