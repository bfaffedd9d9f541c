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

/// How a movement goes on from a key frame: 0 evenly, up to 1 ending slowly, down to -1 starting slowly, 2 both.
/// Without tweening it stays until the next frame.
constexpr float NO_TWEENING = std::numeric_limits<float>::quiet_NaN();

float getEaseValue(float progress, float easing);

/// What a bone and its slot do from one moment of an animation on. Times are milliseconds.
struct KeyFrame {
    int position = 0;
    int duration = 0;
    std::string action;          ///< the animation that a figure in the slot plays
    std::string event;           ///< what listeners are told
    Ref<const CurveData> curve;  ///< how the way to the next frame is spread, before any easing; null for evenly

    BoneTransform transform;  ///< beside the bone's own one
    Point pivot;              ///< where the slot's picture is moved to, before all else
    Point scaleOffset;        ///< added to the scales on the way here
    float tweenEasing = NO_TWEENING;
    int tweenRotate = 0;  ///< which way round, and how often, the bone turns to the next frame; 0: the short way

    int displayIndex = 0;  ///< of the slot's displays; -1: none
    std::optional<ColorTransformLite> color;
    float colorEasing = NO_TWEENING;

    /// How much of the way to the next frame is done.
    float progressAt(int time, float easing) const;
    /// The way itself, and where the bone is on it.
    BoneTransform distanceTo(const KeyFrame& next) const;
    BoneTransform transformAt(float progress, const BoneTransform& distance) const;
};

}  // namespace game::animation
