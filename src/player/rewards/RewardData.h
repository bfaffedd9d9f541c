// Reward definitions: what each named action of a shop item, task, event or farm object costs and grants.
//
//     {"buy": [{"items": [{"item": "coins", "q": -100}, {"item": "wand", "q": 3}]},
//              {"roll": 9, "items": [{"item": "paw", "q": 1, "min": 0, "max": 4}]}]}
//
// A definition is plain data. RewardManager checks its costs, throws its dice and applies the drop.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "player/rewards/RewardRoll.h"

namespace game::player {

struct RewardAction {
    static constexpr const char* BUY = "buy";
    static constexpr const char* START = "start";
    static constexpr const char* FINISH = "finish";
    /// What a nested definition grants when it lacks the action that dropped it.
    static constexpr const char* UNIVERSAL_ADD = "universalAdd";

    enum class Filter { Any, Gains, Costs };

    /// The items of all rolls, in order.
    std::vector<RewardItem> items() const;
    bool needRoll() const;

    /// The raw quantity of the first item with this name; 0 where there is none.
    int getItemCount(std::string_view itemName) const;
    /// An item without name and quantity where none passes.
    RewardItem getFirstReward(Filter filter = Filter::Any, std::span<const std::string> skipNames = {}) const;

    std::string action;
    std::vector<RewardRoll> rewardRolls;
};

class RewardData {
public:
    RewardData() = default;
    /// Throws std::invalid_argument when an action is not a list of rolls, or a roll has no items.
    explicit RewardData(const Value& data);

    /// Replaces an action of the same name.
    void addAction(RewardAction rewardAction);

    /// Null where there is none.
    const RewardAction* getActionNyName(std::string_view action) const { return _rewardActions.find(action); }
    bool hasAction(std::string_view action) const { return _rewardActions.has(action); }
    int getActionsCount() const { return static_cast<int>(_rewardActions.size()); }

    /// The items of all rolls of the action; none where it is missing.
    std::vector<RewardItem> items(std::string_view action) const;
    /// The raw quantity of the action's first item with this name; 0 where there is none.
    int getCount(std::string_view action, std::string_view itemName) const;
    /// An item without name and quantity where the action is missing or none of its items passes.
    RewardItem getFirstReward(std::string_view action, RewardAction::Filter filter) const;

private:
    OrderedMap<std::string, RewardAction> _rewardActions;
};

/// The arguments of one drop, for callers that prepare it before they have it processed.
struct RewardProcessDropArgs {
    RewardData rewardData;
    std::string action;
    int multiplier = 1;
};

}  // namespace game::player
