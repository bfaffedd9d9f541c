#pragma once

#include <string>
#include <string_view>

#include "platform/context/AppContext.h"

namespace game::ui {

/// Names the pictures of rewards in the dialogs' atlas. The game supplies it.
class IRewardsIconHelper : public Object {
public:
    static IRewardsIconHelper& getInstance() { return context::AppContext::get<IRewardsIconHelper>(); }

    /// For an unknown reward: empty when that is allowed, else a general picture.
    virtual std::string getIcon(std::string_view rewardName, bool allowNull = false) const = 0;
    /// The shop's piles of coins, from 1 on.
    virtual std::string getCoinIcon(int index) const = 0;
    /// Empty for what is no booster.
    virtual std::string getBoosterLargeIcon(std::string_view boosterName) const = 0;
    virtual std::string getDaylyBonusIcon(std::string_view rewardName) const = 0;
};

}  // namespace game::ui
