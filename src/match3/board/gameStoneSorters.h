// The orders in which the rules take stones and cells. An order by one member needs no name:
// quickSort(stones, by(&GameStone::antiPriority)).
#pragma once

#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/board/Position.h"
#include "platform/base/SortBy.h"

namespace game::match3 {

/// The bottom row first, and within a row from right to left.
inline constexpr auto GameStoneZSorter = by(descending(&GameStone::posY), descending(&GameStone::posX));

/// The nearest first.
inline auto GameStoneDistanceSorter(Position center) {
    return by([center](const GameStone* stone) { return Position::distance({stone->posX(), stone->posY()}, center); });
}

/// By the priorities given to the stones, the smaller first; ties are broken at random.
template <class Priorities, class Random>
auto GameStoneGravitySorter(const Priorities& priorityStones, Random& random) {
    return by([&priorityStones](const GameStone* stone) { return priorityStones.at(stone); }, randomly(random));
}

/// Orders the motion stones that a bonus may move.
template <class Random>
auto MotionStoneSorter(Random& random) {
    return by(&GameStone::antiPriority, &GameStone::usedKeys, randomly(random));
}

/// Runes only: the one nearest to its exit first.
inline constexpr auto RunePathSorter = by([](const GameStone* stone) {
    const RuneStoneInfo* rune = stone->getInfo().rune();
    return std::ssize(*rune->runePath) - rune->pathIndex;
});

/// Sort key: stones without a bonus first, then bonuses from the weakest up.
int hornRank(const GameStone* stone);
inline constexpr auto GameStoneHornEffectSorter = by(descending(&hornRank));

/// Cells that have a bonus come last.
inline constexpr auto BonusAtTheEndSorter =
    by([](const GameCell* cell) { return cell->getStone() && StoneEffect::isBonus(cell->getStone()->effect()); });

}  // namespace game::match3
