/*
 * Walks one motion stone through its queue of planned swaps on the timeline. nextMove() releases
 * what the last step locked and waits for the next step's delay; startMove() then checks the cell,
 * advances swapIndex, exchanges the stones on the board, shows the step and queues nextMove()
 * again. The walk ends in complete() or giveUp(), which hand the stone back to the
 * MotionController. The queue and its index are shared with that controller, which may append
 * entries until isMoving is set.
 */
#include "match3/mechanics/motion/MotionMove.h"

#include "match3/board/GameField.h"
#include "match3/board/MotionData.h"
#include "match3/board/MotionSwap.h"
#include "match3/board/StoneCounter.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/motion/MotionViewActions.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

// Seconds.
constexpr float START_DELAY = 0.2f;
constexpr float EAT_DURATION = 1.5f;
// With the limit in stopWait(), a stone waits at least 29 of these seconds before it gives up on a
// lock that doesn't clear.
constexpr float RETRY_DELAY = 1;
constexpr float PORTAL_EFFECT_DURATION = 1.75f;

// Reads both cells, so it must not be called for an EAT entry, whose next cell is null.
const Direction* directionOf(const MotionSwap& swap, bool diagonals = false) {
    return MotionController::getDirection(swap.currentCell, swap.nextCell, diagonals);
}

}  // namespace

// Runs one member function of the walk. Its Ref keeps the MotionMove alive while an action is
// pending, as the controller doesn't store the object.
class MotionMove::Action : public BaseAction {
public:
    Action(Ref<MotionMove> motionMove, Step step) : _motionMove(std::move(motionMove)), _step(step) {}

    void execute() override { (*_motionMove.*_step)(); }
    bool lockCycle() const override { return !factory->fieldBuilderDO->oldMode(); }

private:
    Ref<MotionMove> _motionMove;
    Step _step;
};

// The stone must already be a motion stone, because its motion info is dereferenced without a
// check.
MotionMove::MotionMove(GameStone& motionStone, const MotionMoveStyle& style, MotionController& controller,
                       ActionsFactory& level)
    : _motionStone(motionStone),
      _info(*motionStone.getInfo().motion()),
      _style(style),
      _controller(controller),
      _field(*level.field),
      _timeline(*level.timeline),
      _fallController(*level.fallController),
      _stoneCounter(*level.stoneCounter) {}

void MotionMove::start() {
    queue(&MotionMove::nextMove, START_DELAY);
}

void MotionMove::queue(Step step, float offset) {
    _timeline.addAction(make<Action>(refTo(this), step), offset);
}

// From step to step.

void MotionMove::nextMove() {
    unlockFall();
    hideStoneUnderPortal();
    // The exchange stands first so that the count is updated for every style; lines are marked
    // again only when the queue's length has changed.
    if (std::exchange(_lastSwapsCount, _info.swaps.size()) != _info.swaps.size() && _style.marksLines) {
        updateLine();
    }
    if (_info.swapIndex < std::ssize(_info.swaps)) {
        queue(&MotionMove::startMove, getDelay(*_info.swaps[static_cast<size_t>(_info.swapIndex)]));
    } else {
        queue(&MotionMove::complete, 0);
    }
}

float MotionMove::getDelay(const MotionSwap& swap) const {
    const std::string& type = swap.motionType;
    const MotionMoveStyle::Delays& delays = _style.delays;
    // After a hit the queue is EAT, MOVED, so the move has index 1 and uses movedFast. A queue
    // that begins with a move uses moved for it. EAT and SWAP have no delay.
    return type == MotionSwap::MOVED     ? (_info.swapIndex > 0 ? delays.movedFast : delays.moved)
           : type == MotionSwap::FINISH  ? delays.finish
           : type == MotionSwap::BLOCKED ? delays.blocked
           : type == MotionSwap::PORTAL_IN || type == MotionSwap::PORTAL_OUT ? delays.portal
                                                                             : 0;
}

/// Marks steps that follow each other in the same direction, which are shown as one movement.
void MotionMove::updateLine() {
    const std::vector<MotionSwap*>& swaps = _info.swaps;
    // For EAT, right, right, down, the pair at 1 and 2 becomes "_start" and "_end", and the single
    // steps keep their mark. When the queue grows by another step to the right directly after such
    // a pair, the former "_end" turns into "_line".
    for (size_t first = 0, last = 0; first < swaps.size(); first = ++last) {
        const auto goesOn = [&](const MotionSwap& swap) {
            return (swap.motionType == MotionSwap::MOVED || swap.motionType == MotionSwap::FINISH) &&
                   directionOf(swap) == directionOf(*swaps[first]);
        };
        // The type is checked before goesOn() asks for a direction, which an EAT entry doesn't
        // have.
        while (swaps[first]->motionType == MotionSwap::MOVED && last + 1 < swaps.size() && goesOn(*swaps[last + 1])) {
            ++last;
        }
        for (size_t index = first; last > first && index <= last; ++index) {
            swaps[index]->typeLine = index == first ? "_start" : index == last ? "_end" : "_line";
        }
    }
}

