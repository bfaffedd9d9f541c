/*
 * Builds an effect from its JSON record and finds the effects that a reward can drop. Summing the
 * power of a building uses that search on each level in turn, following the parent links, which
 * EntityDOManager::update must have set.
 */
#include "farm/model/config/FarmEffectDO.h"

#include "farm/model/config/BuildingDO.h"
#include "player/rewards/RewardManager.h"

namespace game::farm {

FarmEffectDO::FarmEffectDO(const Value& data)
    : name(textOf(data["name"])),
      tag(textOf(data["tag"])),
      power(static_cast<float>(data["power"].asDouble())),
      cooldown(data["cooldown"].asInt()),
      reward(player::mapEntry(data, "reward")),
      params(player::mapEntry(data, "params")) {}

const FarmEffectDO* FarmEffectsDOManager::getByTag(std::string_view tag, int level) const {
    return findFirst([&](const FarmEffectDO& each) { return each.tag == tag && each.params.level() == level; });
}

const FarmEffectDO* FarmEffectsDOManager::rewardGetEffect(const player::RewardData& reward,
                                                          std::string_view action) const {
    for (const player::RewardResult& item : player::RewardManager::getInstance().getAllDrop(reward, action)) {
        // Drops that aren't effects, such as coins, have no record here and are skipped.
        if (const FarmEffectDO* const effect = getByName(item.itemName)) {
            return effect;
        }
    }
    return nullptr;
}

float FarmEffectsDOManager::getTotalEffectPowerForInfo(const BuildingDO& info, std::string_view action,
                                                       const FarmEffectDO& effect) const {
    float power = 0;
    for (const BuildingDO* level = &info; level; level = level->parentDO) {
        const FarmEffectDO* const granted = rewardGetEffect(level->reward, action);
        // Only the first effect of each level's action is looked at, and it counts only if its tag
        // matches. Levels that grant 0.1, 0.2 and an effect of another tag add up to 0.3.
        power += granted && granted->tag == effect.tag ? granted->power : 0;
    }
    return power;
}

}  // namespace game::farm
