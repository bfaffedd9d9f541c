#pragma once

namespace game::animation {

/// What a picture's colours are multiplied with. Values beyond 0 and 1 may come from a movement that overshoots; they
/// are cut off when it is drawn.
struct ColorTransformLite {
    float alphaMultiplier = 1;
    float redMultiplier = 1;
    float greenMultiplier = 1;
    float blueMultiplier = 1;

    friend bool operator==(const ColorTransformLite&, const ColorTransformLite&) = default;
};

}  // namespace game::animation
