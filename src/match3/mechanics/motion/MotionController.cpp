/*
 * Plans the steps of stones that travel along roads and books them once they are taken. Setup
 * builds the roads, covers the cells under portals and finishes, and binds the stones; planning
 * relies on all of that. A hit or the end of a cycle then leads through updateMotion() to
 * updateSwaps(), which appends entries to the stone's queue and starts a MotionMove if none is at
 * work. That driver advances swapIndex in the same motion info and finally calls completeMotion(),
 * which books the entries before swapIndex, empties the queue and plans again.
 */
#include "match3/mechanics/motion/MotionController.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/MotionData.h"
#include "match3/board/MotionSwap.h"
#include "match3/board/StoneCounter.h"
#include "match3/explosions/Explosion.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/generation/cellSelectors.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/activation/paths.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/mechanics/motion/MotionMove.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/ExplodeAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

namespace {

// A cell without motion data is of no type, so callers may ask about plain cells too.
bool isOfType(const GameCell* cell, int motionType) {
    return cell->motionData && cell->motionData->motionType == motionType;
}

// Null means "not a motion stone", for a null stone as well. Stones can change their kind during
// play, so code that walks over _motions tests this result.
MotionStoneInfo* motionOf(const GameStone* stone) {
    return stone ? stone->getInfo().motion() : nullptr;
}

// The search covers the whole queue, including steps that were already taken, because entries stay
// in it until completeMotion().
bool hasPlanned(const MotionStoneInfo& motion, std::string_view motionType) {
    return std::ranges::count(motion.swaps, motionType, &MotionSwap::motionType) > 0;
}

/// The index in its road of the first cell for which no step is planned.
int getNextIndex(const MotionStoneInfo& motion) {
    // currentIndex advances only in bookSteps(), so queued moves are added here whether they were
    // taken or not. With currentIndex 2 and two MOVED entries the result is 4.
    return motion.currentIndex +
           static_cast<int>(std::ranges::count(motion.swaps, MotionSwap::MOVED, &MotionSwap::motionType));
}

std::span<GameCell* const> getRoadAhead(const MotionStoneInfo& motion) {
    const std::span road = motion.roadCells;
    // An offset past the end would be undefined for subspan(), so it is capped; a stone at the end
    // of its road gets an empty span.
    return road.subspan(std::min(static_cast<size_t>(getNextIndex(motion)), road.size()));
}

// Withdraws all granted steps: updateSwaps() grants the cells ahead minus the level, and this
// makes the two equal.
void resetLevel(GameStone* stone) {
    stone->setLevel(static_cast<int>(getRoadAhead(*motionOf(stone)).size()));
}

// Stones without the neighbour flag may jump any distance between two road cells; the others need
// the next cell at a distance of at most 1.
bool availableMoveToNeigbour(const MotionStoneInfo& motion, const GameCell* current, const GameCell* next) {
    return !motion.neighbour || Position::distance(current->position(), next->position()) <= 1;
}

/// The direction of the road's first horizontal step; LEFT if it has none.
const Direction* getDirectionStart(const GameCell* cell, std::span<GameCell* const> roadCells) {
    for (const GameCell* next : roadCells) {
        const Direction* direction = Direction::getDirectionByPosition(cell->position(), next->position());
        if (Direction::isHorizontal(direction)) {
            return direction;
        }
        // Directions are taken between consecutive cells, so a road that goes down, down, right
        // yields right.
        cell = next;
    }
    return Direction::LEFT;
}

/// Binds a motion stone to the road that begins at a cell.
void updateStone(GameStone* stone, const GameCell* cell) {
    MotionStoneInfo& motion = *motionOf(stone);
    motion.roadCells = cell->motionData->roadCells;
    motion.currentIndex = 0;
    motion.direction = getDirectionStart(cell, motion.roadCells);
    // A full level means that nothing is granted yet: with five road cells and level 5,
    // updateSwaps() finds 5 - 5 = 0 steps.
    stone->setLevel(static_cast<int>(motion.roadCells.size()));
}

/// Whether the stone is about to step off a cell, or to finish from it.
bool leavesNext(const MotionStoneInfo& motion, const GameCell* cell) {
    // swapIndex moves on as soon as a step starts, so a step that is under way is no longer seen
    // here.
    for (auto index = static_cast<size_t>(motion.swapIndex); index < motion.swaps.size(); ++index) {
        const MotionSwap& swap = *motion.swaps[index];
        if (swap.currentCell == cell) {
            return true;
        }
        // Nothing after the next real move matters. EAT and BLOCKED entries leave the stone where
        // it is, so the search goes on past them.
        if (swap.motionType == MotionSwap::MOVED || swap.motionType == MotionSwap::FINISH) {
            break;
        }
    }
    return false;
}

}  // namespace

