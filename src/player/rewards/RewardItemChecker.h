#pragma once

#include <functional>
#include <string>

namespace game::player {

/// Reads how much the player has of one reward item.
class RewardItemChecker {
public:
    using Amount = std::function<int()>;
    enum class Rule { AtLeastRequired, AlwaysMet };

    /// An item without an amount can be a gain, but not a cost or a compare key.
    explicit RewardItemChecker(std::string rewardItemName, Amount amount = {}, Rule rule = Rule::AtLeastRequired)
        : _rewardItemName(std::move(rewardItemName)), _amount(std::move(amount)), _rule(rule) {}

    /// Throws std::invalid_argument for an item without an amount.
    int currentValue() const;
    bool checkInt(int requiredValue) const { return _rule == Rule::AlwaysMet || currentValue() >= requiredValue; }

private:
    std::string _rewardItemName;
    Amount _amount;
    Rule _rule;
};

}  // namespace game::player
