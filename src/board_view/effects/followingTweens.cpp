/*
 * Flies clips along a curve to a target that may move on the way. Each public tween hands its clip
 * to a common routine, which waits, builds the curve from the target's position at that moment,
 * and then drives its progress from 0 to 1. At every step the curve's end is moved to where the
 * target is now. On arrival a callback either cleans the clip or starts a second flight, which
 * takes it off the screen and cleans it there. The delayed calls belong to the clip, and the last
 * one also keeps the curve alive.
 */
#include "board_view/effects/followingTweens.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "board_view/effects/EffectKit.h"
#include "board_view/effects/effectTweens.h"
#include "board_view/panels/BezierAnimator.h"
#include "display/tree/tweenProperties.h"
#include "platform/base/random.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using display::SCALE;
using tween::Delayed;
using tween::Ease;

namespace {

// This wait is part of the durations given to fly, so those must be longer than it: a duration of
// 1.7 leaves 1.4 seconds of movement.
constexpr float WAIT_TIME = 0.3F;

/// Moves a clip along a curve. The clip leans in the direction of flight and leaves glitter behind.
class Flight : public BezierAnimator {
public:
    Flight(EffectAnimation& clip, Point from, Point over, FlightTarget target)
        : BezierAnimator(refTo(&clip), std::array{from, over, target.point()}),
          _target(target),
          _end(target.point()),
          _lastGlitter(from) {}

    // Called for each step of the PROGRESS tween. The end point has to be updated before the base
    // class places the clip, otherwise the clip would trail a moving target by one step. The curve
    // is touched only when the target has really moved.
    void setProgress(float progress) override {
        if (const Point end = _target.point(); end != _end) {
            _end = end;
            updateLastPoint(end);
        }
        BezierAnimator::setProgress(progress);
        // Leaning and glitter need a clip that is still in a layer, because the glitter is added
        // to that same layer.
        if (const auto clip = displayObject(); clip && clip->parent()) {
            clip->setRotation(lean());
            leaveGlitter(*clip->parent(), {clip->x(), clip->y()});
        }
    }

private:
    /// The rotation at the present point; the clip is upright at both ends of the flight.
    float lean() const {
        // The greatest lean, in radians. It is reached half way through a level flight, where the
        // sine is 1; a vertical stretch gives no lean because ahead.x is 0.
        constexpr float MOST = 0.45F;
        // Estimates the direction from two points of the curve around the present one. Progress is
        // clamped to 0 and 1 at the ends, and the length is raised to at least 1 below, so that
        // coinciding points don't cause a division by zero.
        const Point ahead =
            getSuperPoint(std::min(progress() + 0.05F, 1.0F)) - getSuperPoint(std::max(progress() - 0.05F, 0.0F));
        return MOST * ahead.x / std::max(ahead.length(), 1.0F) * std::sin(progress() * std::numbers::pi_v<float>);
    }

    // Adds at most one piece per step, however far the clip has moved since the last one. Index 0
    // puts it beneath everything else in the layer.
    void leaveGlitter(display::DisplayObjectContainer& layer, Point point) {
        constexpr float APART = 24;
        if (Point::distance(point, _lastGlitter) >= APART) {
            _lastGlitter = point;
            const auto glitter = make<EffectAnimation>("flightTrail");
            glitter->setPosition(point);
            glitter->setRotation(static_cast<float>(randomDouble() * 2 * std::numbers::pi));
            layer.addChildAt(glitter, 0);
        }
    }

