#pragma once

#include <span>
#include <string_view>

#include "platform/base/Value.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardResult.h"

namespace game::player {

/// One game's share of the offline user record, which LocalUserProcessor holds.
class ILocalUserModule {
public:
    virtual ~ILocalUserModule() = default;

    /// Takes the processor's record. The map is shared: the module changes it in place.
    virtual void setUser(Value user) = 0;
    /// Adds what the module stores elsewhere to a record that was read back from the store.
    virtual void updateSavedUser(Value& /*user*/) {}

    /// The root keys of the record that the module takes from replies and from the server's diffs.
    virtual std::span<const std::string_view> getUpdateFields() const = 0;
    virtual void fromResponse(Value& updatedData) = 0;

    /// Adds the dropped items that the module owns. Costs have a negative quantity.
    virtual void applyRewardsDrop(const RewardResults& rewardDrop) = 0;
    /// Adds the fixed rewards that the module owns.
    virtual void moduleApplyRewards(std::span<const Reward> rewards) = 0;
    /// Puts the module's current values into an answer that is made offline.
    virtual void addCommonDataToEmulatedResponse(Value& response) = 0;
};

}  // namespace game::player