const ClassInfo& MotionController::info() {
    static const ClassInfo info = ClassInfo::of<MotionController, Object>("match3.mechanics.MotionController")
                                      .inject(&MotionController::_field)
                                      .inject(&MotionController::_gameTimeline)
                                      .inject(&MotionController::_builderDO)
                                      .inject(&MotionController::_cameraController)
                                      .inject(&MotionController::_stoneCounter)
                                      .inject(&MotionController::_counter)
                                      .inject(&MotionController::_level);
    return info;
}

// Roads and portals.

void MotionController::setupSource() {
    const std::vector<GameCell*> cells = _field->fieldTable()->selectCells(selectors::MOTION_CELLS);
    // All roads must exist before the second loop, because cutPortalLoop() follows the roads of
    // other cells too.
    for (GameCell* cell : cells) {
        updateCellRoad(cell);
    }
    for (GameCell* cell : cells) {
        if (isOfType(cell, MotionData::START)) {
            placeMotionStone(cell);
            // A start cell isn't covered, so cellParent() finds no owner for it unless a portal or
            // finish also reaches it.
            continue;
        }
        cutPortalLoop(cell);
        const Area area = createArea(cell->posX(), cell->posY(), cell->motionData->portalPivot);
        for (GameCell* covered :
             _field->fieldTable()->selectCells(selectors::ALL_CELLS_ABS, SelectType::ALL_FIELD, &area)) {
            coverCell(covered, cell);
        }
    }
    if (!cells.empty()) {
        // Placing and covering have changed the types of stones, so the counts are taken anew.
        _stoneCounter->update();
    }
    // This has to wait until the loop is over, since a portal handled late may cover a stone that
    // was placed early.
    std::erase_if(_motions, [](const GameStone* stone) { return !motionOf(stone); });  // a portal lies on them
    for (GameStone* stone : _motions) {
        // A portal handled before the start cell may have set this lock on the same stone.
        stone->lockExplode = false;
        addSteps("total_motion_steps", stone, getMotionPath(motionOf(stone)->roadCells));
    }
}

/// A road ends before a position off the board, and at the first finish or working portal on it.
void MotionController::updateCellRoad(GameCell* cell) const {
    // The list is built anew from the configured positions, so the cell must have motion data.
    MotionData& data = *cell->motionData;
    data.roadCells.clear();
    for (const Position& position : data.road) {
        GameCell* next = _field->getCell(position.x, position.y);
        if (!next) {
            reportLeftOut("rest of the road that begins", *cell, "it leaves the board");
            return;
        }
        // The finish or portal cell belongs to the road as its last cell;
        // findPortalOut(road.back()) depends on that.
        data.roadCells.push_back(next);
        if (isOfType(next, MotionData::FINISH) || findPortalOut(next)) {
            return;
        }
    }
}