    FlightTarget _target;
    Point _end;
    Point _lastGlitter;
};

/// Plays the flight and then calls `then`. Only the clip's delayed call holds the flight, so that both end together.
template <std::invocable Step>
void follow(EffectAnimation& clip, const Ref<Flight>& flight, float seconds, Ease ease, Step then) {
    // The tween and the delayed call run equally long, and either might come first in the last
    // frame. The tween is therefore finished before `then` runs, since the arrival steps read the
    // clip's position as the start of the next movement.
    tween::to(flight, seconds, {{PROGRESS, 1}}).ease(ease);
    Delayed::call(seconds, &clip, [flight, then]() mutable {
        tween::Tweens::finishTweensOf(flight.get());
        then();
    });
}

/// Flies to the target. The clip arrives after `duration`, which includes the wait at the start.
template <std::invocable Step>
void fly(EffectAnimation& clip, Point from, FlightTarget target, float duration, Step onArrival) {
    // The target is captured by value, so every flight follows its own copy. Its position is read
    // after the wait, which lets the curve start out towards where the target is by then.
    clip.setPosition(from);
    clip.addChildAt(make<EffectAnimation>("flightGlow", true), 0);
    Delayed::call(WAIT_TIME, &clip, [=, &clip]() mutable {
        const auto flight = make<Flight>(clip, from, getFlightBend(from, target.point()), target);
        follow(clip, flight, duration - WAIT_TIME, Ease::Linear, onArrival);
    });
}

// With a duration of 1.5 the clip grows from 0.3 to 0.8 seconds and shrinks until 1.3, so it is
// back at scale 1 before it arrives. Durations below 0.9 would end before the shrinking does.
void growAndShrink(EffectAnimation& clip, float duration) {
    const float third = duration / 3;
    tween::to(&clip, third, {{SCALE, 1.5}}).delay(WAIT_TIME).ease(Ease::QuadOut);
    tween::to(&clip, third, {{SCALE, 1}}).delay(WAIT_TIME + third).ease(Ease::QuadIn);
}

/// The x coordinate at which the clip has left the screen.
float exitOf(const EffectAnimation& clip, bool toTheLeft) {
    // Distance past the screen edge, in stage coordinates. The result is converted to the parent's
    // coordinates, in which the clip moves.
    constexpr float BEYOND = 60;
    const Point exit{toTheLeft ? -BEYOND : onStage(1, 0).x + BEYOND, 0};
    return (clip.parent() ? clip.parent()->globalToLocal(exit) : exit).x;
}

/// Lets the clip leave the screen in a high arc. It flies to the left only if it clearly came from the right.
void flyOff(EffectAnimation& clip, Point from) {
    // Time follows the curve's length here: 500 pixels take 2 seconds. Having started at x = 200
    // and now being at 100, the clip leaves to the left; from 130 the difference is only 30, and
    // it leaves to the right.
    constexpr float SECONDS_A_PIXEL = 0.004F;
    const Point here = clip.position();
    const Point exit{exitOf(clip, from.x - here.x >= 60), here.y - 120};
    const auto flight = make<Flight>(clip, here, Point::interpolate(here, exit, 0.3F) - Point{0, 130}, exit);
    follow(clip, flight, flight->totalLength() * SECONDS_A_PIXEL, Ease::QuadOut, [&clip] { clip.clean(); });
}

// Unlike flyOff, this dips by 30 pixels before rising, takes 0.9 seconds whatever the distance,
// and goes left for any start to the right of the present place.
void flyOffRelieved(EffectAnimation& clip, Point from) {
    const Point here = clip.position();
    const Point exit{exitOf(clip, from.x > here.x), here.y - 70};
    const auto flight = make<Flight>(clip, here, Point::interpolate(here, exit, 0.4F) + Point{0, 30}, exit);
    follow(clip, flight, 0.9F, Ease::QuadIn, [&clip] { clip.clean(); });
}

/// Lets the bonus fall from its carrier to the target, where it disappears.
void drop(const Ref<EffectAnimation>& bonus, EffectAnimation& carrier, Point to) {
    // The slot's origin is converted to layer coordinates while the bonus is still its child;
    // after addChild the parent would be the layer. Position and scale are carried over so that
    // the bonus doesn't jump when it changes parents. Both the bonus and the carrier must have a
    // parent here.
    constexpr float FALL_TIME = 0.45F;
    display::DisplayObjectContainer& layer = *carrier.parent();
    const display::DisplayObject& slot = *bonus->parent();
    bonus->setPosition(layer.globalToLocal(slot.localToGlobal({})));
    bonus->setScale(slot.scale());
    layer.addChild(bonus);
    tween::to(bonus, FALL_TIME, {{display::X, to.x}, {display::Y, to.y}, {SCALE, 1}})
        .ease(Ease::QuadIn)
        .onComplete(bonus.get(), &EffectAnimation::clean);
}

}  // namespace

FlightTarget::FlightTarget(Point point, display::DisplayObject* view) : _point(point) {
    if (view) {
        _view = refTo(view);
    }
}

// Remembers the view's position on each call, so the flight ends at the last known place if the
// view disappears. The view's coordinates are used unconverted, so its parent must share the
// clip's coordinate system.
Point FlightTarget::point() {
    if (const auto view = _view.lock()) {
        _point = {view->x(), view->y()};
    }
    return _point + _offset;
}

// Offsets add up and are kept apart from the point, so they still apply after the view has moved.
FlightTarget& FlightTarget::shift(Point offset) {
    _offset = _offset + offset;
    return *this;
}

// For a level way of 100 pixels to the right, the swing is (30, -70); the scatter then pushes the
// bend further right and up, so that flights between the same points differ.
Point getFlightBend(Point from, Point to) {
    constexpr double SCATTER = 30;
    const Point scatter{static_cast<float>(SCATTER * randomDouble()), static_cast<float>(-SCATTER * randomDouble())};
    return from + getSwing(to - from) + scatter;
}

float tweenEnergy(EffectAnimation& clip, Point from, FlightTarget target, Point pointToDiff) {
    constexpr float DURATION = 1.7F;
    tween::to(&clip, DURATION - WAIT_TIME, {{SCALE, 0.5}}).delay(WAIT_TIME).ease(Ease::Linear);
    fly(clip, from, target.shift(pointToDiff), DURATION, [&clip] { clip.clean(); });
    return DURATION;
}

float tweenSquare(EffectAnimation& clip, Point from, FlightTarget target, float duration) {
    growAndShrink(clip, duration);
    fly(clip, from, target, duration, [&clip] { clip.clean(); });
    return duration;
}

// The returned time is that of the touch, 30 pixels above the target. The clip lives on until
// flyOff has taken it away.
float tweenSquareNone(EffectAnimation& clip, Point from, FlightTarget target) {
    constexpr Point DELTA_POINT{0, -30};
    growAndShrink(clip, square::DURATION);
    fly(clip, from, target.shift(DELTA_POINT), square::DURATION, [&clip, from] { flyOff(clip, from); });
    return square::DURATION;
}

float tweenSquareBonus(EffectAnimation& clip, Point from, FlightTarget target, std::string_view targetName) {
    constexpr Point DELTA_POINT{-15, -80};
    constexpr float DURATION = 1.5F;
    const auto bonus = make<EffectAnimation>(targetName, true);
    clip.slot("2")->addChild(bonus);
    growAndShrink(clip, DURATION);
    // Subtracting the offset recovers the target itself: a clip that arrived at (185, 220) drops
    // the bonus to (200, 300). The bonus lands 0.45 seconds after the arrival, at 1.95 seconds.
    fly(clip, from, target.shift(DELTA_POINT), DURATION, [=, &clip] {
        drop(bonus, clip, clip.position() - DELTA_POINT);
        flyOffRelieved(clip, from);
    });
    return square::BONUS_DURATION;
}

}  // namespace game::board_view
