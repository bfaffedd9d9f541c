#pragma once

#include "animation/data/SkeletalData.h"

namespace game::animation {

/// What is left to do once a skeleton file is read, so that playing it is simple.
struct SkeletonDataUtil {
    SkeletonDataUtil() = delete;

    /// What a frame has that leaves its easing to the animation.
    static constexpr float UNSET_EASING = 10;

    /// What an animation says about the tweening between its frames.
    struct Easing {
        float ofAll = NO_TWEENING;
        bool isAutomatic = true;
    };

    /// Gives each frame the easings that it has in the end. Nothing tweens from or to a hidden display.
    static void settleEasings(AnimationData& animation, const Easing& easing);

    /// Sorts the bones, turns frames into milliseconds, and makes all transforms relative to those of the parents where
    /// they are global. Throws std::runtime_error where something is wrong with the whole.
    static void finish(SkeletalData& skeleton, int frameRate, bool isGlobal);
};

}  // namespace game::animation
