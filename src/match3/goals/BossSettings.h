#pragma once

#include <limits>
#include <string>
#include <vector>

#include "match3/goals/LevelRequirement.h"
#include "match3/goals/TestData.h"

namespace game::match3 {

/// What a goal says about the boss who stands behind it.
struct BossSettings {
    /// From a map, or the JSON text of one. Throws std::invalid_argument for settings that can't be read.
    explicit BossSettings(const Value& data);

    static constexpr int NEVER = std::numeric_limits<int>::max();

    // A boss who is fought asks for some of the level's goals at a time.

    /// Moves after which he asks for others.
    int movesToChangeRequirement = 1;
    /// How he chooses them: "simple", "random" or "cycle".
    std::string typeChangeRequirement = "simple";
    int maxActiveTacks = 4;
    /// Libraries with what he can do.
    std::vector<std::string> animations;

    // He puts blockers on the board.

    int idSpawn = 0;
    int countSpawn = 0;
    /// Moves in between; NEVER for none at all.
    int moveSpawn = NEVER;
    /// Percent by which his goals must have risen in between.
    int percentSpawn = 5;
    bool flowerRandom = false;

    // A boss who plays himself has goals of his own.

    LevelRequirements requirements;
    TestData testData;
    bool speedUp = false;
};

}  // namespace game::match3
