/*
 * Runs the climbers' turn at the end of a cycle: those on an active exit leave, the rest step
 * against gravity, and then new ones are made. One list of climbers passes through the first two
 * steps, and the first removes from it what the second must not move. The board itself is changed
 * at once, while explosions and movement are queued on the timeline. The map of climb cells links
 * areas to their owners, so setupSource() has to run before an exit can find the spawn cells below
 * it.
 */
#include "match3/mechanics/climb/ClimbController.h"

#include <fmt/format.h>

#include <algorithm>
#include <deque>

#include "match3/board/ClimbData.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StoneCounter.h"
#include "match3/board/gameStoneSorters.h"
#include "match3/explosions/Explosion.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/climb/ClimbMoveAction.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/timeline/ExplodeAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/quickSort.h"
#include "platform/util/ArrayUtils.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

bool canBecomeClimber(const GameStone* stone) {
    // The stone's effect is left to getSpawnCells(), which needs it to tell plain stones from
    // bonus ones. Null is accepted as input, since an area may include places without a stone.
    return stone && !stone->lockCombination && stone->isMovable() && !stone->mark && stone->ownKind()->regular;
}

}  // namespace

const ClassInfo& ClimbController::info() {
    static const ClassInfo info = ClassInfo::of<ClimbController, Object>("match3.mechanics.ClimbController")
                                      .inject(&ClimbController::_builderDO)
                                      .inject(&ClimbController::_field)
                                      .inject(&ClimbController::_gameTimeline)
                                      .inject(&ClimbController::_motionController)
                                      .inject(&ClimbController::_counter)
                                      .inject(&ClimbController::_generator)
                                      .inject(&ClimbController::_stoneCounter)
                                      .inject(&ClimbController::_random);
    return info;
}

void ClimbController::setupSource() {
    _cells.clear();
    for (const GameStone* stone : _field->fieldTable()->selectStones(selectors::CLIMB_CELLS)) {
        GameCell* cell = _field->getCell(stone->posX(), stone->posY());
        _cells.set(cell, cell);
        for (const Position place : cell->climb->area) {
            if (const GameCell* member = _field->getCell(place.x, place.y)) {
                _cells.set(member, cell);
            }
        }
    }
}

void ClimbController::activateCell(GameCell* cell) {
    cell->climb->active = true;
    // The map is rebuilt after the flag is set, because it is meant to hold active cells; this
    // also brings back entries that desproySpawns() removed.
    setupSource();
    spawnClimbers();
}

void ClimbController::update(std::span<Explosion* const> explosions) {
    _ignore.clear();
    for (const Explosion* explosion : explosions) {
        for (const Explosion* child : explosion->explosions) {
            _ignore.insert(child->spawnStone);
        }
    }
}

CycleEndMechanicResult ClimbController::internalExecuteCycleEndMechanic() {
    Stones climbers =
        _field->fieldTable()->selectStones(selectors::CLIMB_STONE_MOVABLE(_ignore), SelectType::ACTIVE_FIELD);
    // Each step is called on its own line, since joining the calls with || would skip the later
    // ones as soon as one had done something. The list was taken before spawnClimbers(), so new
    // climbers don't step in the turn that makes them.
    const bool hasFlown = flyOff(climbers);
    const bool hasClimbed = climb(climbers);
    const bool hasSpawned = spawnClimbers();
    return hasFlown || hasClimbed || hasSpawned ? CycleEndMechanicResult::CONTINUE : CycleEndMechanicResult::NONE;
}

// Leaving the board.

