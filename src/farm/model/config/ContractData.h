#pragma once

#include <string>
#include <vector>

#include "farm/model/config/EntityParams.h"
#include "farm/model/config/Registry.h"
#include "player/rewards/RewardData.h"

namespace game::farm {

/// A kind of contract: what a factory, a field or an animal makes in one slot. The action "create" of its reward is
/// its price, "finish" its yield.
struct ContractData {
    explicit ContractData(const Value& data);

    /// `stageLength` after the effects that the player can use now.
    int getStageLengthWEffects() const;
    /// `reward` where it has the action "boost", else the configuration's default.
    const player::RewardData& boostReward() const;
    int produceCount() const { return produceRewardItem.q; }
    /// The translated title and the amount: "Wheat x3".
    std::string titleWithCount() const;

    int id = 0;
    std::string name;
    /// Ids of translations.
    std::string title;
    std::string descr;
    std::string icon;
    /// The group that the factory's panel lists it in.
    int category = 0;
    /// The seconds that it takes, and the effects, by name or tag, that shorten them.
    int stageLength = 0;
    std::vector<std::string> effects;
    player::RewardData reward;
    EntityParams params;
    /// The first item of the yield that isn't experience; without name and quantity where there is none.
    player::RewardItem produceRewardItem;
};

class ListContractsData : public Registry<ContractData> {
public:
    ListContractsData() : Registry(Duplicate::FirstCounts) {}

    /// The contracts whose action grants the item; at most `limit` of them, if that is above 0.
    Records getAllByRewardItemName(std::string_view action, std::string_view itemName, int limit = 0) const;
    /// The first of those, or null.
    const ContractData* getByRewardItemName(std::string_view action, std::string_view itemName) const;
};

}  // namespace game::farm