/// If the road from a portal's exit leads back to the same exit through portals, this removes the entry at the end of
/// its last road.
void MotionController::cutPortalLoop(GameCell* portalOut) const {
    std::vector<const GameCell*> passed;
    const GameCell* at = portalOut;
    // The walk stops at a road that ends without a working portal, at an empty road, or at an exit
    // it has already passed.
    while (at && !at->motionData->roadCells.empty() && std::ranges::count(passed, at) == 0) {
        passed.push_back(at);
        at = findPortalOut(at->motionData->roadCells.back());
    }
    // Take exits A and B, whose roads end in entries to each other: from A the walk passes A and B
    // and is back at A, so A's road loses its entry. An exit that merely leads into such a circle
    // is left alone. Without the cut, getMotionPath() would recurse without end.
    if (at == portalOut && !passed.empty()) {
        reportLeftOut("last cell of the road that begins", *portalOut, "its portals lead in a circle");
        portalOut->motionData->roadCells.pop_back();
    }
}

void MotionController::placeMotionStone(GameCell* cell) {
    GameStone* stone = _field->getStone(cell->posX(), cell->posY());
    const StoneEffect* effect = StoneEffect::getMotionEffect(cell->motionData->subType);
    // Both lookups come before any change, so a cell that is left out keeps its stone as it was.
    if (!stone || !effect) {
        reportLeftOut("motion stone", *cell, stone ? "its subtype is unknown" : "its cell is a hole");
        return;
    }
    stone->setStoneType(StoneType::MOTION);
    stone->setEffect(effect);
    // motionOf() is dereferenced from here on, which requires that the type and effect have been
    // set first.
    motionOf(stone)->neighbour = cell->motionData->neighbour;
    // The id is the stone's index at this moment. setupSource() may remove stones from the list
    // afterwards, so don't use it as an index.
    motionOf(stone)->id = static_cast<int>(_motions.size());
    updateStone(stone, cell);
    _motions.push_back(stone);
}

void MotionController::coverCell(GameCell* cell, GameCell* owner) {
    cell->lockFall = true;
    if (GameStone* stone = cell->getStone()) {
        stone->setStoneType(StoneType::EMPTY);
        stone->setEffect(StoneEffect::NONE);
        // A portal with a pivot adds the lock, and a lock that was already there is kept.
        stone->lockExplode = stone->lockExplode || (owner->motionData->portalPivot != nullptr);
    }
    // Where two areas overlap, the owner that is handled last wins.
    _cells[cell] = owner;
}

void MotionController::updateMotionStones() {
    // Only this list is renewed; the roads and _cells stay as they are.
    _motions = _field->fieldTable()->selectStones(selectors::MOTION_STONE());
}

GameCell* MotionController::cellParent(const GameCell* cell) const {
    const auto found = _cells.find(cell);
    return found != _cells.end() ? found->second : nullptr;
}

/// Null for a cell that is no entry, and for an entry without an exit.
GameCell* MotionController::findPortalOut(const GameCell* portalIn) const {
    if (!isOfType(portalIn, MotionData::PORTAL_IN)) {
        return nullptr;
    }
    const auto exits = _field->fieldTable()->selectCells(selectors::MOTION_PORTAL_OUT(portalIn->motionData->id));
    // If several exits share the id, the last one selected is used, so the choice is the same on
    // every call as long as the selection is.
    return exits.empty() ? nullptr : exits.back();
}

void MotionController::unlockPortalIn(const GameCell* portalOut) const {
    // Several entries may lead to the same id, and all of them are released.
    for (GameCell* entry : _field->fieldTable()->selectCells(selectors::MOTION_PORTAL_IN(portalOut->motionData->id))) {
        entry->motionData->lockPortalIn = false;
    }
}

/// The number of steps along a road, and along the roads that follow it behind portals.
int MotionController::getMotionPath(std::span<GameCell* const> path) const {
    const GameCell* exit = path.empty() ? nullptr : findPortalOut(path.back());
    // A road of 3 cells that ends in an entry, with 4 cells behind the exit, gives 7. bookSteps()
    // arrives at the same sum: two moves, one for coming out, three moves and the finish.
    return static_cast<int>(path.size()) + (exit ? getMotionPath(exit->motionData->roadCells) : 0);
}

bool MotionController::inActiveArea(const GameCell* cell) const {
    return _field->activeArea().contains(cell->posX(), cell->posY());
}

