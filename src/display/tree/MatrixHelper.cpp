#include "display/tree/MatrixHelper.h"

#include <cmath>
#include <numbers>

namespace game::display {

namespace {

constexpr float QUARTER = std::numbers::pi_v<float> / 4;

/// The angle is 0 also if both sides are 0, which stands for a scale of 0.
float angle(float opposite, float adjacent) {
    return opposite == 0 ? 0 : std::atan(opposite / adjacent);
}

/// Calculates the length from the larger of the two sides, because the other may be close to 0.
float length(float opposite, float adjacent, float skew) {
    return std::abs(skew) < QUARTER ? adjacent / std::cos(skew) : opposite / std::sin(skew);
}

}  // namespace

void MatrixHelper::setMatrix(const Matrix& m) {
    const float skewX = angle(-m.c, m.d);
    const float skewY = angle(m.b, m.a);
    if (isEquivalent(skewX, skewY, 0.00001F)) {
        rotation = skewX;
    }
    scale = {length(m.b, m.a, skewY), length(-m.c, m.d, skewX)};
    translate = {m.tx, -m.ty};
}

}  // namespace game::display
