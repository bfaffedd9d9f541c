#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class BonusTargets;
class CellColor;
class Combination;

/// The player's reward for a full streak against a boss who plays: so many rockets fly at the stones that matter most.
/// They belong to the cycle of the player's move.
class BossAIBonusAction : public BaseAction {
public:
    BossAIBonusAction(int count, BonusTargets& targets) : _count(count), _targets(targets) {}
    void execute() override;

private:
    Combination* createCombination(const CellColor* cellColor) const;

    int _count;
    BonusTargets& _targets;
};

}  // namespace game::match3
