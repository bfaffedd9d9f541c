#pragma once

#include <string_view>
#include <vector>

#include "match3/board/Position.h"
#include "platform/base/Arena.h"
#include "platform/base/Value.h"

namespace game::match3 {

class Direction;

/// Walls on some sides of a cell, across which nothing can be swapped. Some travel from cell to cell.
struct SwapblockData {
    SwapblockData() = default;
    explicit SwapblockData(const Value& settings);

    /// The names of the closed sides.
    std::vector<std::string_view> getConformationList() const;

    bool movable = false;
    /// What triggers the move: 1 is a period of moves.
    int typeActivation = 1;
    /// How it moves: 1 along the path once, 2 back and forth, 3 in a loop.
    int typeMove = 1;
    /// Steps in each move.
    int distance = 1;
    /// Milliseconds.
    int speedTime = 65;
    /// Moves to wait, used in turn; never empty.
    std::vector<int> period = {1};
    /// The periods for the way back; empty if `period` applies both ways.
    std::vector<int> backwardPeriod;
    /// The cells after the first.
    std::vector<Position> path;
    /// The closed sides.
    std::vector<const Direction*> conformation;
};

/// All swap blocks of one cell. The blocks themselves live in the board's arena and move between containers.
struct SwapblockDataContainer {
    SwapblockDataContainer() = default;
    SwapblockDataContainer(const Value& settings, Arena& arena);

    /// The first movable block, or null.
    SwapblockData* target() const { return getByMovable(true); }
    SwapblockData* getByMovable(bool value) const;
    bool hasSwapblocks() const { return !swapblocks.empty(); }
    bool swapBlocked(const Direction* direction) const;
    void add(SwapblockData* data) { swapblocks.push_back(data); }
    void remove(SwapblockData* data);

    std::vector<SwapblockData*> swapblocks;
};

}  // namespace game::match3
