#pragma once

namespace game::animation {

/// Multipliers for a picture's colour channels. An overshooting tween may leave the range 0..1; the values are clamped
/// when drawn.
struct ColorTransformLite {
    float alphaMultiplier = 1;
    float redMultiplier = 1;
    float greenMultiplier = 1;
    float blueMultiplier = 1;

    friend bool operator==(const ColorTransformLite&, const ColorTransformLite&) = default;
};

}  // namespace game::animation