bool MotionController::isLockPortal(const GameCell* cell) const {
    const GameCell* owner = cellParent(cell);
    // The owner is asked, not the cell, so the second cell of a portal with a pivot is barred as
    // well. lockPortalIn holds from the planning of an entry until the stone comes out or its step
    // is dropped.
    return owner && isOfType(owner, MotionData::PORTAL_IN) &&
           (owner->motionData->keyCount > 0 || owner->motionData->lockPortalIn);
}

/// Whether a step into the cell can be planned. Another motion stone in it doesn't prevent that, because it may have
/// left by then.
bool MotionController::roadFree(GameCell* nextCell) const {
    GameStone* stone = nextCell->getStone();
    // A step exchanges two stones, so a cell without a stone can't be entered. EMPTY lets covered
    // cells through, whose stones were emptied during setup.
    const bool givesWay = stone && (stone->isMovable() || stone->countsAs() == StoneType::EMPTY ||
                                    stone->countsAs() == StoneType::MOTION);
    return givesWay && inActiveArea(nextCell) && !nextCell->isNull && !isLockPortal(nextCell) &&
           !selectors::MOTION_BLOCKERS_CELLS(nextCell, stone);
}

// Planning.

void MotionController::update(Explosion* explosion) {
    updateMotion(explosion->stone(), Cause::EXPLODED);
}

CycleEndMechanicResult MotionController::internalExecuteCycleEndMechanic() {
    for (GameStone* stone : _motions) {
        // This is the state after a SWAP entry: the exit lay outside the active area, so the stone
        // is still inside and has nothing planned.
        if (const MotionStoneInfo* motion = motionOf(stone); motion && motion->inPortal && motion->swaps.empty()) {
            updateMotion(stone, Cause::IN_PORTAL);
        }
    }
    ++_cycleWithoutMove;
    return CycleEndMechanicResult::NONE;
}

/// A driver that is queued or running picks new steps up by itself.
void MotionController::updateMotion(GameStone* stone, Cause cause) {
    MotionStoneInfo* motion = motionOf(stone);
    // A hit during a movement isn't planned here, but the level has already dropped, so
    // completeMotion() finds the grant later unless it resets the level.
    if (!motion || motion->isMoving) {
        return;
    }
    updateSwaps(stone, cause);
    // The order of the conditions matters: created is set only when there are steps. Set without a
    // driver, it would keep the stone from ever starting, since completeMotion() is what clears
    // it.
    if (!motion->swaps.empty() && !std::exchange(motion->created, true)) {
        make<MotionMove>(*stone, *moveStyle, *this, *_level)->start();
    }
}

void MotionController::updateSwaps(GameStone* stone, Cause cause) {
    MotionStoneInfo& motion = *motionOf(stone);
    const bool leavesPortal = cause == Cause::IN_PORTAL;
    if (motion.finished || (motion.inPortal && !leavesPortal) || hasPlanned(motion, MotionSwap::FINISH)) {
        return;
    }
    const std::span<GameCell* const> ahead = getRoadAhead(motion);
    // With 5 cells ahead and level 3, two steps are granted. Once they are planned, 3 cells are
    // ahead and the same level grants none. A stone in a portal gets at least one step, so that it
    // can come out without a hit.
    const auto steps = std::max<std::ptrdiff_t>(std::ssize(ahead) - stone->getLevel(), leavesPortal);
    for (GameCell* next : ahead.first(static_cast<size_t>(std::min(steps, std::ssize(ahead))))) {
        // Asked again in each round, because the step planned before has moved the expected
        // position on.
        GameCell* current = getPositionCell(stone);
        if (cause == Cause::EXPLODED && motion.swaps.empty()) {
            // This entry has no next cell, so code that reads nextCell must check the type first.
            addSwap(motion, current, nullptr, MotionSwap::EAT);
        }
        const bool isInReach = availableMoveToNeigbour(motion, current, next);
        // Leaving a portal skips both checks: the next cell is the entry, which this stone itself
        // has locked.
        if (leavesPortal || (isInReach && roadFree(next))) {
            planStep(motion, current, next, cause);
            continue;
        }
        if (isInReach && hasPlanned(motion, MotionSwap::MOVED)) {
            return;  // the cell may be free by the time the stone arrives
        }
        resetLevel(stone);
        // A cell that is merely outside the active area also costs the granted steps, but none of
        // these conditions need hold for it, so the stone may stop without a bump.
        const bool isBarred = !isInReach || selectors::MOTION_BLOCKERS_CELLS(next, next->getStone()) ||
                              next->workColumn() || isLockPortal(next);
        // The bump needs a direction, hence two different cells, and one bump per queue is enough.
        if (isBarred && current != next && !hasPlanned(motion, MotionSwap::BLOCKED)) {
            addSwap(motion, current, next, MotionSwap::BLOCKED);
        }
        return;
    }
}