bool ClimbController::flyOff(Stones& climbers) {
    constexpr float FLIGHT_SECONDS = 2;
    std::vector<GameCell*> exits;
    // Goes from back to front, so that erasing a climber leaves the indices still to be visited
    // unchanged.
    for (auto index = std::ssize(climbers) - 1; index >= 0; --index) {
        GameStone* climber = climbers[static_cast<size_t>(index)];
        GameCell* cell = _field->getCell(climber->posX(), climber->posY());
        if (!cell->climb || !cell->climb->isActive(ClimbData::EXIT)) {
            continue;
        }
        climbers.erase(climbers.begin() + index);
        exits.push_back(cell);
        climber->silentExplode = true;
        // While hide stays set, a further climber at this exit neither switches off spawn cells
        // nor shows the explosion again.
        if (cell->climb->visible && !cell->climb->hide) {
            desproySpawns(cell);
            cell->climb->showExplosion = true;
            cell->climb->hide = true;
        } else {
            cell->climb->showExplosion = false;
        }
        const int movesLeft = _counter->getValue("has_moves") - _counter->getValue("move_count");
        // The penalty can't exceed the moves left or drop below 0. With has_moves 20, move_count
        // 17 and a climbPenalty of 5, the first climber costs 3; has_moves is then 17, so a second
        // one in the same turn costs 0.
        climber->penalti = std::max(std::min(movesLeft, _builderDO->climbPenalty), 0);
        _counter->decrementCounterValue("has_moves", climber->penalti);
    }
    if (exits.empty()) {
        return false;
    }
    for (const GameCell* exit : exits) {
        auto* explosion = _field->arena().create<Explosion>(exit->getStone(), ExplosionEffect::CLIMB_FLY);
        _gameTimeline->addAction(make<ExplodeAction>(explosion), 0);
        _gameTimeline->show(ClimbFlyViewAction{explosion->stone(), exit});
    }
    _gameTimeline->show(UpdateCellsAction{exits});
    // Leaves something pending on the timeline until the flight's two seconds are over.
    _gameTimeline->addAction(make<EmptyAction>(), FLIGHT_SECONDS);
    return true;
}

void ClimbController::desproySpawns(const GameCell* end) {
    const GameCell* cell = end;
    // Follows the exit's own direction all the way, so the line stays straight even where gravity
    // turns. A cell that merely belongs to a spawn's area leads through the map to its owner,
    // which is then switched off.
    while ((cell = _field->getCellNear(cell->posX(), cell->posY(), end->getDirection(), SelectType::ALL_FIELD))) {
        GameCell* const* owner = _cells.find(cell);
        if (ClimbData* data = owner ? (*owner)->climb : nullptr; data && data->isActive(ClimbData::SPAWN)) {
            data->active = false;
            _cells.remove(cell);
        }
    }
}

// Climbing.

/// Moves the climbers one step up. Those that can't move try again after the others, because the one in front may have
/// made room.
bool ClimbController::climb(const Stones& climbers) {
    constexpr int MOST_ATTEMPTS = 9;
    std::deque<std::pair<GameStone*, int>> pending;  // each climber with the number of its failed attempts
    for (GameStone* climber : climbers) {
        pending.emplace_back(climber, 0);
    }
    std::vector<ClimbStoneMoveData> moves;
    for (; !pending.empty(); pending.pop_front()) {
        const auto [climber, failed] = pending.front();
        const GameCell* road = getRoadCell(_field->getCell(climber->posX(), climber->posY()));
        if (road && !availableMove(road)) {
            // If A stands right behind climber B and is tried first, B blocks it and A goes to the
            // end with 1 failure. B steps, and on its next try A swaps with the stone that B
            // displaced. After nine failures a climber stays where it is for this turn.
            if (failed + 1 < MOST_ATTEMPTS) {
                pending.emplace_back(climber, failed + 1);
            }
        } else if (road && !road->getStone()->lockCombination) {
            // The old position is recorded before the swap changes it. Swapping at once lets the
            // climbers still waiting see the room that was made.
            moves.push_back({climber, road->getStone(), {climber->posX(), climber->posY()}});
            _field->swap(climber, road->getStone());
        }
    }
    if (moves.empty()) {
        return false;
    }
    _gameTimeline->addAction(make<ClimbMoveAction>(std::move(moves)), 0);
    return true;
}

