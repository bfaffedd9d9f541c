/*
 * Sorts the touches of the stage by phase and turns them into selections, drags, swipe paths and
 * booster clicks. onStageTouch is the entry: it first turns away touches during a dialog or a lock
 * and repeated ones, then finds the cell and calls the handler of the phase. A press stores the
 * cell in `_selected` and the point in `_dragStart`. A later movement, or a press on a
 * neighbouring cell, becomes a DragEvent through dispatchMoveEvent, which needs `_selected`. The
 * release ends the swipe and gives the UI its clicks back.
 */
#include "board_view/input/InteractiveStoneLayer.h"

#include <algorithm>
#include <cmath>

#include "board_view/cells/CellsLayer.h"
#include "board_view/input/SelectedLayer.h"
#include "board_view/panels/IGameFieldUI.h"
#include "display/tree/Stage.h"
#include "match3/board/GameField.h"
#include "match3/board/InputEvents.h"
#include "match3/board/InteractionController.h"
#include "match3/board/M3GameEvent.h"
#include "match3/boosters/BoosterController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/swipe/SwipeController.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/base/Numbers.h"
#include "platform/geom/pointsOnWay.h"
#include "services/sound/SoundManager.h"
#include "shell/ITutorialGate.h"
#include "shell/Repository.h"