void MotionController::planStep(MotionStoneInfo& motion, GameCell* current, GameCell* next, Cause cause) {
    if (!isOfType(next, MotionData::PORTAL_IN)) {
        addSwap(motion, current, next, isOfType(next, MotionData::FINISH) ? MotionSwap::FINISH : MotionSwap::MOVED);
        return;
    }
    GameCell* exit = findPortalOut(next);
    if (!exit) {
        return;
    }
    // A stone that is already inside neither locks the entry nor counts as having entered a second
    // time.
    if (cause != Cause::IN_PORTAL) {
        // The lock is set when the step is planned, not on arrival, so that no other stone plans
        // the same entry meanwhile. bookSteps() takes it back if the step isn't reached.
        next->motionData->lockPortalIn = true;
        _counter->addCounterValue("motion_in_portal", 1);
        addSwap(motion, current, next, MotionSwap::PORTAL_IN);
    }
    // SWAP puts the stone on an exit outside the active area but leaves inPortal set, so the end
    // of a later cycle tries again.
    addSwap(motion, current, exit, inActiveArea(exit) ? MotionSwap::PORTAL_OUT : MotionSwap::SWAP);
}

void MotionController::addSwap(MotionStoneInfo& motion, GameCell* current, GameCell* next,
                               const char* motionType) const {
    // The queue holds plain pointers to objects in the field's arena, so clearing it doesn't
    // destroy them.
    motion.swaps.push_back(_field->arena().create<MotionSwap>(MotionSwap{current, next, motionType}));
}

/// Where the stone is after the steps along its road that are planned.
GameCell* MotionController::getPositionCell(const GameStone* stone) const {
    // The stone may already have taken some of the moves. Replaying them does no harm, since the
    // last MOVED entry decides the result.
    GameCell* cell = _field->getCell(stone->posX(), stone->posY());
    for (const MotionSwap* swap : motionOf(stone)->swaps) {
        cell = swap->motionType == MotionSwap::MOVED ? swap->nextCell : cell;
    }
    return cell;
}

// Taking the steps.

GameStone* MotionController::lockMotionCell(const GameCell* cell, const GameStone* motion) const {
    GameStone* standing = cell->getStone();
    // Outside covered cells, this lock on an ordinary stone means that it is kept in place for
    // now, for instance while a step exchanges it. Covered cells are locked for good, so they are
    // excluded here.
    if (!cellParent(cell) && standing && standing->countsAs() != StoneType::MOTION && standing->lockCombination) {
        return standing;
    }
    const auto found = std::ranges::find_if(_motions, [&](const GameStone* other) {
        const MotionStoneInfo* info = motionOf(other);
        // Another motion stone bars the cell if it stands there or is about to step off it;
        // finished ones don't count.
        return other != motion && info && !info->finished && (other == standing || leavesNext(*info, cell));
    });
    return found != _motions.end() ? *found : nullptr;
}

bool MotionController::stopWait(const MotionStoneInfo& motion, const GameStone* lock) {
    constexpr int MOST_WAITS = 29;
    const MotionStoneInfo* other = motionOf(lock);
    // The caller raises lockCount first, so attempts 1 to 29 wait and the 30th gives up. A motion
    // stone without planned steps won't make way, so waiting for it ends at once. The count runs
    // on over all steps of a queue.
    return motion.lockCount > MOST_WAITS || (other && other->swaps.empty());
}

