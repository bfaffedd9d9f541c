// Finds a good move on a board, for simulated players.
#pragma once

#include <algorithm>
#include <optional>

#include "match3/board/GameField.h"
#include "match3/matching/Combination.h"

namespace game::match3 {

struct BestMove {
    Position from;
    const Direction* direction;
};

/// The move with which the most stones explode. There may be none while stones still fall or before a shuffle.
std::optional<BestMove> findBestMove(GameField& field);

}  // namespace game::match3
