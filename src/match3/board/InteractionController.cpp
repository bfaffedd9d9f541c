/*
 * Keeps the named locks on the board's input and forwards gestures. Each change of the locks ends
 * in updateLock, which sets the field's active flag and announces a change of state. Drags become
 * swap actions on the timeline, and raw clicks are sent on as clicks with board coordinates.
 */
#include "match3/board/InteractionController.h"

#include "match3/board/GameField.h"
#include "match3/board/InputEvents.h"
#include "match3/board/M3GameConstants.h"
#include "match3/board/M3GameEvent.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/SwapAction.h"

namespace game::match3 {

const ClassInfo& InteractionController::info() {
    static const ClassInfo info = ClassInfo::of<InteractionController, Object>("match3.board.InteractionController")
                                      .inject(&InteractionController::_ed)
                                      .inject(&InteractionController::_field)
                                      .inject(&InteractionController::_timeline)
                                      .postConstruct(&InteractionController::initalize)
                                      .preDestroy(&InteractionController::preDestroy);
    return info;
}

void InteractionController::initalize() {
    _ed->addEventListener(DragEvent::DRAG, {this, &InteractionController::onStoneDrag});
    _ed->addEventListener(InteractiveStoneMouseEvent::RAW_CLICK, {this, &InteractionController::onStoneClick});
}

// Removes the same pairs of object and method that initalize registered, so that the dispatcher
// keeps no reference to this object.
void InteractionController::preDestroy() {
    _ed->removeEventListener(DragEvent::DRAG, {this, &InteractionController::onStoneDrag});
    _ed->removeEventListener(InteractiveStoneMouseEvent::RAW_CLICK, {this, &InteractionController::onStoneClick});
}

void InteractionController::lock(std::string_view flag) {
    // FORCE_ALL is stored as DEFAULT, so a plain unlock() releases it. The locks are a set:
    // locking twice under one name needs only one unlock.
    _locks.emplace(flag == FORCE_ALL ? DEFAULT : flag);
    updateLock();
}

void InteractionController::unlock(std::string_view flag) {
    if (flag == FORCE_ALL) {
        _locks.clear();
    } else if (const auto found = _locks.find(flag); found != _locks.end()) {
        _locks.erase(found);
    }
    updateLock();
}

void InteractionController::updateLock() {
    const bool isLocked = !_locks.empty();
    _field->active = !isLocked;
    // The status begins as true with no locks stored, so a first lock() sends no event and a first
    // unlock() sends the activation. It is stored before the dispatch, so a listener that locks or
    // unlocks in turn compares with the new state.
    if (isLocked != std::exchange(_lastLockedStatus, isLocked)) {
        _ed->dispatchEvent(
            events::Event(isLocked ? M3GameEvent::DEACTIVATE_INTERACTION : M3GameEvent::ACTIVATE_INTERACTION));
    }
}

void InteractionController::onStoneDrag(DragEvent& event) {
    _timeline->addAction(make<SwapAction>(event.stone, event.direction), 0);
}

void InteractionController::onStoneClick(InteractiveStoneMouseEvent& event) {
    GameCell* const cell = event.cell;
    if (!cell) {
        return;
    }
    // The cell at (2,3) has its middle at (2.5,3.5), which CELL then scales to pixels.
    const Point middle{static_cast<float>(cell->posX()) + 0.5F, static_cast<float>(cell->posY()) + 0.5F};
    _ed->dispatchEvent(InteractiveStoneMouseEvent(InteractiveStoneMouseEvent::CLICK, middle * CELL, cell));
}

void InteractionController::dispatchSwipeEvent(events::EventOf<SwipeEvent> type, GameStone* stone) {
    _ed->dispatchEvent(SwipeEvent(type, stone));
}

}  // namespace game::match3
