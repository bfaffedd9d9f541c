#pragma once

#include <string_view>
#include <vector>

#include "match3/ai/BossBlockerDataParams.h"
#include "match3/generation/Selectors.h"

namespace game::match3 {

/// One kind of blocker that a boss may throw, at one level.
struct BossBlockerData {
    /// The one that a boss's settings name as "idSpawn"; null for 0 and for any other number that stands for none.
    static const BossBlockerData* findDataById(int id);

    /// Whether it takes the place of the stone. Such a blocker is not thrown at what the boss's tasks ask for.
    bool changeStone() const { return params.stoneType != nullptr; }

    /// The type or subtype of the goals that are about it.
    std::string_view typeFill = {};
    BossBlockerDataParams params = {};
    /// Tried in order until one finds a target.
    std::vector<StoneSelector> selectors = {};
};

}  // namespace game::match3
