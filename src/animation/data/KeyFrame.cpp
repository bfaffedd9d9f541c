/*
 * Works out how far a tween has come and where the bone is by then. progressAt() gives the eased
 * share, distanceTo() the full difference to the next frame, and transformAt() adds that share of
 * the difference to the frame's own transform.
 */
#include "animation/data/KeyFrame.h"

#include <numbers>

namespace game::animation {

float getEaseValue(float progress, float easing) {
    // A share of 0 leaves progress linear and 1 eases it fully. Progress 0.5 with easing 1 gives
    // 0.75, with easing 0.5 gives 0.625.
    const auto blend = [progress](float eased, float share) { return progress + (eased - progress) * share; };
    if (easing > 1) {
        return blend(0.5F * (1 - std::cos(std::numbers::pi_v<float> * progress)), easing - 1);
    }
    if (easing > 0) {
        return blend(1 - (1 - progress) * (1 - progress), easing);
    }
    // NO_TWEENING fails each comparison and ends up linear here, so a caller that wants the pose
    // to hold must test for it first.
    return easing < 0 ? blend(progress * progress, -easing) : progress;
}

float KeyFrame::progressAt(int time, float easing) const {
    if (duration <= 0) {
        return 0;
    }
    const float share = std::min(static_cast<float>(time - position) / static_cast<float>(duration), 1.0F);
    return getEaseValue(curve ? curve->getValueByProgress(share) : share, easing);
}

BoneTransform KeyFrame::transformAt(float progress, const BoneTransform& distance) const {
    // Scales are added here, not multiplied as in BoneTransform::add(): halfway from scale 1 to 3
    // the distance is 2 and the result 2.
    return {transform.x + progress * distance.x,           transform.y + progress * distance.y,
            transform.skewX + progress * distance.skewX,   transform.skewY + progress * distance.skewY,
            transform.scaleX + progress * distance.scaleX, transform.scaleY + progress * distance.scaleY};
}

BoneTransform KeyFrame::distanceTo(const KeyFrame& next) const {
    const BoneTransform& there = next.transform;
    return {there.x - transform.x,
            there.y - transform.y,
            there.skewX - transform.skewX,
            there.skewY - transform.skewY,
            there.scaleX - transform.scaleX + next.scaleOffset.x,
            there.scaleY - transform.scaleY + next.scaleOffset.y};
}

}  // namespace game::animation
