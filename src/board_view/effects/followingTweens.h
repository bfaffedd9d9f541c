// Flights along a curve, to a target that may move meanwhile. The clip waits a moment before it sets off; otherwise
// these are like those of effectTweens.h.
#pragma once

#include "board_view/effects/EffectAnimation.h"
#include "match3/explosions/EffectsConfiguration.h"

namespace game::board_view {

/// Where a flight goes: after a view for as long as there is one, else to a point.
class FlightTarget {
public:
    FlightTarget(Point point, display::DisplayObject* view = nullptr);

    /// Where it is now, or was last seen.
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
/// Until one has left its target.
inline constexpr float ANIMATION_DURATION = 2;
}  // namespace square

/// What a flight passes on its way: off the straight line, and never twice the same.
Point getFlightBend(Point from, Point to);

/// It shrinks into a place beside the target.
float tweenEnergy(EffectAnimation& clip, Point from, FlightTarget target, Point pointToDiff);
/// It rises towards the player, from whatever size it has, and comes down on the target.
float tweenSquare(EffectAnimation& clip, Point from, FlightTarget target, float duration = square::DURATION);
/// The same, but it only touches the target from above, and then flies off the screen.
float tweenSquareNone(EffectAnimation& clip, Point from, FlightTarget target);
/// It brings the clip with this name along in its slot "2", drops it onto the target and flies off the screen.
float tweenSquareBonus(EffectAnimation& clip, Point from, FlightTarget target, std::string_view targetName);

}  // namespace game::board_view
