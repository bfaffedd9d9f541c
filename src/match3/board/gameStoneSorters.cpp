/*
 * Ranks stones by looking up their effect, for a sort that takes the ranks in descending order.
 */
#include "match3/board/gameStoneSorters.h"

#include <algorithm>
#include <limits>

namespace game::match3 {

int hornRank(const GameStone* stone) {
    const std::pair<const StoneEffect*, int> ranks[] = {
        {StoneEffect::ICE_CREAM, 0}, {StoneEffect::SUPER, 1},  {StoneEffect::BOMB, 2},
        {StoneEffect::DIAGONAL, 3},  {StoneEffect::SWIPE, 4},  {StoneEffect::HORIZONTAL, 5},
        {StoneEffect::VERTICAL, 5},  {StoneEffect::SQUARE, 6},
    };
    const auto* rank = std::ranges::find(ranks, stone->effect(), &std::pair<const StoneEffect*, int>::first);
    // An effect missing from the table gets the largest int, so the descending order puts it
    // first.
    return rank == std::end(ranks) ? std::numeric_limits<int>::max() : rank->second;
}

}  // namespace game::match3
