#pragma once

#include <vector>

#include "platform/base/Object.h"

namespace game::match3 {

class Combination;
class GameStone;
class LevelCounter;

/// What one move did on the clone. The matches and stones belong to the clone and are valid until its next trial.
struct CombinationData {
    /// The move that was tried: a possible move of the live board.
    Combination* combination = nullptr;
    /// The matches that the swap made.
    std::vector<Combination*> combinations;
    /// The stone of every explosion, in order; a stone that is hit twice is listed twice.
    std::vector<GameStone*> explodedStones;
    /// The clone's counters when the last explosion was over.
    Ref<LevelCounter> levelCounter;
};

}  // namespace game::match3
