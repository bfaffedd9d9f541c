#pragma once

#include "match3/ai/BossBlockerDataParams.h"
#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

/// One kind of blocker that a boss may throw.
struct BossBlockerData {
    BossBlockerDataParams params;
};

/// Lets a boss throw blockers at the board.
class BossFightSpawnBlockers : public CycleStartEndMechanicBase {
public:
    /// What he throws next; null on levels without one.
    virtual const BossBlockerData* getBlockerData() const { return nullptr; }
};

}  // namespace game::match3
