/*
 * Gathers chest targets in two passes: stones on drop arrows, then, while places are left, stones
 * on the paths that feed the rune exits. getPath() walks each path against the fall, so a cell's
 * index serves as its distance from the exit, and the ranking reverses that to take far cells
 * first.
 */
#include "match3/mechanics/chest/RuneDropCell.h"

#include <algorithm>
#include <unordered_set>

#include "match3/board/CellDropArrowType.h"
#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/gameStoneSorters.h"
#include "match3/generation/cellSelectors.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "platform/base/quickSort.h"

namespace game::match3 {

namespace {

struct PriorityCell {
    GameCell* cell;
    /// The cell's position on its path; 0 is next to the exit.
    int priority;
};

}  // namespace

void RuneDropCell::selectHightPriority(Stones& highPriority, Stones& regular, Stones& bonus, int maxCount) const {
    for (const Stones* candidates : {&regular, &bonus}) {
        std::ranges::copy_if(*candidates, std::back_inserter(highPriority), [this](const GameStone* stone) {
            return CellDropArrowType::hasDropArrow(_field.getCell(stone->posX(), stone->posY())->dropData);
        });
    }
    // Stones on arrows are copied without regard to maxCount, so there may be more than that here,
    // and they also stay among the candidates.
    if (std::ssize(highPriority) >= maxCount) {
        return;
    }

    std::vector<GameCell*> exits = _field.fieldTable()->selectCells(selectors::RUNE_ESCAPE, SelectType::ACTIVE_FIELD);
    if (exits.empty()) {
        exits = _field.fieldTable()->selectCells(selectors::RUNE_ESCAPE, SelectType::ALL_FIELD);
    }
    std::vector<PriorityCell> cells;
    for (const GameCell* exit : exits) {
        int priority = 0;
        for (GameCell* cell : getPath(exit)) {
            cells.push_back({cell, priority++});
        }
    }
    std::vector<const PriorityCell*> ranked;
    std::ranges::transform(cells, std::back_inserter(ranked), [](const PriorityCell& each) { return &each; });
    // A cell on two paths is ranked twice and counts at its larger distance. Paths of 3 and 5
    // cells give the order 4, 3, 2, 2, 1, 1, 0, 0.
    quickSort(ranked, by(descending(&PriorityCell::priority), randomly(_random)));

    for (Stones* candidates : {&regular, &bonus}) {
        for (const PriorityCell* each : ranked) {
            GameStone* stone = each->cell->getStone();
            // The duplicate check stands before the erase, so a stone already chosen for its arrow
            // isn't taken out of its list.
            if (std::ssize(highPriority) < maxCount && std::ranges::count(highPriority, stone) == 0 &&
                std::erase(*candidates, stone) > 0) {
                highPriority.push_back(stone);
            }
        }
    }
}

std::vector<GameCell*> RuneDropCell::getPath(const GameCell* exit) const {
    std::vector<GameCell*> path;
    std::unordered_set<const GameCell*> visited;  // fall directions may form a ring
    for (const GameCell* cell = exit;;) {
        const Direction* upstream = Direction::invert(cell->getDirection());
        // From outside the active area the walk may cross the whole field; once inside, leaving
        // the area ends the path.
        GameCell* next = _field.getCellNear(cell->posX(), cell->posY(), upstream,
                                            activeField(cell) ? SelectType::ACTIVE_FIELD : SelectType::ALL_FIELD);
        if (!next || next->getDirection() == upstream || !visited.insert(next).second) {
            return path;
        }
        if (activeField(next)) {
            path.push_back(next);
        }
        // Stones leave a teleport's exit after entering at its other end, so the walk goes on
        // upstream from there.
        if (next->isTeleportOut()) {
            next = _fallController.getTeleportInCell(next);
            if (!next || !activeField(next) || !visited.insert(next).second) {
                return path;
            }
            path.push_back(next);
        }
        cell = next;
    }
}

bool RuneDropCell::activeField(const GameCell* cell) const {
    return _field.activeArea().contains(cell->posX(), cell->posY());
}

}  // namespace game::match3