namespace game::board_view {

using display::TouchEvent;
using display::TouchPhase;
using match3::Direction;
using match3::GameCell;
using match3::GameStone;
using match3::InteractiveStoneMouseEvent;
using match3::StoneEffect;
using match3::StoneType;

namespace {

// Accepts null, for a cell without a stone. Stones with the SWIPE effect are left out because a
// press on them starts a path in onMouseStart, not a drag.
bool availableStone(const GameStone* stone) {
    return stone && !stone->lockCombination && stone->allowedSwap && stone->isMovable() &&
           !stone->isDelayedExplosion() && stone->effect() != StoneEffect::SWIPE;
}

/// The direction of a drag; null if it is too short. One that is as wide as high counts as horizontal.
const Direction* getDirection(Point way) {
    // The longer side decides. A way of (15, -30) gives TOP, (25, 25) gives RIGHT, and (20, 0)
    // gives null, because 20 isn't longer than SHORTEST_DRAG.
    const float width = std::abs(way.x);
    const float height = std::abs(way.y);
    if (std::max(width, height) <= InteractiveStoneLayer::SHORTEST_DRAG) {
        return nullptr;
    }
    if (height > width) {
        return way.y < 0 ? Direction::TOP : Direction::BOTTOM;
    }
    return way.x < 0 ? Direction::LEFT : Direction::RIGHT;
}

// A missing repository or dialog manager counts as no dialog.
bool isDialogOverBoard() {
    const shell::Repository* const repository = shell::Repository::getInstance();
    return repository && repository->dialogManager && repository->dialogManager->currentAnalyticsKey().has_value();
}

// The point of the event is the cell's column and row, not a place in pixels.
InteractiveStoneMouseEvent eventAt(events::EventOf<InteractiveStoneMouseEvent> type, GameCell& cell) {
    return {type, {static_cast<float>(cell.posX()), static_cast<float>(cell.posY())}, &cell};
}

}  // namespace

const ClassInfo& InteractiveStoneLayer::info() {
    static const ClassInfo info =
        ClassInfo::of<InteractiveStoneLayer, EventDispatcher>("board_view.input.InteractiveStoneLayer")
            .inject(&InteractiveStoneLayer::_ed)
            .inject(&InteractiveStoneLayer::_field)
            .inject(&InteractiveStoneLayer::_timeline)
            .inject(&InteractiveStoneLayer::_interactionController)
            .inject(&InteractiveStoneLayer::_motionController)
            .inject(&InteractiveStoneLayer::_boosterController)
            .inject(&InteractiveStoneLayer::_swipeController)
            .inject(&InteractiveStoneLayer::_soundManager)
            .inject(&InteractiveStoneLayer::_gameFieldUI)
            .inject(&InteractiveStoneLayer::_selectedLayer)
            .postConstruct(&InteractiveStoneLayer::initialise)
            .preDestroy(&InteractiveStoneLayer::preDestroy);
    return info;
}

void InteractiveStoneLayer::initialise() {
    _ed->addEventListener(match3::M3GameEvent::DEACTIVATE_INTERACTION, {this, &InteractiveStoneLayer::onLock});
    display::Stage::globalStage->addEventListener(TouchEvent::TOUCH, {this, &InteractiveStoneLayer::onStageTouch});
}

void InteractiveStoneLayer::preDestroy() {
    _ed->removeEventListener(match3::M3GameEvent::DEACTIVATE_INTERACTION, {this, &InteractiveStoneLayer::onLock});
    // The stage can be gone before this layer, and then there is no listener to remove.
    if (display::Stage* const stage = display::Stage::globalStage) {
        stage->removeEventListener(TouchEvent::TOUCH, {this, &InteractiveStoneLayer::onStageTouch});
    }
}

// The lock may come between a press and its release. onStageTouch then returns before
// onMouseEnded, so the clicks that onMouseDown disabled would stay disabled without this.
void InteractiveStoneLayer::onLock(events::Event& /*event*/) {
    _gameFieldUI->enableClicks();
}

void InteractiveStoneLayer::onStageTouch(TouchEvent& event) {
    const auto& touches = event.touches();
    if (touches.empty()) {
        return;
    }
    // Only the first touch of the event is followed; further fingers have no effect.
    const display::Touch& touch = *touches.front();
    const std::string_view phase = touch.phase();
    if (phase == TouchPhase::ENDED) {
        // Also while the board is locked: otherwise the next touch, or a mouse that only moves, would continue this
        // drag.
        _dragStart.reset();
    }
    // A waiting booster lifts only the lock. An open dialog stops its touches, too.
    if (isDialogOverBoard() || (_interactionController->isLocked() && !_boosterController->isHandler())) {
        _swipeController->cancelSwipe();  // otherwise its path would explode at the end of the next touch
        return;
    }
    if (isRepeated(touch)) {
        return;
    }

    // findTarget reads `_localPoint`, so it is updated first. The previous point is kept as the
    // start of the way for continueSwipe.
    const Point lastPoint = std::exchange(_localPoint, touch.getLocation(_selectedLayer));
    GameCell* target = nullptr;
    // Left of the board or above it there is no cell: the target stays null and a started swipe
    // gets no points.
    if (_localPoint.x >= 0 && _localPoint.y >= 0) {
        target = findTarget();
        if (_swipeController->swipeStarted()) {
            continueSwipe(lastPoint);
        }
    }

    const Point point{touch.globalX(), touch.globalY()};
    if (!target || !availableTouch(*target) || shell::ITutorialGate::isBlocked(point)) {
        if (phase == TouchPhase::ENDED) {
            // Null differs from any selected cell, so a release outside the usable cells drops the
            // selection and still ends the swipe.
            onMouseEnded(nullptr);
        } else if (phase == TouchPhase::MOVED) {
            onMouseMoved(point);  // a quick drag can leave the board before its first movement is seen
        }
        // This comes after onMouseMoved, which needs the start point. A finger that returns to the
        // board doesn't continue the old drag.
        _dragStart.reset();
        processOverOutEvents(nullptr);
    } else if (touch.cancelled() && phase == TouchPhase::ENDED) {
        // A cancelled release drops the selection even over the selected cell, so it can't serve
        // as the first of two taps.
        onMouseEnded(nullptr);
    } else if (touch.cancelled() && phase == TouchPhase::BEGAN) {
        onStrayPress(*target, point);
    } else if (phase == TouchPhase::ENDED) {
        pickSecondStone(*target, point);
        onMouseEnded(target);
    } else if (phase == TouchPhase::BEGAN) {
        onMouseDown(*target, point);
    } else if (phase == TouchPhase::HOVER || phase == TouchPhase::MOVED) {
        // A mouse that hovers after a release has no `_dragStart`, so this call does nothing and
        // only the over and out events follow.
        onMouseMoved(point);
        processOverOutEvents(target);
    }
}

/// Leads the path along the finger's way, because a quick finger passes several stones between two frames.
void InteractiveStoneLayer::continueSwipe(Point lastPoint) {
    // Points half a cell apart are closer together than neighbouring stones, so a straight way
    // doesn't skip one. They are in pixels of the board, like `_localPoint`.
    for (const Point point : pointsOnWay(lastPoint, _localPoint, CellsLayer::CELL / 2)) {
        _ed->dispatchEvent(match3::SwipeEvent(match3::SwipeEvent::SWIPE_NEXT, nullptr, point));
    }
}

bool InteractiveStoneLayer::isRepeated(const display::Touch& touch) {
    // Each phase has its own entry. BEGAN at 5.0 is new, a second BEGAN at 5.0 is a repetition,
    // and MOVED at 5.0 is new again. The exchange stores the latest time in either case. The keys
    // are views, so the phase names must outlive the map.
    const auto [last, isFirst] = _timestamp.try_emplace(touch.phase(), touch.timestamp());
    return !isFirst && std::exchange(last->second, touch.timestamp()) == touch.timestamp();
}

/// The touched cell. For a stone that covers several cells, that is its main cell.
GameCell* InteractiveStoneLayer::findTarget() const {
    GameCell* const cell =
        _field->getCell(toInt(_localPoint.x / CellsLayer::CELL), toInt(_localPoint.y / CellsLayer::CELL));
    GameCell* const parent = _motionController->cellParent(cell);
    return parent ? parent : cell;
}

bool InteractiveStoneLayer::availableTouch(const GameCell& target) const {
    return _field->activeArea().contains(target.posX(), target.posY()) && !target.isLockMotion();
}

void InteractiveStoneLayer::processOverOutEvents(GameCell* target) {
    // Movement within one cell ends here, so events are sent only when the cell changes.
    if (target == _lastTarget) {
        return;
    }
    // OUT must come before OVER: SelectedLayer hides its marker on the first and shows it on the
    // second, so the reverse order would leave it hidden.
    if (_lastTarget) {
        dispatchEvent(eventAt(InteractiveStoneMouseEvent::OUT, *_lastTarget));
    }
    _lastTarget = target;
    if (target) {
        dispatchEvent(eventAt(InteractiveStoneMouseEvent::OVER, *target));
    }
}

void InteractiveStoneLayer::onMouseDown(GameCell& target, Point point) {
    // pickSecondStone doesn't clear this, so a start left by an earlier touch has to go before the
    // new one is judged.
    _pickStart.reset();
    const bool picksTarget = isBoosterMode || isConsoleMode;
    if (!picksTarget) {
        onMouseStart(target);
    } else if (!target.isNull) {
        // This happens before the test of availableStone, because a booster may also be aimed at
        // stones that can't be dragged.
        dispatchBoosterEvent(target);
    }
    if (!availableStone(target.getStone())) {
        return;
    }
    // A press on a direct neighbour completes the swap and ends here. The pressed stone isn't
    // selected and `_dragStart` stays empty, so moving the finger on doesn't swap again.
    if (_selected && availableStone(_selected->getStone())) {
        if (const Direction* const direction = getClickDirection(target)) {
            dispatchMoveEvent(direction);
            return;
        }
    }
    removeSelection();
    // Read after dispatchBoosterEvent, whose click may just have made this stone the first of the
    // two. The stone isn't null at this point, so an unset first stone doesn't match.
    if (picksTarget && target.getStone() == _boosterController->firstOfTwo()) {
        _pickStart = point;
    }
    if (!picksTarget) {
        _dragStart = point;
        select(target);
        // The clicks stay off until onMouseEnded or onLock turns them on.
        _gameFieldUI->disableClicks();
        _soundManager->playSound("element_tap");
    }
}

/// It may begin a drag, but neither selects a stone nor picks a target.
void InteractiveStoneLayer::onStrayPress(GameCell& target, Point point) {
    removeSelection();
    if (!isBoosterMode && !isConsoleMode && availableStone(target.getStone())) {
        _dragStart = point;
        // Set directly instead of through select(), which would show the marker.
        _selected = &target;
    }
}

void InteractiveStoneLayer::onMouseStart(GameCell& target) {
    GameStone* const stone = target.getStone();
    // A path doesn't start while a cycle of the timeline runs. onMouseDown returns right after
    // this for such a stone, so `_dragStart` isn't set and the finger leads a path instead of
    // swapping.
    if (stone && stone->effect() == StoneEffect::SWIPE && !_timeline->cycleStarted()) {
        select(target);
        _interactionController->dispatchSwipeEvent(match3::SwipeEvent::SWIPE_START, stone);
    }
}

/// A touch gives one drag event at most.
void InteractiveStoneLayer::onMouseMoved(Point point) {
    // The way is measured from the press, so short steps add up: at 8 and 16 pixels to the right
    // nothing happens, at 24 RIGHT is sent. Until then the start point is kept.
    if (const Direction* const direction = _dragStart ? getDirection(point - *_dragStart) : nullptr) {
        dispatchMoveEvent(direction);
        _dragStart.reset();
    }
}

/// A booster for two stones takes the second one where a drag from the first is let go. A tap that slips is no drag.
void InteractiveStoneLayer::pickSecondStone(GameCell& target, Point point) {
    // Asked again at the release, because the booster may have given up its first stone since the
    // press.
    const GameStone* const first = _boosterController->firstOfTwo();
    if (_pickStart && first && target.getStone() != first && !target.isNull && getDirection(point - *_pickStart)) {
        dispatchBoosterEvent(target);
    }
}

/// A stone stays selected if the finger was lifted on it.
void InteractiveStoneLayer::onMouseEnded(const GameCell* target) {
    if (target != _selected) {
        removeSelection();
    }
    _gameFieldUI->enableClicks();
    // Sent at each release that gets here, whether or not a swipe had started.
    _interactionController->dispatchSwipeEvent(match3::SwipeEvent::SWIPE_END, nullptr);
}

void InteractiveStoneLayer::select(GameCell& target) {
    _selected = &target;
    _selectedLayer->updatePosition(target);
}

void InteractiveStoneLayer::removeSelection() {
    // The marker is hidden only if a cell was selected. SelectedLayer uses the same marker to
    // follow the finger, and it would vanish there otherwise.
    if (std::exchange(_selected, nullptr)) {
        _selectedLayer->hideSelection();
    }
}

const Direction* InteractiveStoneLayer::getClickDirection(const GameCell& target) const {
    // Needs a selected cell. The distances must add up to 1: (0, -1) gives a direction, while the
    // same cell with 0 and a diagonal one with 2 give null.
    const int dx = target.posX() - _selected->posX();
    const int dy = target.posY() - _selected->posY();
    return std::abs(dx) + std::abs(dy) == 1 ? Direction::getByCoords(dx, dy) : nullptr;
}

void InteractiveStoneLayer::dispatchBoosterEvent(GameCell& target) {
    const GameStone* const stone = target.getStone();
    if (!stone || !stone->allowedSwap) {
        return;
    }
    const StoneType* const type = stone->countsAs();
    // These types, and stones that cover several cells, are accepted even if they are locked
    // against explosions or indestructible. Other stones must be neither. `allowedSwap` is
    // required of all of them.
    const bool isAlwaysTarget = type == StoneType::SWIPE || type == StoneType::LOCK || type == StoneType::GHOST ||
                                _motionController->cellParent(&target);
    if (isAlwaysTarget || !(stone->lockExplode || stone->isIndestructible())) {
        _ed->dispatchEvent(eventAt(InteractiveStoneMouseEvent::RAW_CLICK, target));
        removeSelection();
    }
}

void InteractiveStoneLayer::dispatchMoveEvent(const Direction* direction) {
    // The lock is tested again here because onStageTouch lets touches through during a lock when a
    // booster waits.
    if (!_selected || _interactionController->isLocked()) {
        return;
    }
    GameStone* const stone = _selected->getStone();
    GameStone* const neighbour =
        _field->getStoneNear(_selected->posX(), _selected->posY(), direction, match3::SelectType::ACTIVE_FIELD);
    // Without a neighbour the event is sent all the same, so its listeners must expect null. A
    // neighbour that may not be swapped stops it.
    if (stone && (!neighbour || neighbour->allowedSwap)) {
        _ed->dispatchEvent(match3::DragEvent(stone, neighbour, direction));
    }
    // The selection also goes when the move was refused, so the next tap starts afresh.
    removeSelection();
}

}  // namespace game::board_view