void MotionController::completeMotion(GameStone* stone, bool reset) {
    MotionStoneInfo* motion = motionOf(stone);
    if (!motion) {
        return;
    }
    // Must come first, because it reads the queue and swapIndex that are reset below.
    bookSteps(stone);
    // currentIndex now includes the booked moves. If they stayed in the queue, getNextIndex()
    // would count them twice, also in resetLevel() below.
    motion->swaps.clear();
    motion->lockCount = 0;
    motion->swapIndex = 0;
    // Both flags must be down before updateMotion(), which otherwise would plan nothing or start
    // no new driver.
    motion->created = false;
    motion->isMoving = false;
    // A stone in a portal keeps its level for coming out, and a finished one keeps the level that
    // bookSteps() gave it.
    if (reset && !motion->inPortal && !motion->finished) {
        resetLevel(stone);
    }
    // Without the EXPLODED cause no EAT entry is added, so steps granted in the meantime follow
    // directly.
    updateMotion(stone, Cause::NONE);
    _cameraController->permitExecute();
}

void MotionController::bookSteps(GameStone* stone) {
    MotionStoneInfo& motion = *motionOf(stone);
    for (int index = 0; index < std::ssize(motion.swaps); ++index) {
        const MotionSwap& swap = *motion.swaps[static_cast<size_t>(index)];
        // Entries from swapIndex on were never started. With four entries and swapIndex 3, the
        // first three are booked and the fourth is dropped.
        if (index >= motion.swapIndex) {
            if (swap.motionType == MotionSwap::PORTAL_IN) {  // it never got there: the portal is free again
                swap.nextCell->motionData->lockPortalIn = false;
                _counter->decrementCounterValue("motion_in_portal", 1);
            }
        } else if (swap.motionType == MotionSwap::MOVED) {
            ++motion.currentIndex;
            addSteps("current_motion_steps", stone, 1);
        } else if (swap.motionType == MotionSwap::FINISH) {
            motion.finished = true;
            stone->setLevel(1);
            _gameTimeline->addAction(make<ExplodeAction>(_field->arena().create<Explosion>(stone)), 0);
            addSteps("current_motion_steps", stone, 1);
        } else if (swap.motionType == MotionSwap::PORTAL_OUT) {
            // Must happen before the level is used again: the stone now has the exit's road, index
            // 0 and a full level.
            updateStone(stone, swap.nextCell);
            motion.inPortal = false;
            addSteps("current_motion_steps", stone, 1);
            // The rest of the queue refers to the old road and must not advance the new index.
            return;
        }
    }
}

/// Adds the steps to the counter of all motion stones and to that of this kind, as goals may ask for either.
void MotionController::addSteps(std::string_view counter, const GameStone* stone, int steps) const {
    _counter->addCounterValue(counter, steps);
    // The second name is the counter's name with the effect's name directly behind it.
    _counter->addCounterValue(fmt::format("{}{}", counter, stone->effect()->name), steps);
}

// For bonuses and other mechanics.

std::vector<GameCell*> MotionController::getForwardCells() const {
    std::vector<GameCell*> cells;
    for (const GameStone* stone : _motions) {
        const MotionStoneInfo* motion = motionOf(stone);
        for (GameCell* cell : motion ? getRoadAhead(*motion) : std::span<GameCell* const>()) {
            // Roads may share cells, so each cell is entered once, in the order in which it is
            // first met.
            if (inActiveArea(cell) && std::ranges::count(cells, cell) == 0) {
                cells.push_back(cell);
            }
        }
    }
    return cells;
}

