#pragma once

#include <array>
#include <optional>
#include <string>

#include "display/drawing/Quad.h"
#include "display/tree/Sprite.h"
#include "platform/tween/IAnimatable.h"
#include "ui/elements/UIElement.h"
#include "ui/elements/UIScrollThumb.h"
#include "ui/scroll/ScrollBar.h"

namespace game::ui {

/// A scrollable area: it moves its content behind a viewport by finger, fling, wheel, scroll bar or code.
///
/// Its template has "ScrollContainer" (the holder, which is clipped), and may have "ScrollContainer.Content" (what
/// moves), "ScrollSize" (the viewport's box), "Scroll" (a thumb) and "ScrollBarContainer" (its track). The owner tells
/// the size of the content with updateContentSize(); while that exceeds the viewport, the controller is active.
///
/// A position is the offset of the viewport in the scaled content, from (0, 0) to the size of scrollBounds(). In each
/// frame without a finger down, the first of these that applies is done: the content returns from beyond an edge, a
/// fling goes on, an animated move goes on.
///
/// It dispatches Event::CHANGE after each move, and Event::COMPLETE when a drag or a move by code has ended.
class UIScrollController : public UIElement, public tween::IAnimatable {
public:
    /// With "left", "right", "top" or "bottom": a drag has pulled the content past an edge that has a spring.
    inline static const display::EventType ENTER_SPRING = "enter_spring";
    inline static const display::EventType EXIT_SPRING = "exit_spring";
    /// The viewport was measured again after the window changed.
    inline static const display::EventType RESIZE_FINISH = "resize_finish";
    /// Dispatched on a child of addChildToContainer(), with the controller.
    inline static const display::EventType ADDED_TO_CONTAINER = "addedToUiScrollContainer";

    static constexpr float MOVE_SECONDS = 0.8F;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void dispose() override;
    /// The set-up of a controller that code has made without a template.
    void manualInit();

    // The viewport and the content.

    /// Measures the viewport from "ScrollSize" again.
    void updateScrollSize();
    void viewportSetTo(const Rectangle& viewport);
    /// In the content's own units. Activates or deactivates the controller.
    void updateContentSize(const Rectangle& content);
    /// Never smaller than the scale at which the content covers the viewport.
    void setContentScale(float scale);
    void setHasClipRect(bool clips);
    Ref<DisplayObject> addChildToContainer(const Ref<DisplayObject>& child);
    /// For a thumb and a track that are not the controller's own "Scroll" and "ScrollBarContainer".
    void setScrollBar(DisplayObject& track, DisplayObject& thumb);
    /// At 0 the thumb doesn't move the content, until the viewport or the content is given a size again.
    void setScrollRatio(float ratio) { _scrollRatio = ratio; }

    DisplayObjectContainer& container() const { return *_container; }
    const Rectangle& viewPort() const { return _viewport; }
    const Rectangle& getContentBounds() const { return _bounds; }  ///< scaled
    const Rectangle& scrollBounds() const { return _scrollBounds; }
    float contentScale() const { return _contentScale; }
    bool hasClipRect() const { return _clipRect; }

    // How it scrolls.

    void activate();
    void deactivate();
    bool isActivated() const { return _isAcivated; }
    bool hasHorizontalScroll() const { return scrolls(HORIZONTAL); }
    bool hasVerticalScroll() const { return scrolls(VERTICAL); }
    void horisontalScrollEnabled(bool enabled) { _axes[HORIZONTAL].enabled = enabled; }
    void verticalScrollEnabled(bool enabled) { _axes[VERTICAL].enabled = enabled; }
    /// How far a drag can pull the content past each edge, in fractions of the viewport.
    void setSpringDirections(float left, float right, float top, float bottom);
    void setSpring(float value) { setSpringDirections(value, value, value, value); }
    void setManualInputEnable(bool enabled);
    bool manualInputEnable() const { return _manualInputEnable; }
    /// Also during a lesson, if `blockedByTutorial`, and under the wait screen.
    bool manualInputDisabled() const;

    bool springWithoutScroll = false;  ///< an axis with a spring scrolls also when the content fits
    float swipeSlowDown = 1;           ///< a fling lasts 1 / swipeSlowDown seconds
    bool adjustThumbSize = false;      ///< the thumb's height shows how much of the content is seen
    /// A notch of the wheel moves four times as far; without a step, a quarter of the viewport.
    std::optional<float> wheelStep;
    /// Animated moves keep their fractions of the range when that changes, as it does in a zoom.
    bool animateViaPercentPosition = false;
    bool ignoreWheelToggleEnableEvents = false;
    bool stageTouchStopImmediatePropagation = true;
    bool blockedByTutorial = false;  ///< takes no input while a lesson runs

    // Moving it by code. Animated moves are linear in time.

    void setPosition(Point position, bool animate = false, float seconds = MOVE_SECONDS);
    /// Brings a point of the scaled content to the middle of the viewport.
    void setScrollTo(Point point, bool animate = false, float seconds = MOVE_SECONDS);
    void setScrollToPercents(Point fractions, bool animate = false, float seconds = MOVE_SECONDS);
    void centralize() { setScrollToPercents({0.5F, 0.5F}); }
    void deltaScroll(Point delta);
    void setPercentPositionX(float fraction) { setPosition(positionAt({fraction, percentPosition().y})); }
    void setPercentPositionY(float fraction) { setPosition(positionAt({percentPosition().x, fraction})); }
    /// Stops a fling.
    void resetImpulse();

    // Where it is.