void MotionMove::startMove() {
    if (_info.swapIndex >= std::ssize(_info.swaps)) {
        return;  // the stone has started anew in the meantime
    }
    const MotionSwap& swap = *_info.swaps[static_cast<size_t>(_info.swapIndex)];
    const std::string& type = swap.motionType;
    // EAT and BLOCKED don't enter a cell. For the others, mayEnter() has queued what follows if it
    // says no.
    if (type != MotionSwap::EAT && type != MotionSwap::BLOCKED && !mayEnter(swap)) {
        return;
    }
    // From here on bookSteps() treats the step as taken. A refused step returns before this, so a
    // retry meets the same entry and giving up doesn't book it.
    ++_info.swapIndex;
    if (type == MotionSwap::EAT) {
        _timeline.show(PlayAnimationAction{&_motionStone, MOTION_STONE_COLLECT});
        queue(&MotionMove::nextMove, EAT_DURATION);
        return;
    }
    if (type == MotionSwap::BLOCKED) {
        bump(swap);
        queue(&MotionMove::nextMove, 0);
        return;
    }
    // The board changes before anything is shown, and the views below use the _nextStone that this
    // sets.
    changePlaces(swap);
    if (type == MotionSwap::PORTAL_IN) {
        portalIn(swap);
    } else if (type == MotionSwap::PORTAL_OUT) {
        portalOut(swap);
    } else if (type == MotionSwap::FINISH) {
        inFinish();
    } else if (type == MotionSwap::SWAP) {
        queue(&MotionMove::nextMove, 0);
    } else {
        queue(&MotionMove::nextMove, moveStones(swap));
    }
}

/// Whether the stone can enter the next cell now. If not, this queues another attempt, or ends the walk.
bool MotionMove::mayEnter(const MotionSwap& swap) {
    GameCell* cell = swap.nextCell;
    if (const GameStone* lock = _controller.lockMotionCell(cell, &_motionStone)) {
        ++_info.lockCount;
        if (MotionController::stopWait(_info, lock)) {
            queue(&MotionMove::giveUp, 0);
        } else {
            // Goes through nextMove(), so the step's own delay is added to each retry.
            queue(&MotionMove::nextMove, RETRY_DELAY);
        }
        return false;
    }
    // The cell was free when the step was planned, but that may have changed since. The stone then
    // bumps and loses its remaining granted steps.
    if (!_field.getStone(cell->posX(), cell->posY()) || selectors::MOTION_BLOCKERS_CELLS(cell, cell->getStone())) {
        bump(swap);
        queue(&MotionMove::giveUp, 0);
        return false;
    }
    return true;
}

void MotionMove::complete() {
    _controller.completeMotion(&_motionStone, false);
}

void MotionMove::giveUp() {
    _controller.completeMotion(&_motionStone, true);
}

// The kinds of steps.

void MotionMove::bump(const MotionSwap& swap) {
    _timeline.show(PlayAnimationAction{&_motionStone, std::string(directionOf(swap)->name) + "_blocker"});
}

void MotionMove::changePlaces(const MotionSwap& swap) {
    _leftCell = _field.getCell(_motionStone.posX(), _motionStone.posY());
    _enteredCell = _field.getCell(swap.nextCell->posX(), swap.nextCell->posY());
    // Both cells are locked before the swap, so the two stones carry the lock to their new places.
    // unlockFall() releases them through the remembered cells.
    setLock(_leftCell, true);
    setLock(_enteredCell, true);
    _nextStone = _enteredCell->getStone();
    _field.swap(&_motionStone, _nextStone);
}

/// Returns the seconds that the step takes.
float MotionMove::moveStones(const MotionSwap& swap) {
    // Stops the controller from planning more for this stone until completeMotion() clears the
    // flag.
    _info.isMoving = true;
    const MotionMoveActionView view{&_motionStone, _nextStone, directionOf(swap), swap.typeLine};
    _timeline.show(view);
    return view.getDuration();
}

