#pragma once

#include "animation/data/SkeletalData.h"

namespace game::animation {

/// Post-processes a skeleton after reading, so that playback is simple.
struct SkeletonDataUtil {
    SkeletonDataUtil() = delete;

    /// Marks a frame that takes its easing from the animation.
    static constexpr float UNSET_EASING = 10;

    /// An animation's own settings for tweening between its frames.
    struct Easing {
        float ofAll = NO_TWEENING;
        bool isAutomatic = true;
    };

    /// Resolves the final easings of each frame. Nothing tweens from or to a hidden display.
    static void settleEasings(AnimationData& animation, const Easing& easing);

    /// Sorts the bones, turns frames into milliseconds, and makes all transforms relative to those of the parents where
    /// they are global. Throws std::runtime_error if the skeleton is inconsistent.
    static void finish(SkeletalData& skeleton, int frameRate, bool isGlobal);
};

}  // namespace game::animation
