// Easing functions.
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

/// Maps elapsed time to eased progress; both run from 0 to 1, though Back overshoots on the way.
double eased(Ease ease, double progress);

}  // namespace game::tween
