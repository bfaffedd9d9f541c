#pragma once

#include "animation/data/ColorTransformLite.h"
#include "platform/geom/Matrix.h"

namespace game::animation {

/// What a slot shows in one frame of a recorded animation.
struct SlotFrameCache {
    Matrix globalTransformMatrix;
    ColorTransformLite colorTransform;
    int displayIndex = -1;
};

}  // namespace game::animation
