#pragma once

#include <map>
#include <string>

#include "farm/model/config/CollectionData.h"
#include "farm/model/config/ContractData.h"
#include "farm/model/config/EntityDOManager.h"
#include "farm/model/config/FarmEffectDO.h"
#include "farm/model/config/FarmLeagueDO.h"
#include "farm/model/config/FarmLevelDO.h"
#include "farm/model/config/FarmZoneDO.h"
#include "farm/model/config/TimePriceData.h"
#include "farm/model/market/MarketDOManager.h"
#include "farm/model/market/MarketGameBalance.h"
#include "player/config/IGameConfigModule.h"

namespace game::farm {

/// The farm's share of the game configuration: the object "builder". A list that a reload lacks stays as it is; an
/// entry that is malformed is logged and left out.
class FarmGameConfig : public Object, public player::IGameConfigModule {
public:
    static FarmGameConfig& instance();

    void parse(const Value& data) override;

    /// Rises with each configuration that is read, so that what is derived from one can be cached.
    int version() const { return _version; }

    /// Whether the map offers the farm at all.
    bool isFarmAvaliable() const;
    /// The puzzle level at which the farm opens; 0 until a lesson has named one. The lowest that was named counts.
    int openMetaLevel() const { return _openMetaLevel; }
    void setOpenMetaLevel(int level);

    /// The storage places that one unit of the item takes; 0 for an unknown item.
    int getInventorySizeMultiplier(std::string_view resourceName) const;
    /// The reward itself where it has the action "boost", else `defaultRewardBoost`.
    const player::RewardData& boostRewardOr(const player::RewardData& reward) const;

    EntityDOManager buildingInfo;
    ListContractsData listContractsData;
    ListCollectionsData listCollectionsData;
    FarmLevelDOManager farmLevels;
    FarmEffectsDOManager farmEffects;
    FarmZonesDOManager zones;
    FarmLeaguesDOManager leagues;
    MarketDOManager marketDOManager;
    MarketGameBalance marketBalance;

    /// The prices of speed-ups, by the seconds left.
    TimePriceData buildingTimePrice;
    TimePriceData contractTimePrice;
    player::RewardData defaultRewardBoost;
    /// Has an action for each further slot of a factory: "buySlot3" and so on.
    player::RewardData defaultRewardBuySlot;
    /// Has an action for each enlargement of the storage: "enlarge1" and so on.
    player::RewardData enlargeInventorySize;
    /// Has the action "changeStyle".
    player::RewardData buildingStyles;

    /// Multiplies the farm money of the shop's packs.
    float shopFactor = 1;
    float rewardFactor = 1;
    /// Whether the farm level rises only when the player asks for it.
    bool manualLvlUp = false;
    /// The conditions of the storage button, such as "showButtonRequirement".
    std::map<std::string, player::GlobalRequirements, std::less<>> barnButtonRequirements;

private:
    Value _lastParsed;
    int _version = 0;
    int _openMetaLevel = 0;
};

}  // namespace game::farm
