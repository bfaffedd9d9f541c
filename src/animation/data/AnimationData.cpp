/*
 * Looks up a bone's timeline by name and works out its transform at a given time by blending
 * between neighbouring key frames.
 */
#include "animation/data/AnimationData.h"

#include <algorithm>

namespace game::animation {

BoneTransform BoneTimeline::transformAt(int time) const {
    // The frames must be sorted by position. With frames at 0, 100 and 200, time 100 finds the one
    // at 200 as the next, so the frame at 100 already counts.
    const auto after = std::ranges::upper_bound(frames, time, {}, &KeyFrame::position);
    const KeyFrame& frame = after == frames.begin() ? frames.front() : *(after - 1);
    if (after == frames.end() || std::isnan(frame.tweenEasing)) {
        return frame.transform;
    }
    return frame.transformAt(frame.progressAt(time, frame.tweenEasing), frame.distanceTo(*after));
}

const BoneTimeline* AnimationData::getTimeline(std::string_view boneName) const {
    const auto found = std::ranges::find(timelines, boneName, &BoneTimeline::name);
    return found == timelines.end() ? nullptr : &*found;
}

}  // namespace game::animation
