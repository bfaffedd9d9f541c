/*
 * Builds selectors that depend on whose side a cell's colour belongs to, on open goals, or on the
 * surroundings of runes and motion stones. The colour and goal selectors look at the cell and
 * stone afresh at each call. MOTION_BLOCKERS and the rune selectors instead walk the field while
 * they are created, gather cells in a set and return standingOn, which just looks cells up. They
 * have to be made anew once the board has changed.
 */
#include "match3/generation/targetSelectors.h"

#include <algorithm>

#include "match3/board/CellColor.h"
#include "match3/board/ClinchData.h"
#include "match3/board/GameField.h"
#include "match3/generation/cellSelectors.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/timeline/AbstractStonePathfinder.h"

namespace game::match3::selectors {

namespace {

using Stones = std::vector<GameStone*>;

// Callers pass !player to get the other side: for player true, colorOf(player) is LIGHT and
// colorOf(!player) is DARKNESS.
const CellColor* colorOf(bool player) {
    return player ? CellColor::LIGHT : CellColor::DARKNESS;
}

bool isPlain(const GameCell* cell) {
    return !cell->mirror && !cell->hasIce() && !cell->hasInk() && !cell->hasPuddle();
}

bool isMovableNoRune(const GameStone* stone) {
    return stone && stone->isMovable() && !stone->ownKind()->rune;
}

/// Selects the stones on these cells.
StoneSelector standingOn(std::unordered_set<const GameCell*> cells) {
    // Matches by cell, so a stone that arrives after the set was gathered is selected and the one
    // that left is not.
    return [cells = std::move(cells)](GameCell* cell, GameStone*) { return cells.contains(cell); };
}

/// Whether a stone can leave the cell in this direction.
bool availableSelect(const GameField& field, const GameCell* cell, const Direction* direction) {
    // A clinch on the cell closes the direction before any neighbour is looked up.
    if (ClinchData::blocked(cell->clinchId, direction)) {
        return false;
    }
    const GameCell* near = field.getCellNear(cell->posX(), cell->posY(), direction, SelectType::ACTIVE_FIELD);
    // Without a neighbour the way counts as open, so callers must cope with finding no stone
    // there. A neighbour that falls the opposite way closes it: nothing can go down into a cell
    // whose direction is up. A null cell closes it only if this cell has blockEmptyFall.
    return !near ||
           (!(cell->blockEmptyFall && near->isNull) && !Direction::isOpposite(near->getDirection(), direction));
}

void selectBelow(const GameField& field, const AbstractStonePathfinder& fallController, const GameCell* cell,
                 Stones& found) {
    // A teleport entrance leads to its exit, so the stones next to it on the board are not
    // considered, and only the stone at the exit can be a target.
    if (cell->isTeleportIn()) {
        const GameCell* exit = fallController.getTeleportOutCell(cell);
        if (exit && isDestructible(exit->getStone())) {
            found.push_back(exit->getStone());
        }
    } else if (availableSelect(field, cell, cell->getDirection())) {
        field.selectStonesByDirection(cell->getDirection(), nullptr, cell->posX(), cell->posY(), 9, RULE_DESTRUCTIBLE,
                                      found);
    }
}

void selectBesideBelow(const GameField& field, const GameCell* cell, Stones& found) {
    const Direction* fall = cell->getDirection();
    for (const Direction* diagonal : Direction::diagonal()) {
        // Keeps the diagonals that share the fall's component along its axis. For a fall of (0,
        // 1), the diagonals (1, 1) and (-1, 1) stay, while (1, -1) and (-1, -1) are dropped.
        const bool leadsDown = fall->x != 0 ? diagonal->x == fall->x : diagonal->y == fall->y;
        if (!leadsDown || !availableSelect(field, cell, diagonal)) {
            continue;
        }
        GameStone* stone = field.getStoneNear(cell->posX(), cell->posY(), diagonal, SelectType::ACTIVE_FIELD);
        if (isDestructible(stone)) {
            found.push_back(stone);
        }
    }
}

template <class Select>
StoneSelector underRunes(const GameField& field, Select select) {
    // Each rune adds one cell at most, and two runes with the same target share one entry.
    std::unordered_set<const GameCell*> targets;
    for (const GameStone* rune : field.fieldTable()->selectStones(RUNE_WITHOUT_BLOCKERS, SelectType::ACTIVE_FIELD)) {
        Stones below;
        select(field.getCell(rune->posX(), rune->posY()), below);
        // The order in which select appended the stones decides the target. If the first is locked
        // or counts as a flower, the next one is tried, and a rune with no fitting stone adds
        // nothing.
        const auto first = std::ranges::find_if(below, [](const GameStone* stone) {
            return !stone->lockCombination && stone->countsAs() != StoneType::FLOWER;
        });
        if (first != below.end()) {
            targets.insert(field.getCell((*first)->posX(), (*first)->posY()));
        }
    }
    return standingOn(std::move(targets));
}

}  // namespace

StoneSelector NO_RUNES_NO_ENEMY_COLOOR(bool player, const CellColor* cellColor) {
    return [=](GameCell* cell, GameStone* stone) {
        // Cells without a colour pass, since only the other side's colour is refused. NO_RUNES has
        // to come first because isStunnedWolf reads the stone without a null check.
        return NO_RUNES(cell, stone) && (cellColor || cell->cellColor != colorOf(!player)) && !isStunnedWolf(stone);
    };
}

StoneSelector NO_RUNES_NO_SQUARE_NO_ENEMY_COLOOR(bool player, const CellColor* cellColor) {
    return [any = NO_RUNES_NO_ENEMY_COLOOR(player, cellColor)](GameCell* cell, GameStone* stone) {
        return any.check(cell, stone) && stone->effect() != StoneEffect::SQUARE;
    };
}

CellSelector COLORS_FOR_SQUARE(bool player, const CellColor* cellColor) {
    return [=](GameCell* cell) {
        // If cellColor is itself the other side's colour, the two colour conditions exclude each
        // other and no cell passes.
        return isMovableNoRune(cell->getStone()) && cell->cellColor != cellColor && cell->cellColor == colorOf(!player);
    };
}

bool NO_COLORS_FOR_SQUARE(GameCell* cell) {
    return isMovableNoRune(cell->getStone()) && !cell->cellColor && !cell->mirror;
}

CellSelector MOVABLE_NO_RUNES_NO_COLORS_OR_ENEMY(bool player, const CellColor* cellColor) {
    return [=](GameCell* cell) {
        GameStone* stone = cell->getStone();
        // cellColor serves as a switch here: its presence turns on the blocker condition, but its
        // value is not compared with the cell's.
        return stone && !(cellColor && BLOCKERS(cell, stone)) && stone->isMovable() && stone->ownKind()->regular &&
               isPlain(cell) && (!cell->cellColor || cell->cellColor == colorOf(!player));
    };
}

StoneSelector BONUS_COLORS_FOR_SQUARE(bool player, const GameStone* otherStone) {
    return [=](GameCell* cell, GameStone* stone) {
        // The cell must have the side's own colour, so uncoloured cells fail, unlike in
        // BONUS_NO_SWIPE. otherStone is read at each call and must still exist then.
        return MOVABLE(cell, stone) &&
               (StoneEffect::isBonus(stone->effect()) || (otherStone && StoneEffect::isBonus(otherStone->effect()))) &&
               cell->cellColor == colorOf(player);
    };
}

StoneSelector BONUS_NO_SWIPE(bool player) {
    return [=](GameCell* cell, GameStone* stone) {
        return BONUS(cell, stone) && stone->effect() != StoneEffect::SWIPE && cell->cellColor != colorOf(!player);
    };
}

StoneSelector GEM_COLLECT(const LevelCompleteController& completeController, const StoneCheckers& goals) {
    // Both arguments are held by reference and must outlive the selector. In return, a goal
    // completed in the meantime is taken into account at the next call.
    return [&](GameCell*, GameStone* stone) {
        return stone && !stone->isIndestructible() && stone->countsAs() != StoneType::GHOST &&
               completeController.stoneActive(stone->countsAs()->name, goals);
    };
}

ColumnSelector COLUMN_WORK_STONE() {
    return ColumnSelector([](GameCell* cell) { return !cell->isNull && BONUS_STATE_COLUMN_EXPLODE(cell); }, 1);
}

StoneSelector MOTION_BLOCKERS(const GameField& field, const GameStone* stone) {
    // Used only inside this function, so the returned selector does not need stone to stay alive.
    const StoneSelector flowers = FLOWER_STONES_BY_TYPE(stone);
    std::unordered_set<const GameCell*> blocked;
    for (const GameStone* motion : field.fieldTable()->selectStones(MOTION_STONE(), SelectType::ACTIVE_FIELD)) {
        GameCell* next = MotionController::getNextCell(motion);
        // A motion stone without a next cell, or with one outside the active field, has nothing
        // that could block it.
        if (next && field.checkStoneInActiveField(next->posX(), next->posY(), SelectType::ACTIVE_FIELD) &&
            (MOTION_BLOCKERS_CELLS_SQUARE(next, next->getStone()) || flowers.check(next, next->getStone()))) {
            blocked.insert(next);
        }
    }
    return standingOn(std::move(blocked));
}

StoneSelector TARGET_UNDER_RUNE(const GameField& field, const AbstractStonePathfinder& fallController) {
    // The lambda may hold references because underRunes calls it before it returns; the resulting
    // selector keeps only the cells.
    return underRunes(field,
                      [&](const GameCell* cell, Stones& found) { selectBelow(field, fallController, cell, found); });
}

StoneSelector TARGET_UNDER_RUNE_DIAGONAL(const GameField& field) {
    // Both sides can offer a stone, but underRunes keeps one, so the order of
    // Direction::diagonal() decides between them.
    return underRunes(field, [&](const GameCell* cell, Stones& found) { selectBesideBelow(field, cell, found); });
}

}  // namespace game::match3::selectors
