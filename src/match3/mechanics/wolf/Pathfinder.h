#pragma once

#include <optional>
#include <span>
#include <vector>

#include "match3/board/Position.h"

namespace game::match3 {

/// Finds short roads over the passable cells of a grid, in the four straight directions: a best-first search by the
/// steps so far plus the straight distance to the target.
class Pathfinder {
public:
    using Path = std::vector<Position>;

    /// The passable cells must lie on the grid.
    Pathfinder(int width, int height, std::span<const Position> pathCells);

    /// The cells from the first step to the target, which need not be passable itself. Nothing when there is no road,
    /// when the start is not passable, or when it is the target. Which of several equally good roads is found follows
    /// from the order of Direction::normal(), and replays depend on it.
    std::optional<Path> getPath(Position start, Position target) const;

private:
    bool isPassable(Position cell) const;
    size_t indexOf(Position cell) const { return static_cast<size_t>(cell.x + cell.y * _width); }

    int _width;
    int _height;
    std::vector<bool> _passable;  // row by row
};

}  // namespace game::match3