void MotionMove::portalIn(const MotionSwap& swap) {
    _info.inPortal = true;
    // A stone that is already in the entry cell was swapped with itself and needs no movement.
    const float arrival = _nextStone == &_motionStone ? 0 : moveStones(swap);

    // The time for the way from the cell before the portal to the portal's entry point.
    const Position step = swap.nextCell->position() - swap.currentCell->position();
    const Direction* pivot = swap.nextCell->motionData->portalPivot;
    const Point way = Point{static_cast<float>(step.x), static_cast<float>(step.y)} * CELL + _style.portalInViewMargin +
                      Direction::approximatePoint({CELL / 2, CELL / 2}, pivot ? pivot : Direction::EMPTY);
    // The usual time for one cell, scaled to the way: 1.5 cells take 1.5 times
    // DURATION_STONE_MOVE.
    const float duration = M3GameConstants::DURATION_STONE_MOVE / CELL * way.length();
    _timeline.show(MotionPortalInAction{&_motionStone, swap.nextCell, duration}, arrival);
    queue(&MotionMove::vanishInPortal, arrival + duration + 0.05f);
}

void MotionMove::vanishInPortal() {
    // The cells are released now instead of 1.75 seconds later in nextMove(), whose own call then
    // finds nothing left to unlock.
    unlockFall();
    _timeline.show(SetVisibleStoneAction{&_motionStone, false});
    queue(&MotionMove::nextMove, PORTAL_EFFECT_DURATION);
}

void MotionMove::portalOut(const MotionSwap& swap) {
    _controller.unlockPortalIn(swap.nextCell);
    _timeline.show(MotionPortalOutAction{&_motionStone, swap.nextCell, _style.portalOutDuration});
    // The stone reappears shortly before the exit effect ends, so that there is no gap between
    // them.
    _timeline.show(SetVisibleStoneAction{&_motionStone, true}, _style.portalOutDuration - 0.1f);
    queue(&MotionMove::nextMove, _style.portalOutDuration);
}

const MotionSwap& MotionMove::swapInProgress() const {
    // startMove() has already advanced swapIndex, so the current entry lies one before it. With an
    // index of 0, at() would throw.
    return *_info.swaps.at(static_cast<size_t>(_info.swapIndex - 1));
}

// Only shows the end. The explosion that removes the stone as a goal is queued by bookSteps(),
// once nextMove() has found the queue finished.
void MotionMove::inFinish() {
    const MotionSwap& swap = swapInProgress();
    _timeline.show(PlaySoundViewAction{"motion_destroy"});
    _timeline.show(SetVisibleStoneAction{&_motionStone, false});
    _timeline.show(MotionFinishViewAction{&_motionStone, swap.nextCell, directionOf(swap, _style.finishDiagonals)});
    queue(&MotionMove::nextMove, _style.finishDuration);
}

// Locks.

void MotionMove::unlockFall() {
    if (_leftCell) {
        // Clearing the pointers lets this be called repeatedly; only the first call after a step
        // has an effect.
        setLock(std::exchange(_leftCell, nullptr), false);
        setLock(std::exchange(_enteredCell, nullptr), false);
        _fallController.resetPrimaryDirectionsCache();
    }
}

/// Locks a cell and its stone, or unlocks them. Portals, finish cells and motion stones always stay locked.
void MotionMove::setLock(GameCell* cell, bool value) const {
    const bool lock = value || _controller.cellParent(cell);
    cell->lockFall = lock;
    if (GameStone* stone = cell->getStone()) {
        // The motion stone stays locked even in a released cell, so it can't fall or be combined
        // off its road.
        stone->lockFall = stone->lockCombination = lock || stone->ownKind() == StoneType::MOTION;
        stone->lastStepMove = stone->lastStepMove || !stone->isDestroyed();
        if (!lock && stone->ownKind() == StoneType::EMPTY) {
            stone->lockExplode = false;  // the empty place was left by a stone that came out of a portal
        }
    }
}

void MotionMove::hideStoneUnderPortal() {
    // This is the stone that was exchanged with the motion stone. If the motion stone came from a
    // covered cell, it now lies there and must disappear.
    GameStone* stone = std::exchange(_nextStone, nullptr);
    if (!stone || stone->countsAs() == StoneType::MOTION || stone->countsAs() == StoneType::EMPTY ||
        !_controller.cellParent(_field.getCell(stone->posX(), stone->posY()))) {
        return;
    }
    // Must come before the type changes, since afterwards the stone counts as EMPTY and its former
    // kind would be lost.
    _stoneCounter.decreaseStoneCounter(stone);
    stone->setStoneType(StoneType::EMPTY);
    stone->setEffect(StoneEffect::NONE);
    _timeline.show(MotionSwallowViewAction{stone});
}

}  // namespace game::match3
