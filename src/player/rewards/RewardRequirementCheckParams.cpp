/*
 * Keeps a list of costs, each with its own checker and the shortfall found when it was last
 * checked. Adding a cost and check() write the shortfalls. The queries for failed costs and
 * missing amounts only read them, so they answer for the multiplier of the latest check, while the
 * total amount is read from the checker at each call.
 */
#include "player/rewards/RewardRequirementCheckParams.h"

#include <algorithm>

#include "platform/base/Numbers.h"

namespace game::player {

void RewardRequirementCheckParams::Requirement::check(int multiplier) {
    // Costs are stored negative, so q = -5 at multiplier 3 requires 15. The product is formed in
    // double because an int could overflow.
    const double required = -static_cast<double>(item.q) * multiplier;
    // With 15 required and 9 in hand the shortfall is 6.
    missingAmount = checker.checkInt(toInt(required)) ? 0 : toInt(required - checker.currentValue());
}

void RewardRequirementCheckParams::addRequiredItem(const RewardItem& item, const RewardItemChecker& checker) {
    Requirement requirement{item, checker};
    requirement.check(1);
    _requirements.push_back(std::move(requirement));
}

std::vector<RewardItem> RewardRequirementCheckParams::check(int multiplier) {
    for (Requirement& requirement : _requirements) {
        requirement.check(multiplier);
    }
    return failedRequirements();
}

std::vector<RewardItem> RewardRequirementCheckParams::allRequirements() const {
    std::vector<RewardItem> items;
    for (const Requirement& requirement : _requirements) {
        items.push_back(requirement.item);
    }
    return items;
}

std::vector<RewardItem> RewardRequirementCheckParams::failedRequirements() const {
    std::vector<RewardItem> items = allRequirements();
    std::erase_if(items, [this](const RewardItem& item) { return getMissingAmount(item) == 0; });
    return items;
}

int RewardRequirementCheckParams::getMissingAmount(const RewardItem& item) const {
    const Requirement* requirement = find(item);
    return requirement ? requirement->missingAmount : 0;
}

int RewardRequirementCheckParams::getTotalAmount(const RewardItem& item) const {
    const Requirement* requirement = find(item);
    return requirement ? requirement->checker.currentValue() : 0;
}

void RewardRequirementCheckParams::clear() {
    _requirements.clear();
    forceMultiRequirementsWindow = false;
    checkUntilFirstRequirementFails = true;
    showDialogForce = false;
    successCallback = nullptr;
}

const RewardRequirementCheckParams::Requirement* RewardRequirementCheckParams::find(const RewardItem& item) const {
    // Compares every field, not just the name: an item that differs from the recorded one in its
    // quantity alone is not found, and its amounts read as 0.
    const auto found = std::ranges::find(_requirements, item, &Requirement::item);
    return found == _requirements.end() ? nullptr : &*found;
}

}  // namespace game::player
