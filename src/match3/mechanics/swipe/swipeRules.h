// Which stones the path of a swipe may take.
#pragma once

#include <span>
#include <vector>

namespace game::match3 {

class GameField;
class GameStone;
class StoneType;

namespace swipe {

/// Whether a path of that colour, or of none so far, may take the stone. Bonuses without a colour join any path.
bool availableStone(const GameStone* stone, const StoneType* color = nullptr);

/// Whether the stones touch at a side or a corner.
bool checkDistance(const GameStone* a, const GameStone* b);

/// The swipe stone, the path, and all stones to which the path can still be drawn on. A swipe needs two stones, so a
/// neighbour of the swipe stone counts only when another stone can follow it. The colour is the path's; null for none.
std::vector<GameStone*> neighbourAvailableStones(const GameField& field, GameStone* swipeStone,
                                                 std::span<GameStone* const> path, const StoneType* color);

}  // namespace swipe

}  // namespace game::match3
