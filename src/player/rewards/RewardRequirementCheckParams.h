#pragma once

#include <string>
#include <vector>

#include "platform/base/Delegate.h"
#include "player/rewards/RewardItemChecker.h"
#include "player/rewards/RewardRoll.h"

namespace game::player {

/// The costs of one action as they were checked against the player, with the shortfall of each, and the options of
/// the dialog that shows what is missing.
class RewardRequirementCheckParams : public Object {
public:
    /// Records a cost and checks it at its raw quantity.
    void addRequiredItem(const RewardItem& item, const RewardItemChecker& checker);
    /// Checks all recorded costs again, each times the multiplier. Returns those that the player can't pay.
    std::vector<RewardItem> check(int multiplier = 1);

    std::vector<RewardItem> allRequirements() const;
    std::vector<RewardItem> failedRequirements() const;
    int failedRequirementsCount() const { return static_cast<int>(failedRequirements().size()); }

    /// The shortfall at the last check; 0 for an item that was never recorded.
    int getMissingAmount(const RewardItem& item) const;
    /// How much the player has now; 0 for an item that was never recorded.
    int getTotalAmount(const RewardItem& item) const;

    void callbackInvoke() const { successCallback(); }

    /// Forgets the costs and resets the options, except the description.
    void clear();

    /// Translation key that replaces the dialog's own description.
    std::string noResDialogDescription;
    /// The dialog that lists several missing items opens even for a single one.
    bool forceMultiRequirementsWindow = false;
    /// Kept for callers; the reward engine always checks all costs.
    bool checkUntilFirstRequirementFails = true;
    bool showDialogForce = false;
    /// Called by the dialog once nothing is missing any more.
    Delegate<void()> successCallback;

private:
    struct Requirement {
        void check(int multiplier);

        RewardItem item;
        RewardItemChecker checker;
        int missingAmount = 0;
    };

    const Requirement* find(const RewardItem& item) const;

    std::vector<Requirement> _requirements;
};

}  // namespace game::player
