#pragma once

#include "match3/goals/LevelRequirement.h"
#include "player/analytics/Area.h"

namespace game::match3 {
class LevelCounter;
}

namespace game::player {

/// Explains a lost level: for each kind of goal that the player has begun (score, ice, runes, marks, water) a design
/// event with 1 when it was missed and 0 when it was reached.
void trackLoseReasons(const match3::LevelCounter& counter, const match3::LevelRequirements& requirements,
                      const Area& area);

}  // namespace game::player
