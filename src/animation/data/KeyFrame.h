#pragma once

#include <cmath>
#include <limits>
#include <optional>
#include <string>

#include "animation/data/BoneTransform.h"
#include "animation/data/ColorTransformLite.h"
#include "animation/data/CurveData.h"
#include "platform/base/Object.h"

namespace game::animation {

/// The easing after a key frame: 0 is linear, up to 1 eases out, down to -1 eases in, 2 both. With NO_TWEENING the pose
/// holds until the next frame.
constexpr float NO_TWEENING = std::numeric_limits<float>::quiet_NaN();

float getEaseValue(float progress, float easing);

/// What a bone and its slot do from one moment of an animation on. Times are milliseconds.
struct KeyFrame {
    int position = 0;
    int duration = 0;
    std::string action;          ///< the animation that the slot's child armature plays
    std::string event;           ///< the event dispatched to listeners
    Ref<const CurveData> curve;  ///< the curve towards the next frame, applied before any easing; null for linear

    BoneTransform transform;  ///< offset from the bone's rest transform
    Point pivot;              ///< shifts the slot's picture before any transform
    Point scaleOffset;        ///< added to the scales when tweening towards this frame
    float tweenEasing = NO_TWEENING;
    int tweenRotate = 0;  ///< which way round, and how often, the bone turns to the next frame; 0: the short way

    int displayIndex = 0;  ///< index into the slot's displays; -1: none
    std::optional<ColorTransformLite> color;
    float colorEasing = NO_TWEENING;

    /// The eased progress towards the next frame.
    float progressAt(int time, float easing) const;
    /// The difference to the next frame, and the bone's transform along it.
    BoneTransform distanceTo(const KeyFrame& next) const;
    BoneTransform transformAt(float progress, const BoneTransform& distance) const;
};

}  // namespace game::animation
