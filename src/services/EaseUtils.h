#pragma once

namespace game::services {

/// How far a movement is when n of its time has passed; both from 0 to 1. For what moves without a tween.
struct EaseUtils {
    EaseUtils() = delete;

    static constexpr float Power3easeIn(float n) { return n * n * n * n; }
    static constexpr float Power3easeOut(float n) { return 1 - Power3easeIn(n - 1); }
    static constexpr float CubicEaseIn(float n) { return n * n * n; }
    static constexpr float CubicEaseOut(float n) { return CubicEaseIn(n - 1) + 1; }
};

}  // namespace game::services
