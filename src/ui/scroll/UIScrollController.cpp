#include "ui/scroll/UIScrollController.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "display/tree/Scenery.h"
#include "display/tree/WheelEvent.h"
#include "platform/base/Numbers.h"
#include "platform/geom/RectangleTools.h"
#include "platform/tween/Delayed.h"
#include "shell/config/ApplicationConfig.h"

namespace game::ui {

using display::TouchEvent;
using display::WheelEvent;

namespace {

/// The part of the way that a return from beyond an edge covers in one step: eased if the content lies before the
/// start, the whole way if it lies beyond the end.
float getDelta(float time, float target, float current) {
    constexpr float SMALLEST_STEP = 0.1F;
    const float distance = target - current;
    const float step = distance * std::min(time * 5, 1.0F);
    return step >= SMALLEST_STEP ? step : std::min(distance, SMALLEST_STEP);
}

}  // namespace

const ClassInfo& UIScrollController::info() {
    using enum ClassInfo::Need;
    static const ClassInfo info = ClassInfo::of<UIScrollController, UIElement>("ui.UIScrollController")
                                      .bind(&UIScrollController::_containerSprite, "ScrollContainer")
                                      .bind(&UIScrollController::_container, "ScrollContainer.Content", Optional)
                                      .bind(&UIScrollController::_thumbImage, "Scroll", Optional)
                                      .bind(&UIScrollController::_thumbSize, "ScrollBarContainer", Optional)
                                      .bind(&UIScrollController::_scrollSize, "ScrollSize", Optional);
    return info;
}

void UIScrollController::construct() {
    UIElement::construct();
    swipeSlowDown = shell::ApplicationConfig::getInstance().isCanvas() ? 2 : 1;
    addEventListener(WheelEvent::SCROLL_ENABLE, {this, &UIScrollController::onWheelToggle});
    addEventListener(WheelEvent::SCROLL_DISABLE, {this, &UIScrollController::onWheelToggle});
}

void UIScrollController::dispose() {
    deactivate();
    _hearingResize.release();
    UIElement::dispose();
}

void UIScrollController::manualInit() {
    const auto holder = make<display::Sprite>();
    _containerSprite = holder.get();
    addChild(holder);
    onUIInitialized();
}

void UIScrollController::onUIInitialized() {
    if (!_container) {
        const auto content = make<display::Sprite>();
        _container = content.get();
        _containerSprite->addChild(content);
    }
    _contentScale = _container->scaleX();
    if (_scrollSize) {
        _hearingResize =
            resizer().listen(shell::GameResizer::GAME_RESIZE_FINISH, {this, &UIScrollController::onResizeFinish});
    } else {
        _scrollSize = addChild(make<display::Quad>(1.0F, 1.0F, 0)).get();
    }
    _touchQuad = make<display::Quad>(1.0F, 1.0F, 0);
    _touchQuad->setAlpha(0);
    addChildAt(_touchQuad, 0);
    updateScrollSize();
}

/// A rebuild puts the content and the thumb back where the template has them, so they are scrolled again.
void UIScrollController::onTemplateChanged() {
    if (!_container || !_scrollSize) {
        throw std::runtime_error(name() + " has other parts in this template than in the last one");
    }
    if (_position != Point()) {
        setPositionInternal(_position);
    }
}

void UIScrollController::onResizeFinish(events::Event& /*event*/) {
    updateScrollSize();
    dispatchEventWith(RESIZE_FINISH);
}

// The viewport and the content.

void UIScrollController::updateScrollSize() {
    _scrollSize->setVisible(false);
    _touchQuad->setX(_containerSprite->x());
    _touchQuad->setY(_containerSprite->y());
    if (_thumbSize) {
        _thumbSize->setVisible(false);
    }
    if (_thumbImage) {
        if (adjustThumbSize) {
            _thumbImage->setScaleY(_thumbImage->templateLayer ? _thumbImage->templateLayer->scaleY : 1);
        }
        _scrollBar = ScrollBar(refTo(_thumbImage), refTo(_thumbSize ? _thumbSize : _scrollSize));
        _thumbImage->addEventListener(TouchEvent::TOUCH, {this, &UIScrollController::onThumbTouch});
    } else {
        _scrollBar.measureTrack();  // the track that was passed to setScrollBar()
    }
    viewportSetTo({_scrollSize->x(), _scrollSize->y(), _scrollSize->width(), _scrollSize->height()});
}

void UIScrollController::setScrollBar(DisplayObject& track, DisplayObject& thumb) {
    _thumbImage = nullptr;
    _scrollBar = ScrollBar(refTo(&thumb), refTo(&track));
    thumb.addEventListener(TouchEvent::TOUCH, {this, &UIScrollController::onThumbTouch});
    updateScrollSize();
}

void UIScrollController::viewportSetTo(const Rectangle& viewport) {
    _viewport = viewport;
    _touchQuad->setSizeQuad(viewport.width, viewport.height);
    setHasClipRect(_clipRect);
    updateBounds();
}

void UIScrollController::setHasClipRect(bool clips) {
    _clipRect = clips;
    if (_containerSprite) {
        _containerSprite->setClipRect(clips ? std::optional(_viewport) : std::nullopt);
    }
}

void UIScrollController::updateBounds() {
    _scrollBounds = {0, 0, std::max(_bounds.width - _viewport.width, 1.0F),
                     std::max(_bounds.height - _viewport.height, 1.0F)};
    _scrollRatio = _viewport.height / _scrollBounds.height;
    if (adjustThumbSize && _bounds.height > 0) {
        _scrollBar.showShare(_viewport.height / _bounds.height);
    }
    updateThumbs();
}

void UIScrollController::updateThumbs() const {
    if (DisplayObject* const thumb = _scrollBar.thumb()) {
        thumb->setVisible(_isAcivated && (hasVerticalScroll() || hasHorizontalScroll()));
    }
}

void UIScrollController::updateContentSize(const Rectangle& content) {
    _initalBounds = content;
    _bounds = {content.x * _contentScale, content.y * _contentScale, content.width * _contentScale,
               content.height * _contentScale};
    updateBounds();
    const auto needsActivity = [this](AxisId axis) {
        return _axes[axis].hasSpring() || (_axes[axis].enabled && side(axis, _bounds) > side(axis, _viewport));
    };
    if (needsActivity(HORIZONTAL) || needsActivity(VERTICAL)) {
        activate();
        return;
    }
    deactivate();
    // No frame will bring the content back into its range. An axis on which it fits returns to its start.
    const Rectangle range{0, 0, std::max(_bounds.width - _viewport.width, 0.0F),
                          std::max(_bounds.height - _viewport.height, 0.0F)};
    const Point inRange = RectangleTools::clampPoint(range, _position);
    if (inRange != _position) {
        setPositionInternal(inRange);
    }
}

float UIScrollController::coverScale() const {
    return _initalBounds.isEmpty()
               ? 0
               : std::max(_viewport.width / _initalBounds.width, _viewport.height / _initalBounds.height);
}

void UIScrollController::setContentScale(float scale) {
    _contentScale = std::max(scale, coverScale());
    _container->setScale(_contentScale);
    updateContentSize(_initalBounds);
}

Ref<display::DisplayObject> UIScrollController::addChildToContainer(const Ref<DisplayObject>& child) {
    _container->addChild(child);
    child->dispatchEventWith(ADDED_TO_CONTAINER, false, refTo(this));
    return child;
}

// Activity.

bool UIScrollController::scrolls(AxisId axis) const {
    return (_axes[axis].enabled && side(axis, _bounds) - side(axis, _viewport) > 0.1) ||
           (springWithoutScroll && _axes[axis].hasSpring());
}

void UIScrollController::setSpringDirections(float left, float right, float top, float bottom) {
    _axes[HORIZONTAL].springAtStart = left;
    _axes[HORIZONTAL].springAtEnd = right;
    _axes[VERTICAL].springAtStart = top;
    _axes[VERTICAL].springAtEnd = bottom;
}

void UIScrollController::activate() {
    if (disposed() || std::exchange(_isAcivated, true)) {
        return;
    }
    display::Scenery::current->juggler.add(this);
    addEventListener(WheelEvent::SCROLL, {this, &UIScrollController::onMouseWheel});
    addEventListener(TouchEvent::TOUCH, {this, &UIScrollController::containerTouchHandler});
    _isWheelEnabled = true;
    updateThumbs();
}

void UIScrollController::deactivate() {
    if (!std::exchange(_isAcivated, false)) {
        return;
    }
    leaveJuggler();
    tween::Delayed::call(0, this, &UIScrollController::releaseMoved);  // no later release of the finger will do it
    removeEventListener(WheelEvent::SCROLL, {this, &UIScrollController::onMouseWheel});
    removeEventListener(TouchEvent::TOUCH, {this, &UIScrollController::containerTouchHandler});
    endDrag();
    updateThumbs();
}

// Moving.

Point UIScrollController::clamped(Point position, bool withSpring) const {
    for (const AxisId axis : {HORIZONTAL, VERTICAL}) {
        const float reach = withSpring && scrolls(axis) ? side(axis, _viewport) : 0;
        along(axis, position) =
            std::max(std::min(along(axis, position), side(axis, _scrollBounds) + reach * _axes[axis].springAtEnd),
                     -reach * _axes[axis].springAtStart);
    }
    return position;
}

void UIScrollController::setPositionInternal(Point position, bool withSpring) {
    _position = clamped(position, withSpring);
    _container->setX(-(_bounds.x + _position.x));
    _container->setY(-(_bounds.y + _position.y));
    _scrollBar.showPosition(_position.y / _scrollBounds.height);
    _viewedMinPosition = std::min(_viewedMinPosition, _position.y);
    _viewedMaxPosition = std::max(_viewedMaxPosition, _position.y);
    setPositionInternalComplete();
}

void UIScrollController::setPositionInternalComplete() {
    dispatchEventWith(display::Event::CHANGE);
}

void UIScrollController::setPosition(Point position, bool animate, float seconds) {
    if (animate && seconds > 0) {
        startMove(position, seconds);
        return;
    }
    setPositionInternal(position);
    if (!animate) {
        dispatchEventWith(display::Event::COMPLETE);
    }
}

void UIScrollController::startMove(Point target, float seconds) {
    const Point shown{-(_container->x() + _bounds.x), -(_container->y() + _bounds.y)};
    const Point startFractions = percentPosition();
    _position = clamped(target, false);
    _axes[HORIZONTAL].currentImpulse = _axes[VERTICAL].currentImpulse = 0;
    if (animateViaPercentPosition) {
        _move = {startFractions, percentPosition(), true, seconds};
    } else if (shown != _position) {
        _move = {shown, _position, false, seconds};
    } else {
        _move.reset();
        dispatchEventWith(display::Event::COMPLETE);
    }
}

void UIScrollController::setScrollTo(Point point, bool animate, float seconds) {
    resetImpulse();
    setPosition({point.x - _viewport.width / 2 - _bounds.x, point.y - _viewport.height / 2 - _bounds.y}, animate,
                seconds);
}

void UIScrollController::setScrollToPercents(Point fractions, bool animate, float seconds) {
    resetImpulse();
    setPosition(positionAt(fractions), animate, seconds);
}

void UIScrollController::deltaScroll(Point delta) {
    setPositionInternal(_position + Point{hasHorizontalScroll() ? delta.x : 0, hasVerticalScroll() ? delta.y : 0},
                        true);
}

void UIScrollController::resetImpulse() {
    for (Axis& axis : _axes) {
        axis.swipeImpulse = axis.currentImpulse = 0;
    }
}

// A frame.

void UIScrollController::advanceTime(float time) {
    endLostDrag();
    if (_mouseDown) {
        return;
    }
    if (!inBounds()) {
        stepOvershoot(time);
    } else if (_axes[HORIZONTAL].currentImpulse != 0 || _axes[VERTICAL].currentImpulse != 0) {
        stepFling(time);
    } else if (_move) {
        stepMove(time);
    }
}

void UIScrollController::stepOvershoot(float time) {
    const Point edge = clamped(_position, false);
    setPositionInternal(_position + Point{getDelta(time, edge.x, _position.x), getDelta(time, edge.y, _position.y)},
                        true);
}

void UIScrollController::stepFling(float time) {
    setPositionInternal(_position + Point{_axes[HORIZONTAL].currentImpulse, _axes[VERTICAL].currentImpulse} * time);
    for (const AxisId id : {HORIZONTAL, VERTICAL}) {
        Axis& axis = _axes[id];
        const float loss = axis.swipeImpulse * swipeSlowDown * time;
        const float reached = along(id, _position);
        const bool isAtItsEnd = axis.currentImpulse < 0 ? reached <= 0 : reached >= side(id, _scrollBounds);
        if (isAtItsEnd || std::abs(loss) >= std::abs(axis.currentImpulse)) {
            axis.swipeImpulse = axis.currentImpulse = 0;
        } else {
            axis.currentImpulse -= loss;
        }
    }
}

void UIScrollController::stepMove(float time) {
    _move->elapsed += time;
    const Move move = *_move;
    const bool isOver = move.elapsed >= move.seconds;
    const Point reached = isOver ? move.to : move.from + (move.to - move.from) * (move.elapsed / move.seconds);
    if (isOver) {
        _move.reset();
    }
    setPositionInternal(move.isInFractions ? positionAt(reached) : reached);
    if (isOver) {
        dispatchEventWith(display::Event::COMPLETE);
    }
}

// Where it is.

bool UIScrollController::inBounds() const {
    return clamped(_position, false) == _position;
}

Point UIScrollController::percentPosition() const {
    return {hasHorizontalScroll() ? _position.x / _scrollBounds.width : 0,
            hasVerticalScroll() ? _position.y / _scrollBounds.height : 0};
}

Rectangle UIScrollController::getRegion(Point topLeft, Point bottomRight) const {
    const Point from = _container->globalToLocal(topLeft);
    const Point to = _container->globalToLocal(bottomRight);
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

Rectangle UIScrollController::getViewRegion() const {
    const display::Stage& screen = *display::Stage::globalStage;
    return getRegion({}, {static_cast<float>(screen.stageWidth), static_cast<float>(screen.stageHeight)});
}

int UIScrollController::getViewedPercent() const {
    return _bounds.height > 0
               ? toInt((_viewport.height + _viewedMaxPosition - _viewedMinPosition) * 100 / _bounds.height)
               : 0;
}

std::string UIScrollController::debugGetInfo() const {
    return fmt::format(
        "currentPosition = (x={}, y={}, w={}, h={}), percentPosition = (x={}, y={}), _animateViaPercentPosition = {}, "
        "_animatePercentTimeRemain = {}, _inBounds() = {}, _currentSwipeImpulse = {} ; {}, _mouseDown = {}, "
        "_isAcivated = {}",
        _position.x, _position.y, _viewport.width, _viewport.height, percentPosition().x, percentPosition().y,
        animateViaPercentPosition, _move && _move->isInFractions ? _move->seconds - _move->elapsed : 0, inBounds(),
        _axes[HORIZONTAL].currentImpulse, _axes[VERTICAL].currentImpulse, _mouseDown, _isAcivated);
}

}  // namespace game::ui
