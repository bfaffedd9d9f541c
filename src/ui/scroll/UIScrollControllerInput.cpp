// How a UIScrollController follows the player: drags with their springs and flings, the thumb and the wheel.
#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "display/tree/Stage.h"
#include "display/tree/WheelEvent.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "platform/util/Cc.h"
#include "shell/ITutorialGate.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/input/longestTapSlip.h"
#include "ui/scroll/UIScrollController.h"

namespace game::ui {

using display::Touch;
using display::TouchEvent;
using display::TouchPhase;

namespace {

constexpr std::string_view SCROLL_CHANNEL = "UIScrollController";
// How much further the finger of a tap may slip along an axis that doesn't scroll.
constexpr float SLIP_ACROSS = 4;

Point globalPointOf(const Touch& touch) {
    return {touch.globalX(), touch.globalY()};
}

}  // namespace

void UIScrollController::setManualInputEnable(bool enabled) {
    Cc::logch(SCROLL_CHANNEL, fmt::format("manualInputEnable {}", enabled));
    _manualInputEnable = enabled;
}

bool UIScrollController::manualInputDisabled() const {
    const DialogManager* const dialogs = context::AppContext::find<DialogManager>();
    return !_manualInputEnable || (blockedByTutorial && shell::ITutorialGate::isLessonRunning()) ||
           (dialogs && dialogs->isWaitViewVisible());
}

void UIScrollController::noteTouchTime(const TouchEvent& event) {
    _prelastFingerTouchTime = std::exchange(_lastFingerTouchTime, event.timestamp());
}

void UIScrollController::containerTouchHandler(TouchEvent& event) {
    const Touch* const touch = event.getTouch(this, TouchPhase::BEGAN);
    if (!touch || manualInputDisabled() || (_scrollBar.thumb() && touch->isTouching(_scrollBar.thumb()))) {
        return;
    }
    _hearingTheStage =
        display::Stage::globalStage->listen(TouchEvent::TOUCH, {this, &UIScrollController::stageTouchHandler});
    noteTouchTime(event);
    if (!std::exchange(_mouseDown, true)) {
        _moved = false;  // a release under the wait screen may have gone unheard
    }
    _finger = refTo(touch);
    _hasStoppedFling = isFlung();
    resetImpulse();
    _mouseCurrentPoint = _mouseDownPoint = touch->getLocation(_container);
    _touchStart = globalPointOf(*touch);
}

void UIScrollController::stageTouchHandler(TouchEvent& event) {
    if (stageTouchStopImmediatePropagation) {
        event.stopImmediatePropagation();
    }
    const Ref<const Touch> touch = _finger.lock();
    if (touch && touch->phase() == TouchPhase::MOVED) {
        _speedBefore = fingerSpeed(event.timestamp());
        noteTouchTime(event);
        onMapMouseMove(*touch);
    } else if (touch && touch->phase() == TouchPhase::ENDED) {
        onMapMouseEnded(*touch);
        endDrag();
    }
}

void UIScrollController::endDrag() {
    if (!_hearingTheStage) {
        return;
    }
    _hearingTheStage.release();
    if (std::exchange(_mouseDown, false)) {
        Cc::warnch(SCROLL_CHANNEL, "endDrag() _mouseDown is still true! can cause game deadlocks.");
    }
}

/// Ends a drag whose finger was lifted unnoticed: while another list is dragged, that one stops the stage's events.
void UIScrollController::endLostDrag() {
    if (_mouseDown && _finger.expired()) {
        exitSpring();
        endDrag();
        releaseMoved();
    }
}

/// In its last moments a fling is too slow to be seen. A tap is then meant for what it hits.
bool UIScrollController::isFlung() const {
    constexpr float SLOWEST_FLING = 100;
    return std::ranges::any_of(_axes, [](const Axis& axis) { return std::abs(axis.currentImpulse) > SLOWEST_FLING; });
}

bool UIScrollController::isMove(const Touch& touch) const {
    const Point way = globalPointOf(touch) - _touchStart;
    const float slip = longestTapSlip();
    return std::abs(way.x) > (hasHorizontalScroll() ? slip : slip * SLIP_ACROSS) ||
           std::abs(way.y) > (hasVerticalScroll() ? slip : slip * SLIP_ACROSS);
}

/// Asks the finger too, because the items hear of its release before the controller does.
bool UIScrollController::moved() const {
    const Ref<const Touch> finger = _mouseDown ? _finger.lock() : nullptr;
    return _moved || _hasStoppedFling || (finger && isMove(*finger));
}

/// Keeps the grabbed point of the content under the finger.
void UIScrollController::onMapMouseMove(const Touch& touch) {
    _mouseCurrentPoint = touch.getLocation(_container);
    Point travel{(_mouseDownPoint.x - _mouseCurrentPoint.x) * _container->scaleX(),
                 (_mouseDownPoint.y - _mouseCurrentPoint.y) * _container->scaleY()};
    _moved = _moved || isMove(touch);
    Point position = _position;
    for (const AxisId axis : {HORIZONTAL, VERTICAL}) {
        if (scrolls(axis)) {
            along(axis, position) = pulledAgainstSpring(axis, along(axis, position) + along(axis, travel));
        }
    }
    setPositionInternal(position, true);
}

/// Past an edge the content follows less and less: a whole viewport of pulling gives the spring's full length.
float UIScrollController::pulledAgainstSpring(AxisId axis, float position) {
    const float viewport = side(axis, _viewport);
    if (!_axes[axis].hasSpring() || viewport <= 0) {
        return position;
    }
    const float edge = std::clamp(position, 0.0F, side(axis, _scrollBounds));
    if (edge == position) {
        exitSpring();
        return position;
    }
    const bool isAtStart = position < edge;
    if (!std::exchange(_isInSpring, true)) {
        constexpr const char* EDGES[2][2] = {{"right", "left"}, {"bottom", "top"}};
        dispatchEventWith(ENTER_SPRING, false, EDGES[axis][isAtStart]);
    }
    const auto stretch = static_cast<float>(tween::eased(tween::Ease::CubicOut, std::abs(position - edge) / viewport));
    return edge + stretch * viewport * (isAtStart ? -_axes[axis].springAtStart : _axes[axis].springAtEnd);
}

void UIScrollController::exitSpring() {
    if (std::exchange(_isInSpring, false)) {
        dispatchEventWith(EXIT_SPRING);
    }
}

/// The way of the last movement, in the time from the one before it until now.
Point UIScrollController::fingerSpeed(double now) const {
    constexpr double SHORTEST_SECONDS = 0.01;
    return (_mouseDownPoint - _mouseCurrentPoint) *
           static_cast<float>(1 / std::max(SHORTEST_SECONDS, now - _prelastFingerTouchTime));
}

void UIScrollController::onMapMouseEnded(const Touch& touch) {
    _mouseDown = false;
    exitSpring();
    // Items that hear of this same release must still see that it was a move.
    tween::Delayed::call(0, this, &UIScrollController::releaseMoved);
    if (_mouseDownPoint == _mouseCurrentPoint) {
        return;  // a tap, or a finger that rested before it was lifted
    }
    Point speed = fingerSpeed(touch.timestamp());
    // A release in the middle of a frame cuts the last movement short, so the one before it may tell the speed better.
    const bool hasRested =
        touch.timestamp() - _lastFingerTouchTime > 2 * (_lastFingerTouchTime - _prelastFingerTouchTime);
    if (!hasRested && _speedBefore.length() > speed.length()) {
        speed = _speedBefore;
    }
    for (const AxisId axis : {HORIZONTAL, VERTICAL}) {
        if (_moved && inBounds() && scrolls(axis)) {  // a tap that has slipped is no fling
            _axes[axis].swipeImpulse = _axes[axis].currentImpulse = along(axis, speed);
        }
    }
    dispatchEventWith(display::Event::COMPLETE);
}

void UIScrollController::onThumbTouch(TouchEvent& event) {
    const Touch* const touch = event.getTouch(_scrollBar.thumb());
    if (!touch || !_isAcivated || manualInputDisabled()) {
        return;
    }
    if (touch->phase() == TouchPhase::BEGAN) {
        resetImpulse();
        _scrollBar.grab(globalPointOf(*touch));
    } else if (touch->phase() == TouchPhase::ENDED) {
        tween::Delayed::call(0, this, &UIScrollController::releaseMoved);
    } else if (touch->phase() == TouchPhase::MOVED && _scrollRatio != 0) {
        if (const std::optional<float> fraction = _scrollBar.drag(globalPointOf(*touch))) {
            _moved = true;
            setPosition(positionAt({0, *fraction}));
        }
    }
}

/// How far a notch of the wheel moves the content. A finger on a touchpad sends dozens of notches a second, which
/// together move it by SHARE_PER_SECOND viewports at most.
float UIScrollController::wheelNotch(AxisId axis) {
    constexpr double SHARE = 0.25;
    constexpr double SHARE_PER_SECOND = 3;
    const double now = tween::Tweens::time();
    const double pause = now - std::exchange(_lastWheelTime, now);
    return wheelStep ? *wheelStep * 4
                     : side(axis, _viewport) * static_cast<float>(std::min(SHARE, pause * SHARE_PER_SECOND));
}

/// It stops at the ends, and waits for an animated move: otherwise the content would only jump back.
void UIScrollController::onMouseWheel(display::WheelEvent& event) {
    if (!takesTheWheel() || _move) {
        return;
    }
    resetImpulse();
    const AxisId axis = hasVerticalScroll() ? VERTICAL : HORIZONTAL;
    const float notch = wheelNotch(axis);
    Point target = _position;
    along(axis, target) += event.delta < 0 ? notch : -notch;
    deltaScroll(clamped(target, false) - _position);
}

void UIScrollController::onWheelToggle(display::Event& event) {
    if (!ignoreWheelToggleEnableEvents) {
        _isWheelEnabled = event.type() == display::WheelEvent::SCROLL_ENABLE;
    }
}

}  // namespace game::ui
