#pragma once

#include <string>

#include "farm/model/config/EntityParams.h"
#include "farm/model/config/Registry.h"
#include "player/rewards/RewardData.h"

namespace game::farm {

struct BuildingDO;

struct EffectDataParams : EntityParams {
    using EntityParams::EntityParams;

    /// How often the perk may be used.
    int maxUseCount() const { return getParam("maxUseCount").asInt(); }
    /// The effect's level within its tag.
    int level() const { return getParam("level").asInt(); }
    int sortPerk() const { return getParam("sortPerk").asInt(); }
    int movesAdd() const { return getParam("movesAdd").asInt(); }
    /// Whether the perk is used in the puzzle's levels.
    bool m3Used() const { return isSet("m3Used"); }
    /// Whether the perks dialog shows it.
    bool showedPerk() const { return isSet("showedPerk"); }
};

/// The configuration of an effect, or perk: an item that shortens waits, adds to yields or helps in a level.
struct FarmEffectDO {
    explicit FarmEffectDO(const Value& data);

    std::string name;
    std::string tag;
    /// The strength of one unit; for waits, the share that it takes off.
    float power = 0;
    /// The seconds after each use until the next; 0 for none.
    int cooldown = 0;
    player::RewardData reward;
    EffectDataParams params;
};

/// A lookup gives null where there is none.
class FarmEffectsDOManager : public Registry<FarmEffectDO> {
public:
    FarmEffectsDOManager() : Registry(Duplicate::LastCounts) {}

    const FarmEffectDO* getByTag(std::string_view tag, int level) const;
    /// The first effect among all that the action can drop.
    const FarmEffectDO* rewardGetEffect(const player::RewardData& reward, std::string_view action) const;
    /// The power that a building's level and all levels below it grant of effects with this one's tag.
    float getTotalEffectPowerForInfo(const BuildingDO& info, std::string_view action, const FarmEffectDO& effect) const;
};

}  // namespace game::farm
