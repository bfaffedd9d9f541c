/*
 * Zooms the content by changing its scale and then setting the scroll position again, so that a
 * chosen point of the content stays where it was on screen. setZoom either jumps there through
 * updatePoints or stores a target and a speed, which advanceTime works off frame by frame. With
 * one finger down, touches go to the base class; with two, pinch sets the scale from the distance
 * between them. Weak references to the fingers let advanceTime notice a gesture whose end was
 * never reported.
 */
#include "ui/scroll/UIScrollZoomController.h"

#include <algorithm>
#include <cmath>

#include "display/tree/WheelEvent.h"
#include "platform/util/Cc.h"

namespace game::ui {

// With a viewport 400 wide and a scale of 2, position 100 gives (100 + 200) / 2 = 150, and
// positionFor(150) gives 300 - 200 = 100 again. Both use the current scale, so a scale change
// between the two calls is what moves the view.
Point UIScrollZoomController::centerAt(Point position) const {
    return (position + Point{viewPort().width, viewPort().height} * 0.5F) * (1 / contentScale());
}

Point UIScrollZoomController::positionFor(Point center) const {
    return center * contentScale() - Point{viewPort().width, viewPort().height} * 0.5F;
}

void UIScrollZoomController::resizeScroll(float stageWidth, float stageHeight, float contentWidth,
                                          float contentHeight) {
    // Has to come first: the setZoom call below drops a running animation, which would then stop
    // halfway without ZOOM_COMPLETE.
    forceZoomAnimationFinish();
    const Point center = getCenterPoint();
    viewportSetTo({0, 0, stageWidth, stageHeight});
    updateContentSize({0, 0, contentWidth, contentHeight});
    // Puts the current scale through the limits again, so a default zoom outside minZoom and
    // maxZoom doesn't survive a resize.
    setZoom(contentScale());
    setPositionInternal(positionFor(center));
}

void UIScrollZoomController::setDefaultZoom(float zoom) {
    _defaultZoom = _manualUserZoom = zoom;
    setContentScale(zoom);
}

void UIScrollZoomController::setZoom(float zoom, bool animate, float seconds) {
    zoom = std::max(minZoom, std::min(zoom, maxZoom));
    // A new request replaces a running animation, for which no ZOOM_COMPLETE is sent.
    _zoomAnimation.reset();
    if (!animate) {
        updatePoints(zoom);
        return;
    }
    // The scale can't fall below the one that covers the viewport, so an animation towards less
    // might never arrive.
    zoom = std::max(zoom, coverScale());
    if (zoom == contentScale()) {
        dispatchEventWith(ZOOM_COMPLETE);
    } else {
        // From 0.5 to 1 in 0.25 seconds is a speed of 2; zooming out gives a negative one. The
        // lower bound keeps a duration of zero from dividing by zero.
        _zoomAnimation = {zoom, (zoom - contentScale()) / std::max(seconds, 1e-6F)};
    }
}

void UIScrollZoomController::forceZoomAnimationFinish() {
    if (_zoomAnimation) {
        // This also clears the animation, so advanceTime can't report the end a second time.
        setZoom(_zoomAnimation->target);
        advanceTime(0);
        dispatchEventWith(ZOOM_COMPLETE);
    }
    Cc::logch("UIScrollZoomController", 0);
}

/// Keeps the middle of the view, and the ends of a move in fractions, at their points of the content.
void UIScrollZoomController::updatePoints(float zoom) {
    const bool keepsMove = _move && _move->isInFractions;
    // These points must be read before the scale changes, because centerAt divides by the current
    // one.
    const Point center = getCenterPoint();
    const Point start = keepsMove ? centerAt(positionAt(_move->from)) : Point();
    const Point finish = keepsMove ? centerAt(positionAt(_move->to)) : Point();
    setContentScale(zoom);
    resetImpulse();
    setPositionInternal(positionFor(center));
    if (keepsMove && _move) {
        const auto fractionsFor = [this](Point point) {
            const Point position = positionFor(point);
            return Point{position.x / scrollBounds().width, position.y / scrollBounds().height};
        };
        _move->from = fractionsFor(start);
        _move->to = fractionsFor(finish);
    }
}

void UIScrollZoomController::advanceTime(float time) {
    endLostPinch();
    if (_zoomAnimation) {
        const auto [target, speed] = *_zoomAnimation;
        const float next = contentScale() + speed * time;
        const bool isOver = speed > 0 ? next >= target : next <= target;
        // A long frame stops at the target: from 0.9 at speed 2, 0.1 seconds would lead to 1.1,
        // but a target of 1 gives exactly 1.
        updatePoints(isOver ? target : next);
        if (isOver) {
            // Cleared before the event, so that a listener can start the next zoom without losing
            // it here.
            _zoomAnimation.reset();
            dispatchEventWith(ZOOM_COMPLETE);
        }
    }
    UIScrollController::advanceTime(time);
}

void UIScrollZoomController::onMouseWheel(display::WheelEvent& event) {
    constexpr float STEP = 0.05F;
    if (takesTheWheel()) {
        setZoom(contentScale() + (event.delta > 0 ? STEP : -STEP));
        // Read back after the limits were applied, so the remembered zoom is the one reached, not
        // the one asked for.
        _manualUserZoom = contentScale();
    }
}

void UIScrollZoomController::containerTouchHandler(display::TouchEvent& event) {
    if (manualInputDisabled()) {
        return;
    }
    const std::vector<display::Touch*> touches = event.getTouches(this);
    if (touches.size() == 1) {
        _pinch.reset();
        UIScrollController::containerTouchHandler(event);
        return;
    }
    endDrag();
    _pinchFingers.clear();
    for (const display::Touch* const touch : touches) {
        _pinchFingers.push_back(refTo(touch));
    }
    const auto isLifted = [](const display::Touch* touch) { return touch->phase() == display::TouchPhase::ENDED; };
    // A third finger or a lifted one ends the pinch. It starts again only when one of exactly two
    // touches begins.
    if (touches.size() == 2 && std::ranges::none_of(touches, isLifted)) {
        pinch(*touches[0], *touches[1]);
    } else {
        _pinch.reset();
    }
    event.stopPropagation();
}

/// A pinch is a move until its last finger is lifted. The controller may not hear of that: what lies over the content
/// may keep its touches to itself.
void UIScrollZoomController::endLostPinch() {
    const auto isLifted = [](const Weak<const display::Touch>& finger) { return finger.expired(); };
    // The check for an empty list matters: all_of is true for no fingers, and releaseMoved would
    // then run in every frame.
    if (!_pinchFingers.empty() && std::ranges::all_of(_pinchFingers, isLifted)) {
        _pinchFingers.clear();
        releaseMoved();
    }
}

void UIScrollZoomController::pinch(const display::Touch& first, const display::Touch& second) {
    const Point one{first.globalX(), first.globalY()};
    const Point other{second.globalX(), second.globalY()};
    const float distance = std::hypot(one.x - other.x, one.y - other.y);
    _moved = true;
    if (first.phase() == display::TouchPhase::BEGAN || second.phase() == display::TouchPhase::BEGAN) {
        const Point middle = (one + other) * 0.5F;
        _pinch = {distance, contentScale(), container().globalToLocal(middle), globalToLocal(middle)};
    } else if (_pinch && _pinch->distance > 1) {
        // Measured from the start of the pinch, so errors don't add up: fingers that were 100
        // apart at scale 0.5 and are now 150 apart give 0.75.
        setContentScale(std::max(minZoom, std::min(_pinch->startScale * distance / _pinch->distance, maxZoom)));
        resetImpulse();
        // A content point at 200 that was at 100 in the view needs position 200 * 0.75 - 100 = 50
        // to stay there.
        setPositionInternal(_pinch->pivotInContent * contentScale() - _pinch->pivotInView);
    }
}

}  // namespace game::ui
