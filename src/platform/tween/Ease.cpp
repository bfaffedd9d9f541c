/*
 * Maps linear progress to eased progress. Each basic curve is written once, in its slow-starting
 * form; out() and inOut() mirror it to get the others. For the mirrored pieces to join, a basic
 * curve must map 0 to 0 and 1 to 1.
 */
#include "platform/tween/Ease.h"

#include <cmath>
#include <numbers>

namespace game::tween {

namespace {

constexpr double OVERSHOOT = 1.70158;  ///< the "back" curves go a tenth of the way beyond their start or end

double quad(double p) {
    return p * p;
}
double cubic(double p) {
    return p * p * p;
}
double quart(double p) {
    return p * p * p * p;
}
double sine(double p) {
    return 1 - std::cos(p * std::numbers::pi / 2);
}
double back(double p) {
    return p * p * ((OVERSHOOT + 1) * p - OVERSHOOT);
}
/// The first half of an "in-out" curve. It overshoots further, because it covers only half of the way.
double backInOut(double p) {
    // inOut() halves the curve, so the dip of about 0.2 that this factor gives becomes a tenth
    // again.
    constexpr double FURTHER = OVERSHOOT * 1.525;
    return p * p * ((FURTHER + 1) * p - FURTHER);
}

using Curve = double (*)(double);

double out(Curve curve, double p) {
    // Turned by half a turn: quad at 0.25 gives 1 - 0.75 * 0.75 = 0.4375.
    return 1 - curve(1 - p);
}
double inOut(Curve curve, double p) {
    // Both halves meet at 0.5; quad at 0.75 gives 1 - 0.25 / 2 = 0.875.
    return p < 0.5 ? curve(2 * p) / 2 : 1 - curve(2 - 2 * p) / 2;
}

}  // namespace

double eased(Ease ease, double p) {
    // Clamps, so no curve sees progress outside 0 to 1.
    if (p <= 0 || p >= 1) {
        return p >= 1 ? 1 : 0;
    }
    switch (ease) {
        case Ease::Linear:
            return p;
        case Ease::QuadIn:
            return quad(p);
        case Ease::QuadOut:
            return out(quad, p);
        case Ease::QuadInOut:
            return inOut(quad, p);
        case Ease::CubicIn:
            return cubic(p);
        case Ease::CubicOut:
            return out(cubic, p);
        case Ease::CubicInOut:
            return inOut(cubic, p);
        case Ease::QuartIn:
            return quart(p);
        case Ease::QuartOut:
            return out(quart, p);
        case Ease::SineIn:
            return sine(p);
        case Ease::SineOut:
            return out(sine, p);
        case Ease::SineInOut:
            return inOut(sine, p);
        case Ease::BackIn:
            return back(p);
        case Ease::BackOut:
            return out(back, p);
        case Ease::BackInOut:
            return inOut(backInOut, p);
    }
    // Reached only by a value that is no enumerator.
    return p;
}

}  // namespace game::tween
