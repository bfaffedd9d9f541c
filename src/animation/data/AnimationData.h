#pragma once

#include <vector>

#include "animation/data/KeyFrame.h"

namespace game::animation {

/// One bone's part in an animation, and that of the slot with the same name.
struct BoneTimeline {
    std::string name;
    float scale = 1;               ///< how much longer it takes than the animation
    float offset = 0;              ///< where it begins, as a part of its whole
    std::vector<KeyFrame> frames;  ///< at least one

    /// Where the bone is at a moment, beside its own transform.
    BoneTransform transformAt(int time) const;
};

struct AnimationData {
    std::string name;
    int frameRate = 0;
    int duration = 0;    ///< milliseconds
    float fadeTime = 0;  ///< seconds
    float scale = 1;     ///< how much slower it plays than its frames say
    int playTimes = 1;   ///< 0: without end
    std::vector<BoneTimeline> timelines;

    /// Null for a bone that the animation hides.
    const BoneTimeline* getTimeline(std::string_view boneName) const;
};

}  // namespace game::animation
