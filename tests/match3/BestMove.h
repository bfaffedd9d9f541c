// Finds a good move on a board, for simulated players.
#pragma once

#include <optional>

#include "match3/board/Position.h"

namespace game::match3 {

class Direction;
class GameField;

struct BestMove {
    Position from;
    const Direction* direction;
};

/// The move with which the most stones explode. There may be none while stones still fall or before a shuffle.
std::optional<BestMove> findBestMove(GameField& field);

}  // namespace game::match3
