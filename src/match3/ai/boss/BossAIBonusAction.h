#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// The player's reward for a full streak against a boss who plays: so many rockets fly at the stones that matter most.
/// They belong to the cycle of the player's move.
class BossAIBonusAction : public BaseAction {
public:
    explicit BossAIBonusAction(int count) : _count(count) {}
    void execute() override;

private:
    int _count;
};

}  // namespace game::match3