/// How many cells of its road the stone could enter now without stopping.
int MotionController::getForwardCount(const GameStone* stone) const {
    const MotionStoneInfo& motion = *motionOf(stone);
    const std::vector<GameCell*>& road = motion.roadCells;
    int count = 0;
    // Counting begins behind the planned steps, so energy isn't credited for cells that the stone
    // is already going to enter.
    for (auto index = static_cast<size_t>(getNextIndex(motion)); index < road.size(); ++index, ++count) {
        const GameCell* current = index < 2 ? getPositionCell(stone) : road[index - 1];
        if (!availableMoveToNeigbour(motion, current, road[index]) || !roadFree(road[index])) {
            break;
        }
    }
    return count;
}

void MotionController::updateBlokedPriority(std::span<GameStone* const> stones) const {
    for (GameStone* stone : stones) {
        const MotionStoneInfo* motion = motionOf(stone);
        GameCell* next = motion && !getRoadAhead(*motion).empty() ? getRoadAhead(*motion).front() : nullptr;
        // No cell ahead, a cell outside the active area, a hole or another motion stone directly
        // in front makes a stone useless to hit. Blockers and locked portals do so only with
        // motionPriorityFree.
        const bool isStuck = !next || !inActiveArea(next) || next->isNull || motionOf(next->getStone()) ||
                             (_builderDO->motionPriorityFree &&
                              (selectors::MOTION_BLOCKERS_CELLS(next, next->getStone()) || isLockPortal(next)));
        // A stone with 1 used key and 3 free cells gets 1 - 3 = -2 and so comes before one with 0.
        // Stones that aren't motion stones get 1, too.
        stone->antiPriority = isStuck ? 1 : stone->usedKeys - getForwardCount(stone);
    }
}

Area MotionController::createArea(int posX, int posY, const Direction* direction) {
    const Position other = direction ? Position{posX + direction->x, posY + direction->y} : Position{posX, posY};
    // The upper bounds lie one past the last cell. Cell (3, 4) with direction (-1, 0) gives 2, 4,
    // 4, 5, which covers columns 2 and 3 of row 4.
    return {std::min(posX, other.x), std::min(posY, other.y), std::max(posX, other.x) + 1, std::max(posY, other.y) + 1};
}

bool MotionController::isCovered(const FieldTable& table, const GameCell* cell) {
    return std::ranges::any_of(table.selectCells(selectors::MOTION_CELLS), [&](const GameCell* owner) {
        // This repeats the rule by which setupSource() covers cells; change both together.
        return !isOfType(owner, MotionData::START) &&
               createArea(owner->posX(), owner->posY(), owner->motionData->portalPivot)
                   .contains(cell->posX(), cell->posY());
    });
}

const Direction* MotionController::getDirection(const GameCell* from, const GameCell* to, bool diagonalsAvailable) {
    const auto [dx, dy] = to->position() - from->position();
    const Direction* direction =
        diagonalsAvailable ? Direction::getDirectionDiagonal(dx, dy) : Direction::getDirection(dx, dy);
    // Without a matching direction the sign of dx decides, and dx = 0 counts as RIGHT.
    return direction ? direction : dx < 0 ? Direction::LEFT : Direction::RIGHT;
}

// Goes by where the stone really is, whereas getRoadAhead() also counts planned moves as done.
std::span<GameCell* const> MotionController::getNextCells(const GameStone* stone) {
    const MotionStoneInfo* motion = motionOf(stone);
    if (!motion) {
        return {};  // an effect has turned it into another kind of stone
    }
    const std::span<GameCell* const> road = motion->roadCells;
    if (!road.empty() && stone->getLevel() == std::ssize(road)) {
        return road;  // the stone hasn't started yet
    }
    // On the third of five road cells, the last two are returned. If a road visits a cell twice,
    // the first visit is taken.
    const auto here = std::ranges::find(road, Position{stone->posX(), stone->posY()}, &GameCell::position);
    return here != road.end() ? road.subspan(static_cast<size_t>(here - road.begin()) + 1)
                              : std::span<GameCell* const>();
}

GameCell* MotionController::getNextCell(const GameStone* stone) {
    const auto cells = getNextCells(stone);
    return !cells.empty() ? cells.front() : nullptr;
}

}  // namespace game::match3
