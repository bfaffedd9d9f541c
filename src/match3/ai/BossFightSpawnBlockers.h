#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

/// Lets a boss throw blockers at the board.
class BossFightSpawnBlockers : public CycleStartEndMechanicBase {};

}  // namespace game::match3
