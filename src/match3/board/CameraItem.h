// The stops at which the view of a large board stands.
#pragma once

#include <string>
#include <vector>

#include "match3/board/LevelCounter.h"
#include "match3/goals/LevelRequirement.h"

namespace game::match3 {

/// How far a goal has come since the stop before it.
struct CameraRequirmentCounter {
    bool active = false;
    /// As the live counter stood then.
    Ref<LevelCounter> counter;
    LevelCounter* baseCounter = nullptr;
    /// Follows the boss's counter, not the player's.
    bool boss = false;
};

struct CameraRequirement {
    Ref<LevelRequirement> requirement;
    /// Counts only while its record is active.
    bool activeRequirement = false;
    /// Also met when no stone on the board is a goal for it any more.
    bool checkFeasibility = false;
    std::vector<CameraRequirmentCounter> counters = {};

    void addCounter(CameraRequirmentCounter counter) { counters.push_back(std::move(counter)); }
    void resetCounters() { counters.clear(); }
};

struct CameraItem {
    /// The cell in the middle of the view.
    int posX = 0;
    int posY = 0;
    /// What must be reached before the view comes here.
    std::vector<CameraRequirement> requirements = {};
    /// Whether all of them count, "AND", or any, "OR".
    std::string triggerMode = "AND";
    /// Blockers are destroyed before the view leaves.
    bool destroyBlockers = false;
    // In place of the level's own while above 0.
    int ghostPeriod = 0;
    int ghostOnFieldCount = 0;
};

}  // namespace game::match3
