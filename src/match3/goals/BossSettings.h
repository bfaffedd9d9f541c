#pragma once

#include <limits>
#include <string>
#include <vector>

#include "match3/goals/LevelRequirement.h"
#include "match3/goals/TestData.h"

namespace game::match3 {

/// The boss settings of a goal.
struct BossSettings {
    /// Reads a map, or the JSON text of one. Throws std::invalid_argument for settings that can't be read.
    explicit BossSettings(const Value& data);

    static constexpr int NEVER = std::numeric_limits<int>::max();

    // A boss who is fought asks for some of the level's goals at a time.

    /// The number of moves after which the boss switches goals.
    int movesToChangeRequirement = 1;
    /// How the boss chooses the next goals: "simple", "random" or "cycle".
    std::string typeChangeRequirement = "simple";
    int maxActiveTacks = 4;
    /// The libraries with the boss's animations.
    std::vector<std::string> animations;

    // How the boss puts blockers on the board.

    int idSpawn = 0;
    int countSpawn = 0;
    /// Moves between two spawns; NEVER for no spawns at all.
    int moveSpawn = NEVER;
    /// The percentage by which the boss's goals must have progressed between two spawns.
    int percentSpawn = 5;
    bool flowerRandom = false;

    // A boss who takes turns has goals of his own.

    LevelRequirements requirements;
    TestData testData;
    bool speedUp = false;
};

}  // namespace game::match3
