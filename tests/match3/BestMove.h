// For players who look at the board and drag.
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

/// That in which most explodes. While stones still fall, or before they are shuffled, there may be none.
std::optional<BestMove> findBestMove(GameField& field);

}  // namespace game::match3
