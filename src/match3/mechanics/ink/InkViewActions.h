// What there is to be seen of ink and inkwells. These are shown like those of ViewActions.h.
#pragma once

#include "match3/board/Position.h"

namespace game::match3 {

/// A drop of ink flies from an inkwell to a cell.
struct InkwellSpawnInkViewAction {
    static constexpr float SECONDS_PER_CELL = 0.192f;

    float duration() const { return SECONDS_PER_CELL * Position::distance(inkwell, targetCell); }

    Position inkwell;
    Position targetCell;
};

}  // namespace game::match3
