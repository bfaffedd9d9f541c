// The paths of conveyors, platforms and swap blocks: how they are walked, and what a level file may say of them.
#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "match3/board/Position.h"

namespace game::match3 {

class GameCell;
class GameField;

/// The values of "typeMove" in level files.
namespace TypeMove {
inline constexpr int ONE_WAY = 1;
inline constexpr int PING_PONG = 2;
inline constexpr int LOOP = 3;
// Only platforms turn.
inline constexpr int CLOCKWISE = 4;
inline constexpr int ANTICLOCKWISE = 5;
}  // namespace TypeMove

/// The index in a path after this many steps. None past the end of a one-way path, or for types that follow no path.
std::optional<size_t> getPathIndex(size_t steps, size_t length, int typeMove);
/// Whether the next step after this many goes back along a ping-pong path.
bool isReturning(size_t steps, size_t length, int typeMove);

/// A cell followed by those at some positions; null for a position off the board.
std::vector<GameCell*> cellsOnPath(const GameField& field, GameCell* first, std::span<const Position> positions);
bool hasRepeats(std::span<GameCell* const> cells);

/// What is impossible about the settings that all three mechanics have; empty when nothing is.
std::string_view faultOfPath(std::span<GameCell* const> path, int typeMove, int speed, int speedTime);
/// Logs that a faulty item of a level is left out.
void reportLeftOut(std::string_view item, const GameCell& cell, std::string_view fault);

/// Seconds that a platform or a swap block takes for a way through these positions. Long ways are faster.
float getSlideDuration(std::span<const Position> way, int speedTime);

}  // namespace game::match3