GameCell* ClimbController::getRoadCell(const GameCell* from) const {
    constexpr int MOST_PASSED = 10;
    // Each hop uses the direction of the cell just reached, so the road bends with gravity. With a
    // hole and a chest ahead, the third cell is returned. Up to ten cells may be passed; the limit
    // also ends the walk if the directions form a ring.
    for (int passed = 0; passed <= MOST_PASSED; ++passed) {
        GameCell* next = _field->getCellNear(from->posX(), from->posY(), Direction::invert(from->getDirection()),
                                             SelectType::ACTIVE_FIELD);
        if (!next || (next->isNull && _builderDO->climbNeighbourOnly)) {
            return nullptr;
        }
        if (!next->isNull && !selectors::countingAs<StoneType::CHEST>(next, next->getStone())) {
            return next;
        }
        from = next;
    }
    Cc::error(fmt::format("Climb x={}, y={} cant move Check gravity in edior", from->posX(), from->posY()));
    return nullptr;
}

bool ClimbController::availableMove(const GameCell* cell) const {
    const GameStone* stone = cell->getStone();
    // Two climbers never trade places, which is why climb() retries. Empty stones are admitted by
    // kind, whether or not they count as movable.
    return stone && stone->effect() != StoneEffect::CLIMB && !_motionController->cellParent(cell) &&
           (stone->isMovable() || stone->ownKind() == StoneType::EMPTY);
}

// New climbers.

bool ClimbController::spawnClimbers() {
    Stones spawned;
    for (const GameCell* cell : getSpawnCells()) {
        if (!_generator->getClimb(cell->posX(), cell->posY())) {
            continue;
        }
        GameStone* stone = spawned.emplace_back(cell->getStone());
        // The effect change is enclosed by the counter updates: the stone is taken out of the
        // count with its old effect and put back with the new one. The generator's available
        // counters run the opposite way, since a stone on the board is one fewer to hand out.
        _stoneCounter->decreaseStoneCounter(stone);
        _generator->increaseAvailableCounters(stone);
        stone->updateStoneEffect(StoneEffect::CLIMB);
        _stoneCounter->increaseStoneCounter(stone);
        _generator->decreaseAvailableCounters(stone);
        _field->mirrorUpdateStone(stone, false);
    }
    if (spawned.empty()) {
        return false;
    }
    for (const GameStone* stone : spawned) {
        // Done after the loop above, so that advancing one cell's period can't influence the
        // getClimb() answers for the others in this turn.
        _generator->climbUpdatePeriodCounter(stone->posX(), stone->posY());
    }
    _gameTimeline->show(UpdateStonesAction{spawned});
    _gameTimeline->show(PlayOnceAnimationAction{spawned});
    return true;
}

std::vector<GameCell*> ClimbController::getSpawnCells() const {
    std::vector<GameCell*> result;
    for (const GameStone* onSpawn :
         _field->fieldTable()->selectStones(selectors::CLIMB_SPAWN_CELLS, SelectType::ACTIVE_FIELD)) {
        std::vector<GameCell*> plain;
        std::vector<GameCell*> bonus;
        const auto pushCell = [&](Position place) {
            const GameStone* stone = _field->getStone(place.x, place.y);
            if (canBecomeClimber(stone) && stone->effect() == StoneEffect::NONE) {
                plain.push_back(_field->getCell(place.x, place.y));
            } else if (canBecomeClimber(stone) && StoneEffect::isRegularBonus(stone->effect())) {
                bonus.push_back(_field->getCell(place.x, place.y));
            }
        };
        pushCell({onSpawn->posX(), onSpawn->posY()});
        std::ranges::for_each(_field->getCell(onSpawn->posX(), onSpawn->posY())->climb->area, pushCell);
        // Bonus stones are used only if the area has no plain one. With three plain stones and one
        // bonus, the draw is among the three.
        if (const auto& candidates = plain.empty() ? bonus : plain; !candidates.empty()) {
            result.push_back(candidates[static_cast<size_t>(_random->nextInt(static_cast<int>(candidates.size())))]);
        }
    }
    // The shuffle has to precede the sort, or it would undo the grouping. With bonus stones at the
    // end, getClimb() is asked about the plain ones first.
    ArrayUtils::randomSort(result, *_random);
    quickSort(result, BonusAtTheEndSorter);
    return result;
}

}  // namespace game::match3
