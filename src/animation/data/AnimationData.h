#pragma once

#include <vector>

#include "animation/data/KeyFrame.h"

namespace game::animation {

/// One bone's part in an animation, and that of the slot with the same name.
struct BoneTimeline {
    std::string name;
    float scale = 1;               ///< its duration relative to the animation's
    float offset = 0;              ///< its start, as a fraction of its duration
    std::vector<KeyFrame> frames;  ///< at least one

    /// The bone's offset from its rest transform at a time.
    BoneTransform transformAt(int time) const;
};

struct AnimationData {
    std::string name;
    int frameRate = 0;
    int duration = 0;    ///< milliseconds
    float fadeTime = 0;  ///< seconds
    float scale = 1;     ///< stretches the duration given by the frames
    int playTimes = 1;   ///< 0: forever
    std::vector<BoneTimeline> timelines;
    /// The animation's own key frames, of which only the times, events and actions count. See
    /// BaseAnimationState::updateMainTimeline().
    std::vector<KeyFrame> frames;

    /// Null for a bone that the animation hides.
    const BoneTimeline* getTimeline(std::string_view boneName) const;
};

}  // namespace game::animation
