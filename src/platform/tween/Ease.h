// How a movement spreads over its time.
#pragma once

namespace game::tween {

enum class Ease {
    Linear,
    QuadIn,
    QuadOut,
    QuadInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    QuartIn,
    QuartOut,
    SineIn,
    SineOut,
    SineInOut,
    BackIn,
    BackOut,
    BackInOut
};

/// How far the movement is when this much of its time has passed; both from 0 to 1, though Back goes beyond on its way.
double eased(Ease ease, double progress);

}  // namespace game::tween
