/*
 * Builds a Swapblock for each swap block found on the field and moves those that are due at the
 * end of a cycle. The cycle's start asks the same question, availableMove(), to lock the field
 * ahead of time. After a move, the lock is lifted once the longest slide is over. The blocks'
 * checkers and step counts carry over from cycle to cycle.
 */
#include "match3/mechanics/swapblocks/SwapblockController.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/generation/cellSelectors.h"
#include "match3/mechanics/activation/paths.h"
#include "match3/mechanics/swapblocks/SwapblockViewActions.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

namespace {

constexpr const char* LOCK_FLAG = "SWAPLOCK";

// An empty result means that the settings are fine. Only periodical activation is accepted; its
// path is then checked together with the type of move, the distance and the speed.
std::string_view faultOf(const SwapblockData& data, std::span<GameCell* const> path) {
    return data.typeActivation == static_cast<int>(TypeActivation::PERIODICAL)
               ? faultOfPath(path, data.typeMove, data.distance, data.speedTime)
               : "its type of activation is unknown";
}

bool availableMove(Swapblock& block) {
    return block.data->movable &&
           block.checker.check(isReturning(block.movedCount, block.pathCells.size(), block.data->typeMove));
}

}  // namespace

const ClassInfo& SwapblockController::info() {
    static const ClassInfo info = ClassInfo::of<SwapblockController, Object>("match3.mechanics.SwapblockController")
                                      .inject(&SwapblockController::_field)
                                      .inject(&SwapblockController::_gameTimeline)
                                      .inject(&SwapblockController::_counter);
    return info;
}

void SwapblockController::setupSource() {
    for (GameCell* cell : _field->fieldTable()->selectCells(selectors::SWAPBLOCK_CELLS)) {
        for (SwapblockData* data : cell->swapblocks->swapblocks) {
            build(cell, data);
        }
    }
    // This has to follow build(), which may switch `movable` off. The partition returns the range
    // of the movable blocks, so the mechanic can execute if at least one is left.
    const auto movable =
        std::ranges::stable_partition(_swapblocks, [](const Swapblock* block) { return !block->data->movable; });
    _canExecute = !movable.empty();
}

void SwapblockController::build(GameCell* cell, SwapblockData* data) {
    const std::vector<GameCell*> path = cellsOnPath(*_field, cell, data->path);
    if (const std::string_view fault = faultOf(*data, path); data->movable && !fault.empty()) {
        reportLeftOut("move of the swap block", *cell, fault);
        data->movable = false;
    }
    const ActivationChecker checker(data->typeActivation, *_counter, data->period, data->backwardPeriod);
    _swapblocks.push_back(_field->arena().create<Swapblock>(Swapblock{data, checker, path, cell}));
}

bool SwapblockController::outActiveArea(const Swapblock& block) const {
    return !_field->activeArea().contains(block.currentCell->posX(), block.currentCell->posY());
}

void SwapblockController::executeCycleStartMechanic() {
    _executeCycleEnd = std::ranges::any_of(
        _swapblocks, [this](Swapblock* block) { return !outActiveArea(*block) && availableMove(*block); });
    if (_executeCycleEnd) {
        _gameTimeline->addAction(make<DeactivateFieldAction>(LOCK_FLAG), 0);
    }
}

void SwapblockController::cameraWasChanged() {
    for (Swapblock* block : _swapblocks) {
        block->checker.moved();
    }
}

CycleEndMechanicResult SwapblockController::internalExecuteCycleEndMechanic() {
    SwapblockMoveViewAction view;
    for (Swapblock* block : _swapblocks) {
        if (outActiveArea(*block)) {
            // A block outside the active area has its period restarted at each of these calls, so
            // it doesn't become due while it is out of sight.
            block->checker.moved();
        } else if (availableMove(*block) && move(*block)) {
            // Reached only after a real step: a block that had nowhere to go doesn't restart its
            // period.
            block->checker.moved();
            view.swapblocks.push_back(block);
        }
    }
    if (view.swapblocks.empty()) {
        return CycleEndMechanicResult::NONE;
    }
    _gameTimeline->show(view);
    // The blocks slide at the same time, so the lock waits for the longest slide, not for the sum.
    _gameTimeline->addAction(make<ActivateFieldAction>(LOCK_FLAG), view.getDuration());
    return CycleEndMechanicResult::BREAK;
}

bool SwapblockController::move(Swapblock& block) {
    GameCell* const start = block.currentCell;
    // The start counts as the first position. A path of one position therefore means that no step
    // was made, and two steps give three positions.
    block.path = {start->position()};
    for (int step = 0; step < block.data->distance; ++step) {
        // movedCount isn't reset between moves, so the next step goes on from where the last move
        // ended. Without a next index the block stops short, and the steps already made still
        // count.
        const std::optional<size_t> index =
            getPathIndex(block.movedCount + 1, block.pathCells.size(), block.data->typeMove);
        if (!index) {
            break;
        }
        ++block.movedCount;
        block.currentCell = block.pathCells[*index];
        block.path.push_back(block.currentCell->position());
    }
    if (block.path.size() < 2) {
        return false;
    }
    // A reference to the cell's own pointer, so that a container created here stays with the cell.
    SwapblockDataContainer*& target = block.currentCell->swapblocks;
    if (!target) {
        target = _field->arena().create<SwapblockDataContainer>();
    }
    // Removing comes before adding, so that a block whose steps lead back to its first cell is
    // still held by it.
    start->swapblocks->remove(block.data);
    target->add(block.data);
    return true;
}

}  // namespace game::match3
