#pragma once

#include "platform/base/Object.h"

namespace game::animation {

class FastArmature;

/// An animation, recorded frame by frame, to be shown by many armatures without moving any bones.
class BaseAnimationCache : public Object {
public:
    /// Records the generator's current pose as the next frame.
    virtual void addFrame(FastArmature& generator) = 0;
};

}  // namespace game::animation
