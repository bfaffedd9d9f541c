/*
 * Turns spawn cells into weights in two passes. The first notes for each cell the target it
 * serves, or null; the second needs that whole list, because the weight of a target cell depends
 * on how many other cells matched the same target. The result runs parallel to the cells passed
 * in, index by index.
 */
#include "match3/mechanics/ghost/ghostPriorities.h"

#include <algorithm>
#include <cmath>

#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/board/GhostTargetConfig.h"
#include "platform/base/Numbers.h"

namespace game::match3 {

namespace {

constexpr int PRIORITY_OF_GHOST = 1;
constexpr int PRIORITY_OF_PLAIN_CELL = 100;
constexpr float PRIORITY_OF_TARGET = 10000;

bool holdsGhost(const GameCell* cell) {
    return cell->getStone() && cell->getStone()->countsAs() == StoneType::GHOST;
}

/// The first target that matches the cell; null for none.
const GhostTargetConfig* ghostTargetOf(const GameCell* cell, std::span<const GhostTargetConfig* const> targets,
                                       std::span<GameCell* const> roadAhead) {
    const auto found = std::ranges::find_if(targets, [cell](const GhostTargetConfig* target) {
        return target->matchCellAndStone(*cell, cell->getStone());
    });
    // Just the first match is looked at: a road cell outside roadAhead gets null even if a later
    // target would match it too.
    if (found == targets.end() || ((*found)->isMuseRoad() && std::ranges::find(roadAhead, cell) == roadAhead.end())) {
        return nullptr;
    }
    return *found;
}

}  // namespace

std::vector<int> ghostPriorities(std::span<GameCell* const> cells, std::span<const GhostTargetConfig* const> targets,
                                 std::span<GameCell* const> roadAhead) {
    std::vector<const GhostTargetConfig*> matched;
    for (const GameCell* cell : cells) {
        matched.push_back(holdsGhost(cell) ? nullptr : ghostTargetOf(cell, targets, roadAhead));
    }
    const auto withTarget = static_cast<double>(std::ssize(matched) - std::ranges::count(matched, nullptr));

    std::vector<int> priorities;
    for (size_t index = 0; index < cells.size(); ++index) {
        if (!matched[index]) {
            priorities.push_back(holdsGhost(cells[index]) ? PRIORITY_OF_GHOST : PRIORITY_OF_PLAIN_CELL);
            continue;
        }
        // Every target gets the same total weight, split among its cells. With four matched cells,
        // one on target A and three on B, A's cell has share 0.25 and weighs 40000, while B's have
        // 0.75 and weigh 13333 each. The division is reached only for a matched cell, so
        // withTarget is at least 1 here.
        const double share = static_cast<double>(std::ranges::count(matched, matched[index])) / withTarget;
        const float weighted = static_cast<float>(1 / share) * PRIORITY_OF_TARGET;
        priorities.push_back(toInt(std::floor(static_cast<double>(weighted) + 0.5)));
    }
    return priorities;
}

}  // namespace game::match3
