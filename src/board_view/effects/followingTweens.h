// Flights along a curve, to a target that may move meanwhile. The clip waits a moment before it sets off; otherwise
// these are like those of effectTweens.h.
#pragma once

#include "board_view/effects/EffectAnimation.h"
#include "match3/explosions/EffectsConfiguration.h"

namespace game::board_view {

/// The target of a flight: follows a view as long as that exists, otherwise a fixed point.
class FlightTarget {
public:
    FlightTarget(Point point, display::DisplayObject* view = nullptr);

    /// The target's current or last known position.
    Point point();
    FlightTarget& shift(Point offset);

private:
    Point _point;
    Point _offset;
    Weak<display::DisplayObject> _view;
};

/// Seconds from the start.
namespace square {
inline constexpr float DURATION = match3::EffectsConfiguration::SQUARE_DURATION;
inline constexpr float BONUS_DURATION = match3::EffectsConfiguration::SQUARE_BONUS_DURATION;
/// The time until a square has left its target.
inline constexpr float ANIMATION_DURATION = 2;
}  // namespace square

/// A random point off the straight line, through which a flight passes.
Point getFlightBend(Point from, Point to);

/// The clip shrinks into a point beside the target.
float tweenEnergy(EffectAnimation& clip, Point from, FlightTarget target, Point pointToDiff);
/// The clip rises towards the player, from its current size, and comes down on the target.
float tweenSquare(EffectAnimation& clip, Point from, FlightTarget target, float duration = square::DURATION);
/// The same, but it only touches the target from above, and then flies off the screen.
float tweenSquareNone(EffectAnimation& clip, Point from, FlightTarget target);
/// The square brings the clip with this name along in its slot "2", drops it onto the target and flies off the screen.
float tweenSquareBonus(EffectAnimation& clip, Point from, FlightTarget target, std::string_view targetName);

}  // namespace game::board_view
