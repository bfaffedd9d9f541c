#pragma once

#include "match3/goals/LevelRequirement.h"
#include "match3/mechanics/CycleEndMechanicBase.h"

namespace game::match3 {

/// Fights a boss who has goals of his own.
class BossFightController : public CycleEndMechanicBase {
public:
    virtual bool isBossLevel() const { return false; }
    /// Whether it is the goal's turn.
    virtual bool isRequirementActive(const LevelRequirement&) const { return false; }
    /// The goals whose turn it is.
    virtual LevelRequirements activeRequirements() const { return {}; }
    /// Turns what was reached since the last call into damage.
    virtual void updateDamage() {}
};

}  // namespace game::match3
