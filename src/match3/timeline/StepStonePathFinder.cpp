/*
 * Moves the stones by one step for each call and returns those that moved. A step collects the
 * free cells and the stones in one walk, tries a straight fall and then a slide for each stone,
 * and at last lets new stones in. Moves are recursive: a stone that wants a taken cell first makes
 * the stone there move on. Each move changes the board at once and adds points to the stone's path
 * for the views. Before the first step the board has to be set, findSpawnPoint has to build the
 * lists, and buildTeleportsDirections the teleports.
 */
#include "match3/timeline/StepStonePathFinder.h"

#include <algorithm>
#include <cstdlib>

#include "match3/board/CellDropArrowType.h"
#include "match3/board/ClinchData.h"
#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/cellSelectors.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "platform/util/ArrayUtils.h"

namespace game::match3 {

namespace {

Position positionOf(const GameCell* cell) {
    return {cell->posX(), cell->posY()};
}

// Negative steps go against the direction: with (0, 1), -1 steps from (3, 0) give (3, -1).
Position step(Position from, const Direction* direction, int steps = 1) {
    return {from.x + steps * direction->x, from.y + steps * direction->y};
}

/// Whether other stones can fall through what is in the cell: a flower or a wolf without a cover.
bool holdsPassable(const GameCell* cell) {
    const GameStone* stone = cell->getStone();
    return stone && (stone->ownKind() == StoneType::FLOWER || stone->ownKind() == StoneType::WOLF) &&
           stone->notBlocked();
}

bool isFallThrough(const GameCell* cell) {
    return cell->isNull || holdsPassable(cell);
}

bool isFree(GameCell* cell) {
    return selectors::EMPTY_ALLOW_MOVE(cell, cell->getStone());
}

bool mayStonesCome(GameCell* cell) {
    return selectors::EMPTY_OR_MOABLE(cell, cell->getStone()) || holdsPassable(cell);
}

}  // namespace

const ClassInfo& StepStonePathFinder::info() {
    // The board isn't injected; it comes through setField.
    static const ClassInfo info =
        ClassInfo::of<StepStonePathFinder, AbstractStonePathfinder>("match3.timeline.StepStonePathFinder")
            .inject(&StepStonePathFinder::_fieldBuilderDo)
            .inject(&StepStonePathFinder::_generator)
            .inject(&StepStonePathFinder::_random);
    return info;
}

// The shape of the board.

void StepStonePathFinder::findSpawnPoint() {
    _allCells = _field->fieldTable()->selectCells(selectors::ALL_CELLS_ABS);
    // Zero stands for no step, as the counter is raised before the first search. Both tables have
    // one entry for each cell of the board and must be rebuilt when its size changes.
    _deadEnds.assign(static_cast<size_t>(_field->width()) * static_cast<size_t>(_field->height()), 0);
    _passed.assign(_deadEnds.size(), {});
    _spawnCells.clear();
    std::ranges::copy_if(_allCells, std::back_inserter(_spawnCells),
                         [](const GameCell* cell) { return CellDropArrowType::hasDropArrow(cell->dropData); });
    ArrayUtils::shuffleArray(_spawnCells, *_random);
    _updatePrimaryDirs = true;
}

void StepStonePathFinder::buildTeleportsDirections() {
    std::unordered_map<int, Position> entries;
    const std::vector<GameCell*> ends = _field->fieldTable()->selectCells(selectors::TELEPORT_CELLS);
    // All entries are collected first, because an exit may come before its entry in the list.
    for (const GameCell* cell : ends) {
        if (cell->isTeleportIn()) {
            entries[cell->teleportInId] = positionOf(cell);
        }
    }
    _teleportSteps.clear();
    for (const GameCell* cell : ends) {
        if (const auto entry = entries.find(cell->teleportOutId); cell->isTeleportOut() && entry != entries.end()) {
            // An entry at (2, 7) with its exit at (5, 0) gives (3, -7). Adding this to the entry
            // leads to the exit, and subtracting it from the exit leads back.
            _teleportSteps[cell->teleportOutId] = {cell->posX() - entry->second.x, cell->posY() - entry->second.y};
        }
    }
}

GameCell* StepStonePathFinder::getTeleportOutCell(const GameCell* entry) const {
    const auto found = _teleportSteps.find(entry->teleportInId);
    return found != _teleportSteps.end()
               ? _field->getCell(entry->posX() + found->second.x, entry->posY() + found->second.y)
               : nullptr;
}

GameCell* StepStonePathFinder::getTeleportInCell(const GameCell* exit) const {
    const auto found = _teleportSteps.find(exit->teleportOutId);
    return found != _teleportSteps.end()
               ? _field->getCell(exit->posX() - found->second.x, exit->posY() - found->second.y)
               : nullptr;
}

size_t StepStonePathFinder::indexOf(const GameCell* cell) const {
    // On a board of height 9, the cell (2, 3) has the index 2 * 9 + 3 = 21.
    return static_cast<size_t>(cell->posX()) * static_cast<size_t>(_field->height()) +
           static_cast<size_t>(cell->posY());
}

GameCell* StepStonePathFinder::neighbour(const GameCell* cell, const Direction* direction) const {
    if (cell->isClinch() && ClinchData::blocked(cell->clinchId, direction)) {
        return nullptr;
    }
    GameCell* next = _field->getCell(cell->posX() + direction->x, cell->posY() + direction->y);
    // Compares the falls of the two cells, not the fall with the direction of the step. Cells that
    // fall against each other would otherwise pass a stone back and forth.
    return next && !Direction::isOpposite(next->getDirection(), cell->getDirection()) ? next : nullptr;
}

GameCell* StepStonePathFinder::primaryNeighbour(const GameCell* cell) const {
    // A teleport entry leads to its exit alone. Without an exit the result is null, and the stone
    // doesn't fall straight on to the next cell.
    return cell->isTeleportIn() ? getTeleportOutCell(cell) : neighbour(cell, cell->getDirection());
}

/// The cell into which a stone can slide diagonally. Null if that cell can be filled by straight falls, or if the slide
/// would lead against the fall.
GameCell* StepStonePathFinder::slideNeighbour(const GameCell* cell, const Direction* diagonal) const {
    GameCell* next = _field->getCell(cell->posX() + diagonal->x, cell->posY() + diagonal->y);
    // The call of neighbour is for its checks of the clinch and of opposite falls; the cell that
    // it returns is the same one. The mark for straight falls must be up to date here, or stones
    // slide into cells that a column is about to fill.
    return next && !next->avaliableForPrimaryMove && neighbour(cell, diagonal) &&
                   Direction::canMoveDiagonal(diagonal, cell->getDirection(), next->getDirection())
               ? next
               : nullptr;
}

// One step.

const std::vector<GameStone*>& StepStonePathFinder::findStonesPaths() {
    // The results are reset before the lock is asked, so a locked call returns an empty list and
    // not the stones of the last step.
    _movedStones.clear();
    _hasSwapLockedCells = false;
    _isSettling = false;
    if (lock()) {
        return _movedStones;
    }
    ++_step;
    // Stones may enter cells that they have left before only after resetPrimaryDirectionsCache has
    // asked for this.
    if (std::exchange(_hasNewWays, false)) {
        for (std::vector<const GameStone*>& stones : _passed) {
            stones.clear();
        }
    }
    look();
    if (!_freeCells.empty()) {
        // The flag is only used up when there are free cells; until then the request for new marks
        // stays pending.
        if (std::exchange(_updatePrimaryDirs, false)) {
            analizePrimaryAvaliableCells();
        }
        if (canAnyMove()) {
            moveByPrimaryTrajection();
        }
    }
    for (GameStone* stone : _stonesFinished) {
        if (std::exchange(stone->finishFall, false)) {  // the stone stopped, and didn't fall on in this step
            stone->spawnIteration = 0;
        }
    }
    // Runs even without free cells, because it also counts down the rows of new stones.
    spawnStones();

    if (!_movedStones.empty()) {
        // The search order changes from step to step, but the result is sorted by column and then
        // by row: (1, 8) comes before (2, 0).
        std::ranges::sort(_movedStones, {},
                          [](const GameStone* stone) { return std::pair(stone->posX(), stone->posY()); });
        _updatePrimaryDirs = true;
        _reverseSearch = !_reverseSearch;
        ArrayUtils::shuffleArray(_spawnCells, *_random);
    }
    return _movedStones;
}

/// Collects all that the step needs to know of the board in one walk over it.
void StepStonePathFinder::look() {
    _stonesToMove.clear();
    _stonesFinished.clear();
    _freeCells.clear();
    _hasDetours = !_teleportSteps.empty();
    for (GameCell* cell : _allCells) {
        // The lock counts steps. A cell set to 2 goes to 1 and still refuses stones in this step;
        // in the next it goes to 0 and accepts them, though that step is still reported as having
        // locked cells.
        if (cell->swapLocked > 0) {
            --cell->swapLocked;
            _hasSwapLockedCells = true;
        }
        GameStone* stone = cell->getStone();
        _hasDetours = _hasDetours || isFallThrough(cell);
        if (cell->isNull || !stone) {
            continue;
        }
        // A free cell isn't without a stone: it holds one of the kind EMPTY, with which a falling
        // stone changes places.
        if (stone->ownKind() == StoneType::EMPTY) {
            if (isFree(cell)) {
                _freeCells.push_back(cell);
            }
        } else if (selectors::FALLABLE(cell, stone)) {
            _stonesToMove.push_back(stone);
        }
        if (stone->finishFall && !stone->isDestroyed()) {
            _stonesFinished.push_back(stone);
        }
    }
}

/// A quick test for the usual case that no stone can move. The first one to move in a step needs a free cell.
bool StepStonePathFinder::canAnyMove() const {
    return _hasDetours || std::ranges::any_of(_freeCells, [this](const GameCell* free) {
               // A free cell that no straight fall reaches may be filled by a slide, so it counts
               // without a closer look. For the others, a stone must stand right behind: for the
               // cell (3, 5) and the fall (0, 1), that is (3, 4).
               return !free->avaliableForPrimaryMove ||
                      std::ranges::any_of(Direction::normal(), [&](const Direction* fall) {
                          const GameCell* from = _field->getCell(free->posX() - fall->x, free->posY() - fall->y);
                          return from && from->getDirection() == fall && from->getStone() &&
                                 from->getStone()->canFall();
                      });
           });
}

/// Marks the cells that existing or new stones can reach by straight falls alone.
void StepStonePathFinder::analizePrimaryAvaliableCells() {
    // All marks go first, because the walks below stop at a marked cell and would take an old mark
    // for one of their own.
    for (GameCell* cell : _allCells) {
        cell->avaliableForPrimaryMove = false;
    }
    for (GameCell* cell : _allCells) {
        // A stone marks the cells ahead of it but not its own, which stays open to slides unless
        // something behind it can fall there. A cell with a drop also marks itself, since new
        // stones keep coming.
        if (selectors::MOVABLE(cell, cell->getStone()) || (cell->hasDrop() && mayStonesCome(cell))) {
            unlockPrimaryCells(cell);
            cell->avaliableForPrimaryMove = cell->avaliableForPrimaryMove || cell->hasDrop();
        }
    }
}

void StepStonePathFinder::unlockPrimaryCells(GameCell* from) {
    GameCell* next = primaryNeighbour(from);
    // A marked cell ends the walk, as the way on from it has been followed already. This also ends
    // circles.
    while (next && !next->avaliableForPrimaryMove && !next->lockFall && !(next->isNull && from->blockEmptyFall) &&
           mayStonesCome(next)) {
        next->avaliableForPrimaryMove = true;
        from = std::exchange(next, primaryNeighbour(next));
    }
}

void StepStonePathFinder::moveByPrimaryTrajection() {
    // All are reset before the first one moves, because moving one stone can reach others anywhere
    // in the list.
    for (GameStone* stone : _stonesToMove) {
        stone->processed = false;
    }
    if (_reverseSearch) {
        std::ranges::reverse(_stonesToMove);
    }
    for (const GameStone* stone : _stonesToMove) {
        moveNextPrimary(_field->getCell(stone->posX(), stone->posY()));
    }
}

/// Whether the cell's stone has moved. Those in front of it are moved first, so that a column falls as one.
bool StepStonePathFinder::moveNextPrimary(GameCell* cell) {
    GameStone* stone = cell->getStone();
    if (!stone || stone->processed || !stone->canFall() || stone->isDestroyed()) {
        return false;
    }
    // Set before the search goes on, so that a request which comes back round a circle to this
    // stone ends with false instead of recursing forever.
    stone->processed = true;
    GameCell* next = primaryNeighbour(cell);
    FallThrough path;
    if (next && isFallThrough(next)) {
        next = cell->blockEmptyFall ? nullptr : getExitCell(next, path);
    }
    if (!next || !canEnter(stone, next)) {
        return moveNextSecondary(cell);
    }
    // The stone waits for the lock to run out and doesn't slide aside meanwhile.
    if (next->swapLocked > 0) {
        return false;
    }
    swap(cell, next, path, cell->isTeleportIn());
    return true;
}

bool StepStonePathFinder::moveNextSecondary(GameCell* cell) {
    const GameStone* stone = cell->getStone();
    for (const Direction* diagonal : Direction::secondary(cell->getDirection())) {
        GameCell* next = slideNeighbour(cell, diagonal);
        // A slide never starts into a hole, but it may lead through a flower or a wolf.
        if (!next || next->isNull) {
            continue;
        }
        FallThrough path;
        if (holdsPassable(next)) {
            next = cell->blockEmptyFall ? nullptr : getExitCell(next, path);
        }
        if (!next || !canEnter(stone, next)) {
            continue;
        }
        // A locked cell ends the search, so the stone doesn't try the other diagonal either.
        if (next->swapLocked > 0) {
            return false;
        }
        swap(cell, next, path);
        return true;
    }
    return false;
}

/// Whether the stone can move into the cell. A stone that is in it is moved on if possible.
bool StepStonePathFinder::canEnter(const GameStone* stone, GameCell* cell) {
    // In a circle of the cells A, B and C, a stone that starts in A stops in C, because A lists it
    // as passed. This is asked first, so that the stone in the cell isn't moved on for nothing.
    const std::vector<const GameStone*>& passed = _passed[indexOf(cell)];
    return std::ranges::find(passed, stone) == passed.end() && (isFree(cell) || moveNextPrimary(cell));
}

bool StepStonePathFinder::canMakeRoom(GameCell* cell) {
    // Once the stone in the exit has moved on, the cell is free, so the same question from the
    // outer calls and from canEnter gets its answer without another move.
    return isFree(cell) || (selectors::FALLABLE(cell, cell->getStone()) && moveNextPrimary(cell));
}

/// The cell in which a stone comes to rest after falling through this one; null if there is none. Stones in its way are
/// moved on. Each cell is only examined once a step, because the ways may form circles.
GameCell* StepStonePathFinder::getExitCell(GameCell* fallThrough, FallThrough& path) {
    unsigned& deadSince = _deadEnds[indexOf(fallThrough)];
    if (deadSince == _step) {
        return nullptr;
    }
    // Marked as dead while it is being examined, so a way that leads back here finds no exit.
    // Success clears the mark, and further stones can fall through in the same step.
    deadSince = _step;
    const auto lead = [&](GameCell* next) -> GameCell* {
        GameCell* exit = next && isFallThrough(next) ? getExitCell(next, path) : next;
        if (!exit || !canMakeRoom(exit)) {
            return nullptr;
        }
        // Runs on the way back from the recursion. For a fall through A, B and C it adds C, B and
        // A, which makes A the first and C the last.
        path.add(fallThrough);
        deadSince = 0;
        return exit;
    };

    if (GameCell* exit = lead(primaryNeighbour(fallThrough))) {
        return exit;
    }
    // A hole passes stones on straight only; from a flower or a wolf they may also slide.
    if (!fallThrough->isNull) {
        for (const Direction* diagonal : Direction::secondary(fallThrough->getDirection())) {
            if (GameCell* exit = lead(slideNeighbour(fallThrough, diagonal))) {
                return exit;
            }
        }
    }
    return nullptr;
}

void StepStonePathFinder::swap(GameCell* from, GameCell* to, const FallThrough& path, bool isTeleport) {
    GameStone* stone = from->getStone();
    // Zero means that the stone was at rest, so its path needs a starting point. Later steps go on
    // from the last point.
    if (stone->spawnIteration == 0) {
        addPoint(stone, positionOf(from), from->getDirection());
    }
    _passed[indexOf(from)].push_back(stone);
    // A cell that a stone has just left is open at once for the one behind it.
    from->swapLocked = 0;
    ++stone->spawnIteration;
    stone->finishFall = false;
    _field->swap(stone, to->getStone());
    _movedStones.push_back(stone);

    // The extra point lies one cell before the exit, so the stone comes out of it in the direction
    // of its fall. For an exit at (5, 0) with the fall (0, 1) it is (5, -1). In unit tests
    // addPoint adds nothing, and there might be no last point to change.
    if (isTeleport && !_field->unitTest) {
        addPoint(stone, step(positionOf(to), to->getDirection(), -1), to->getDirection());
        PathItem& behindExit = stone->movePath.back();
        behindExit.teleport = true;
        behindExit.teleportInDirection = from->getDirection();
        behindExit.teleportOutDirection = Direction::invert(to->getDirection());
    }
    addFallThrough(stone, path);
    addPoint(stone, positionOf(to), to->getDirection());
}

// New stones.

void StepStonePathFinder::spawnStones() {
    for (GameCell* cell : _spawnCells) {
        // A cell that created no stone in this step counts its row down. After three stones in a
        // row, the count goes to 2 and 1, which is reported as settling, and then to 0, which
        // isn't.
        if (!cell->spawnLocked && !(!_freeCells.empty() && spawnAt(cell)) && cell->spawnInARow > 0) {
            --cell->spawnInARow;
            _isSettling = _isSettling || cell->spawnInARow > 0;
        }
    }
}

bool StepStonePathFinder::spawnAt(GameCell* cell) {
    if (isFree(cell) && cell->swapLocked == 0) {
        generateStone(cell, cell);
        return true;
    }
    FallThrough path;
    // The spawn cell may itself be a hole or hold a flower or a wolf; then the new stone appears
    // in the exit below it.
    GameCell* exit = !cell->blockEmptyFall && isFallThrough(cell) ? getExitCell(cell, path) : nullptr;
    if (exit) {
        generateStone(cell, exit, path);
    }
    return exit;
}

/// Lets a new stone fall in. The cell creates the next one after this one's first step, or in the next cycle if the
/// generator had no stone for it.
void StepStonePathFinder::generateStone(GameCell* cell, GameCell* target, const FallThrough& path) {
    cell->spawnLocked = true;
    GameStone* stone = _field->generateFallStone(cell->posX(), cell->posY());
    if (stone->countsAs() == StoneType::EMPTY) {
        return;
    }
    // Has to come before the insertion, because the prediction only passes through cells that are
    // still free.
    updateUniqueForSpawnedStone(stone, positionOf(cell));
    stone->processed = true;
    stone->spawnedCell = cell;
    // At least 1, so swap adds no second starting point. The third stone in a row gets 3.
    stone->spawnIteration = ++cell->spawnInARow;
    _field->manualStoneInsert(target->posX(), target->posY(), stone);
    _movedStones.push_back(stone);

    addPoint(stone, step(positionOf(cell), cell->getDirection(), -1), target->getDirection());
    addFallThrough(stone, path);
    addPoint(stone, positionOf(target), target->getDirection());
}

/// Replaces some of the new stones with ones that match nothing in the place where they will come to rest.
void StepStonePathFinder::updateUniqueForSpawnedStone(GameStone* stone, Position spawn) {
    // The draw comes last, so stones that are ruled out earlier use up no random number. With 30
    // percent, a draw of 30 still replaces the stone and 31 doesn't. The sign of the percentage is
    // ignored.
    if (!stone->countsAs()->canMatch || stone->isDetermined || !_generator->needCreateUnique(true) ||
        std::abs(int64_t{_generator->uniqueStonePercent()}) < _random->nextInt(100)) {
        return;
    }
    const Position end = predictionEnd(spawn);
    const GameStone* unique = _generator->nextUniqueStone(end.x, end.y, stone);
    if (!unique) {
        return;
    }
    // Read before setEffect can change the effect. A delayed effect of level 5 stays at 5 against
    // a new level of 3; without such an effect the stone gets 3.
    const bool keepsLevel = StoneEffect::isDelayed(stone->effect()) && stone->level() >= unique->level();
    const int level = keepsLevel ? stone->level() : unique->level();
    stone->setStoneType(unique->countsAs());
    if (unique->effect() != StoneEffect::NONE) {
        stone->setEffect(unique->effect());
    }
    stone->mark = stone->mark || unique->mark;
    stone->setLevel(level);
}

Position StepStonePathFinder::predictionEnd(Position place) const {
    const GameCell* cell = _field->getCell(place.x, place.y);
    // The limit ends the walk where the falls form a circle. A teleport entry ends it too, so the
    // prediction doesn't go on behind the exit.
    for (size_t steps = 0; !cell->isTeleportIn() && steps < _allCells.size(); ++steps) {
        if (const GameCell* next = availableSelect(cell, cell->getDirection())) {
            cell = next;
            continue;
        }
        for (const Direction* diagonal : Direction::secondary(cell->getDirection())) {
            const GameCell* next = availableSelect(cell, diagonal);
            cell = next ? next : cell;
        }
        break;
    }
    return positionOf(cell);
}

GameCell* StepStonePathFinder::availableSelect(const GameCell* cell, const Direction* direction) const {
    if (ClinchData::blocked(cell->clinchId, direction)) {
        return nullptr;
    }
    GameCell* next = _field->getCellNear(cell->posX(), cell->posY(), direction, SelectType::ACTIVE_FIELD);
    // Here the next cell's fall is compared with the direction of the step, unlike in neighbour.
    return next && isFree(next) && !Direction::isOpposite(next->getDirection(), direction) ? next : nullptr;
}

// What the views follow.

bool StepStonePathFinder::isActive(Position place) const {
    const GameCell* cell = _field->getCell(place.x, place.y);
    // A point outside the board, such as the one before a spawn cell at the edge, may have no cell
    // and is then invisible.
    return cell && !cell->isNull && _field->activeArea().contains(place.x, place.y);
}

void StepStonePathFinder::addPoint(GameStone* stone, Position place, const Direction* gravity, bool fallThu) const {
    if (_field->unitTest) {
        return;
    }
    PathItem& point = stone->movePath.emplace_back();
    point.posX = place.x;
    point.posY = place.y;
    point.gravity = gravity;
    point.visible = isActive(place);
    point.fallThu = fallThu;
}

/// Adds the points of a fall through other cells: the first and the last cell, however many lie between them.
void StepStonePathFinder::addFallThrough(GameStone* stone, const FallThrough& path) const {
    if (path.first) {
        addPoint(stone, positionOf(path.first), path.first->getDirection(), true);
        addPoint(stone, positionOf(path.last), path.last->getDirection(), true);
    }
}

// Pauses.

void StepStonePathFinder::stopStones() {
    for (const GameCell* cell : _allCells) {
        if (GameStone* stone = cell->getStone(); stone && stone->countsAs() != StoneType::EMPTY) {
            // The next move of the stone then starts a new stretch of its path, with a starting
            // point of its own.
            stone->spawnIteration = 0;
        }
    }
}

CycleEndMechanicResult StepStonePathFinder::executeCycleEndMechanic() {
    for (GameCell* cell : _spawnCells) {
        cell->spawnLocked = false;
        // In old mode each cycle starts a new row of stones. Otherwise the count lasts beyond the
        // cycle and runs down in spawnStones.
        if (_fieldBuilderDo->oldMode()) {
            cell->spawnInARow = 0;
        }
    }
    return CycleEndMechanicResult::NONE;
}

}  // namespace game::match3
