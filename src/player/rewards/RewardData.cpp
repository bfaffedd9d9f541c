/*
 * Builds the actions of a reward definition from a server record and answers questions about their
 * items. The constructor turns each entry into an action with its rolls; the lookups by action
 * name then pass the question on to that action. The quantities are those of the definition,
 * without multiplier or dice.
 */
#include "player/rewards/RewardData.h"

#include <algorithm>
#include <stdexcept>

namespace game::player {

std::vector<RewardItem> RewardAction::items() const {
    std::vector<RewardItem> all;
    for (const RewardRoll& roll : rewardRolls) {
        all.insert(all.end(), roll.rewardItems.begin(), roll.rewardItems.end());
    }
    return all;
}

bool RewardAction::needRoll() const {
    return std::ranges::any_of(rewardRolls, &RewardRoll::needRoll);
}

// Only the first match counts, without a sum: where two rolls hold "coins" with -100 and -50, the
// result is -100.
int RewardAction::getItemCount(std::string_view itemName) const {
    for (const RewardItem& item : items()) {
        if (item.itemName == itemName) {
            return item.q;
        }
    }
    return 0;
}

RewardItem RewardAction::getFirstReward(Filter filter, std::span<const std::string> skipNames) const {
    for (const RewardItem& item : items()) {
        const bool passes = filter == Filter::Any || (filter == Filter::Gains ? item.isReward() : item.isRequirement());
        // The skipped names let a caller ask for the next item after those it has already handled.
        if (passes && std::ranges::count(skipNames, item.itemName) == 0) {
            return item;
        }
    }
    return {};
}

// An error in one action or roll leaves the constructor by exception, so no half-read definition
// remains.
RewardData::RewardData(const Value& data) {
    for (const auto& [name, rolls] : data.entries()) {
        if (!rolls.isList()) {
            throw std::invalid_argument("the action \"" + name + "\" of a reward is not a list of rolls");
        }
        RewardAction action{name, {}};
        for (const Value& roll : rolls.items()) {
            action.rewardRolls.push_back(RewardRoll::fromRecord(roll));
        }
        addAction(std::move(action));
    }
}

void RewardData::addAction(RewardAction rewardAction) {
    // The key is copied before the action is moved, since the move may empty the action's own
    // name.
    const std::string name = rewardAction.action;
    _rewardActions.set(name, std::move(rewardAction));
}

std::vector<RewardItem> RewardData::items(std::string_view action) const {
    const RewardAction* found = getActionNyName(action);
    return found ? found->items() : std::vector<RewardItem>();
}

int RewardData::getCount(std::string_view action, std::string_view itemName) const {
    // A missing action gives 0, just like an action without the item. Use hasAction to tell them
    // apart.
    const RewardAction* found = getActionNyName(action);
    return found ? found->getItemCount(itemName) : 0;
}

RewardItem RewardData::getFirstReward(std::string_view action, RewardAction::Filter filter) const {
    const RewardAction* found = getActionNyName(action);
    return found ? found->getFirstReward(filter) : RewardItem();
}

}  // namespace game::player
