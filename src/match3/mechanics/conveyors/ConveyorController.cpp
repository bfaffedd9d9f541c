/*
 * Builds the belts of a level and moves them at the end of a cycle. A belt whose settings don't
 * hold is reported and left out. At the start of a cycle the controller finds out whether a
 * periodical belt is due and locks the board if so; at the end it shifts stones and cell data at
 * once, lets other mechanics read the field anew, and queues the animation. Belts that share a
 * cell don't move in the same pass.
 */
#include "match3/mechanics/conveyors/ConveyorController.h"

#include <algorithm>
#include <deque>

#include "match3/board/ClimbData.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/Poster.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/generation/cellSelectors.h"
#include "match3/mechanics/activation/CarrierMoveAction.h"
#include "match3/mechanics/activation/paths.h"
#include "match3/mechanics/climb/ClimbController.h"
#include "match3/mechanics/conveyors/ConveyorViewActions.h"
#include "match3/mechanics/mirror/MirrorController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/poster/PosterController.h"
#include "match3/timeline/AbstractStonePathfinder.h"

namespace game::match3 {

namespace {

// Returns the first fault found, or an empty text for a belt that can be built.
std::string_view faultOf(const ConveyorData& data, std::span<GameCell* const> cells, const FieldTable& table) {
    if (const std::string_view fault = faultOfPath(cells, TypeMove::LOOP, data.speed, 0); !fault.empty()) {
        return fault;
    }
    if (hasRepeats(cells)) {
        return "its path passes a cell twice";
    }
    if (std::ranges::any_of(cells, [&](const GameCell* cell) { return MotionController::isCovered(table, cell); })) {
        return "it passes under the finish or a portal of a road";
    }
    if (!ActivationChecker::isKnownType(data.typeActivation)) {
        return "its type of activation is unknown";
    }
    // The period is checked for periodical belts alone; the other types may leave it below 1.
    const bool isPeriodical = data.typeActivation == static_cast<int>(TypeActivation::PERIODICAL);
    return isPeriodical && data.period < 1 ? "its period is below 1" : "";
}

/// Whether the belt can move: a lock on any of its cells stops it.
bool freePath(const Conveyor& conveyor) {
    return std::ranges::none_of(conveyor.unionCells,
                                [](GameCell* cell) { return selectors::LOCK(cell, cell->getStone()); });
}

bool crossesAny(const Conveyor& conveyor, std::span<const Conveyor* const> others) {
    return std::ranges::any_of(others, [&](const Conveyor* other) {
        return std::ranges::find_first_of(conveyor.unionCells, other->unionCells) != conveyor.unionCells.end();
    });
}

bool isClimbSpawn(const GameCell& cell) {
    return cell.climb && cell.climb->type == 1;
}

// Serves both halves of a move, from the cell to its snapshot and from the snapshot to the target.
// What isn't copied here stays with the place and doesn't travel.
void moveCellData(const ConveyorData& data, const GameCell& from, GameCell& to) {
    to.iceLevel = from.iceLevel;
    to.cellColor = from.cellColor;
    to.mirror = from.mirror;
    to.puddleLevel = from.puddleLevel;
    to.inkLevel = from.inkLevel;
    to.inkCounter = from.inkCounter;
    to.poster = from.poster;
    if (data.moveClinch) {
        to.clinchId = from.clinchId;
    }
    if (data.moveGhostSpawn) {
        to.ghostSpawn = from.ghostSpawn;
    }
    // The target is tested too, so that a spawn cell is overwritten when an ordinary cell moves
    // onto it. Otherwise the spawn would remain in its old place as well as in the new one.
    if (data.moveClimbSpawn && (isClimbSpawn(from) || isClimbSpawn(to))) {
        to.climb = from.climb;
    }
    if (data.moveDrop) {
        to.dropData = from.dropData;
    }
}

}  // namespace

const ClassInfo& ConveyorController::info() {
    static const ClassInfo info =
        ClassInfo::of<ConveyorController, CarrierController>("match3.mechanics.ConveyorController");
    return info;
}

void ConveyorController::setupSource() {
    for (GameCell* cell : _field->fieldTable()->selectCells(selectors::CONVEYOR_CELLS)) {
        buildConveyor(cell);
    }
    // The carriers are handed over after the loop, when the list is complete.
    setCarriers(_conveyors);
}

void ConveyorController::buildConveyor(GameCell* cell) {
    const ConveyorData& data = *cell->conveyorData;
    const std::vector<GameCell*> cells = cellsOnPath(*_field, cell, data.path);
    if (const std::string_view fault = faultOf(data, cells, *_field->fieldTable()); !fault.empty()) {
        reportLeftOut("conveyor", *cell, fault);
        // Without its data the cell no longer carries a belt that was never built.
        cell->conveyorData = nullptr;
        return;
    }
    Arena& arena = _field->arena();
    const Conveyor* conveyor = _conveyors.emplace_back(arena.create<Conveyor>(data, cells, *_counter));
    for (size_t index = 0; index < cells.size(); ++index) {
        const ConveyorDirections directions = conveyor->getConveyorDirections(index);
        // A cell with no neighbour in line gets null rather than an empty pair, so readers have to
        // check the pointer.
        cells[index]->conveyorDirections =
            directions.direction1 || directions.direction2 ? arena.create<ConveyorDirections>(directions) : nullptr;
        cells[index]->isNull = false;
    }
}

bool ConveyorController::outActiveArea(const Conveyor& conveyor) const {
    // One cell outside the active area is enough to keep the whole belt from moving.
    return !std::ranges::all_of(conveyor.unionCells, [this](const GameCell* cell) { return inActiveArea(cell); });
}

void ConveyorController::executeCycleStartMechanic() {
    _executeCycleEnd = std::ranges::any_of(_conveyors, [](Conveyor* conveyor) {
        return conveyor->checker.type() == TypeActivation::PERIODICAL && conveyor->checker.check() &&
               freePath(*conveyor);
    });
    // The board is locked just when at least one belt lies wholly in the active area. The flag set
    // above doesn't depend on that.
    if (_executeCycleEnd &&
        !std::ranges::all_of(_conveyors, [this](const Conveyor* conveyor) { return outActiveArea(*conveyor); })) {
        lockBoard();
    }
}

CycleEndMechanicResult ConveyorController::internalExecuteCycleEndMechanic() {
    std::vector<const Conveyor*> moved;
    for (Conveyor* conveyor : _conveyors) {
        ActivationChecker& checker = conveyor->checker;
        if (outActiveArea(*conveyor)) {
            // A belt outside the active area is treated as moved though its stones stay, so its
            // activation doesn't pile up until the area reaches it.
            checker.moved();
        } else if (checker.check() && freePath(*conveyor)) {
            if (crossesAny(*conveyor, moved)) {
                // Skipping the rest of the loop also skips clear(), which is what keeps this belt
                // due.
                continue;  // one stone can't go two ways: this belt stays due, and moves in the next pass
            }
            // A speed of 2 with 3 steps carries the stones 6 cells. This must be set before
            // moveStones(), because getTarget() reads it.
            conveyor->steps = static_cast<size_t>(conveyor->data.speed) * static_cast<size_t>(checker.steps());
            moveStones(*conveyor);
            checker.moved();
            moved.push_back(conveyor);
        }
        // A belt that wasn't due, or that a lock holds, is cleared here without moved() being
        // called.
        checker.clear();
    }
    if (moved.empty()) {
        return CycleEndMechanicResult::NONE;
    }
    _executeCycleEnd = true;  // the cascades that follow may trigger more belts
    // The mechanics are brought up to date once, after the last belt has moved and before the
    // animation is queued.
    updateMechanics();
    _gameTimeline->addAction(make<CarrierMoveAction<ConveyorMoveViewAction>>(ConveyorMoveViewAction{moved}), 0);
    return CycleEndMechanicResult::BREAK;
}

void ConveyorController::moveStones(const Conveyor& conveyor) {
    // The whole belt is copied before anything is written. Moving cell by cell in place would
    // overwrite the next cell before it was read: with a step of 1, the first cell's content would
    // spread along the belt. A deque also doesn't relocate its elements as it grows.
    std::deque<GameCell> before;
    for (const GameCell* cell : conveyor.unionCells) {
        GameCell& snapshot = before.emplace_back(cell->posX(), cell->posY());
        moveCellData(conveyor.data, *cell, snapshot);
        snapshot.putStone(cell->getStone());
    }
    for (size_t index = 0; index < before.size(); ++index) {
        GameCell* target = conveyor.getTarget(index);
        GameStone* stone = before[index].getStone();
        moveCellData(conveyor.data, before[index], *target);
        // The poster can follow only after the cell data has been copied, since it is read from
        // the target.
        movePoster(target);
        // An empty cell travels like any other: its null is put on the target, which clears the
        // stone that lay there.
        target->putStone(stone);
        if (stone) {
            stone->lastStepMove = true;
            _field->stoneSetPosition(stone, target->posX(), target->posY());
        }
    }
}

/// A poster follows the cell that carries it, unless it would reach past the edge of the board.
void ConveyorController::movePoster(GameCell* topLeft) {
    if (Poster* poster = topLeft->poster) {
        // The poster still has its old corners here, so their difference is its size. One from (1,
        // 2) to (2, 4) whose carrier is now (3, 2) gets the corner (4, 4). If the board has no
        // cell there, the poster keeps its old position.
        const Position corner =
            topLeft->position() + poster->cellBottomRight()->position() - poster->cellTopLeft()->position();
        if (GameCell* bottomRight = _field->getCell(corner.x, corner.y)) {
            poster->setPosition(topLeft, bottomRight);
        }
    }
}

/// Tells the mechanics that remember what lies on which cell.
void ConveyorController::updateMechanics() {
    _injector->get<MotionController>()->reset();
    _injector->get<PosterController>()->setPostersToField();
    _injector->get<ClimbController>()->setupSource();
    _injector->get<MirrorController>()->setupSource();
    _fallController->findSpawnPoint();
}

}  // namespace game::match3
