// The positions at which the camera stops on a large board.
#pragma once

#include <string>
#include <vector>

#include "match3/board/LevelCounter.h"
#include "match3/goals/LevelRequirement.h"

namespace game::match3 {

/// A goal's progress since the previous camera stop.
struct CameraRequirmentCounter {
    bool active = false;
    /// A copy of the live counter at that stop.
    Ref<LevelCounter> counter;
    LevelCounter* baseCounter = nullptr;
    /// Follows the boss's counter, not the player's.
    bool boss = false;
};

struct CameraRequirement {
    Ref<LevelRequirement> requirement;
    /// Counts only while its record is active.
    bool activeRequirement = false;
    /// The requirement is also met when no stone on the board serves it any more.
    bool checkFeasibility = false;
    std::vector<CameraRequirmentCounter> counters = {};

    void addCounter(CameraRequirmentCounter counter) { counters.push_back(std::move(counter)); }
    void resetCounters() { counters.clear(); }
};

struct CameraItem {
    /// The cell in the middle of the view.
    int posX = 0;
    int posY = 0;
    /// The requirements to meet before the camera moves here.
    std::vector<CameraRequirement> requirements = {};
    /// "AND": all requirements must be met; "OR": any of them.
    std::string triggerMode = "AND";
    /// Blockers are destroyed before the view leaves.
    bool destroyBlockers = false;
    // Overrides the level's ghost period if above 0.
    int ghostPeriod = 0;
    int ghostOnFieldCount = 0;
};

}  // namespace game::match3