    /// The position, with the size of the viewport. During an animated move's first frame, its target.
    Rectangle currentPosition() const { return {_position.x, _position.y, _viewport.width, _viewport.height}; }
    /// Fractions of the range; 0 on an axis that doesn't scroll.
    Point percentPosition() const;
    bool inBounds() const;
    /// Whether the current or last gesture was a move or has stopped a fling, and was no tap.
    bool moved() const;
    bool isDragged() const override { return _isAcivated && moved(); }
    void releaseMoved() { _moved = _hasStoppedFling = false; }
    /// The part of the content between two points of the stage, and under the whole stage.
    Rectangle getRegion(Point topLeft, Point bottomRight) const;
    Rectangle getViewRegion() const;
    /// How much of the content's height has been on the screen since resetViewedInfo().
    int getViewedPercent() const;
    void resetViewedInfo() { _viewedMinPosition = _viewedMaxPosition = _position.y; }
    std::string debugGetInfo() const;

    void advanceTime(float time) override;

protected:
    /// An animated move. Its ends are positions, or with animateViaPercentPosition fractions of the range.
    struct Move {
        Point from;
        Point to;
        bool isInFractions;
        float seconds;
        float elapsed = 0;
    };

    void onUIInitialized() override;
    void onTemplateChanged() override;
    virtual void onResizeFinish(events::Event& event);
    virtual void containerTouchHandler(display::TouchEvent& event);
    virtual void onMouseWheel(display::WheelEvent& event);
    /// Called after each move of the content.
    virtual void setPositionInternalComplete();

    /// The one operation that moves the content: to the nearest position within the range, and the springs if asked.
    void setPositionInternal(Point position, bool withSpring = false);
    void endDrag();
    /// Not during a drag, which would bring the content back under the finger.
    bool takesTheWheel() const { return _isWheelEnabled && !_mouseDown && !manualInputDisabled(); }
    float coverScale() const;
    Point positionAt(Point fractions) const {
        return {fractions.x * _scrollBounds.width, fractions.y * _scrollBounds.height};
    }

    std::optional<Move> _move;
    bool _moved = false;

private:
    enum AxisId { HORIZONTAL, VERTICAL };
    struct Axis {
        bool enabled = true;
        float springAtStart = 0;
        float springAtEnd = 0;
        float swipeImpulse = 0;  // at the release, in units a second
        float currentImpulse = 0;

        bool hasSpring() const { return springAtStart > 0 || springAtEnd > 0; }
    };

    static float& along(AxisId axis, Point& point) { return axis == HORIZONTAL ? point.x : point.y; }
    static float side(AxisId axis, const Rectangle& box) { return axis == HORIZONTAL ? box.width : box.height; }
    bool scrolls(AxisId axis) const;
    Point clamped(Point position, bool withSpring) const;
    void updateBounds();
    void updateThumbs() const;

    void stageTouchHandler(display::TouchEvent& event);
    void noteTouchTime(const display::TouchEvent& event);
    bool isFlung() const;
    bool isMove(const display::Touch& touch) const;
    Point fingerSpeed(double now) const;
    void endLostDrag();
    void onMapMouseMove(const display::Touch& touch);
    float pulledAgainstSpring(AxisId axis, float position);
    void onMapMouseEnded(const display::Touch& touch);
    void exitSpring();
    void onThumbTouch(display::TouchEvent& event);
    float wheelNotch(AxisId axis);
    void onWheelToggle(display::Event& event);

    void startMove(Point target, float seconds);
    void stepOvershoot(float time);
    void stepFling(float time);
    void stepMove(float time);

    display::Sprite* _containerSprite = nullptr;
    DisplayObjectContainer* _container = nullptr;
    UIScrollThumb* _thumbImage = nullptr;
    DisplayObject* _thumbSize = nullptr;
    DisplayObject* _scrollSize = nullptr;

    Ref<display::Quad> _touchQuad;  // takes the touches on empty parts of the viewport
    ScrollBar _scrollBar;
    Hold _hearingResize;
    Hold _hearingTheStage;  // during a drag

    Rectangle _viewport{0, 0, 1, 1};
    Rectangle _initalBounds{0, 0, 1, 1};
    Rectangle _bounds{0, 0, 1, 1};
    Rectangle _scrollBounds{0, 0, 1, 1};
    Point _position;
    float _contentScale = 1;
    float _scrollRatio = 1;
    std::array<Axis, 2> _axes;

    Weak<const display::Touch> _finger;  // the last one that came down on the content; others may rest on the screen
    // In the content's own coordinates: where the finger grabbed it, and where the finger was before the last move.
    Point _mouseDownPoint;
    Point _mouseCurrentPoint;
    Point _touchStart;  // on the stage, which doesn't scroll
    double _lastFingerTouchTime = 0;
    double _prelastFingerTouchTime = 0;
    Point _speedBefore;  // of the finger, when it began the last movement
    double _lastWheelTime = 0;
    float _viewedMinPosition = 0;
    float _viewedMaxPosition = 0;
    bool _mouseDown = false;
    bool _hasStoppedFling = false;  // the current or last touch
    bool _isAcivated = false;
    bool _isInSpring = false;
    bool _isWheelEnabled = true;
    bool _manualInputEnable = true;
    bool _clipRect = false;
};

/// One step of a scripted scroll.
struct ScrollScenarioActionInfo {
    std::string action;
    float delayBefore = 0;
    float delayAfter = 0;
    Point scrollToPoint;
    bool completed = false;
    int groupId = -1;
};

}  // namespace game::ui
