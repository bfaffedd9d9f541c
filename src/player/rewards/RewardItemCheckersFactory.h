#pragma once

#include <map>
#include <optional>
#include <string_view>

#include "platform/context/ModuleContainer.h"
#include "player/rewards/RewardData.h"
#include "player/rewards/RewardItemChecker.h"

namespace game::player {

/// Tells the offline store which of its parts applies a dropped item.
enum class RewardItemType { BaseUser, M3User, Item, Property, Inventory, CollectionItem, Effect, Building };

/// Gives meaning to the reward item names of one layer of the game. Answers nothing for the names of other layers.
class IRewardItemCheckersModule : public Object {
public:
    virtual std::optional<RewardItemChecker> getChecker(std::string_view rewardItemName) const = 0;
    virtual std::optional<RewardItemType> getRewardItemType(std::string_view rewardItemName) const = 0;
    /// The nested definition that the name stands for, such as a lootbox's; else null.
    virtual const RewardData* getItemRewardData(std::string_view /*rewardItemName*/) const { return nullptr; }
};

/// Asks its modules about reward item names; the first answer counts.
class RewardItemCheckersFactory : public context::ModuleContainer<IRewardItemCheckersModule> {
public:
    /// Checkers are cached for good, so all modules must be added before the first question.
    const RewardItemChecker& getChecker(std::string_view rewardItemName);
    /// Inventory where no module knows the name.
    RewardItemType getRewardItemType(std::string_view rewardItemName) const;
    const RewardData* getItemRewardData(std::string_view rewardItemName) const;

private:
    std::map<std::string, RewardItemChecker, std::less<>> _cacheRewardCheckers;
};

}  // namespace game::player
