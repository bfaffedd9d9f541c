#pragma once

#include "platform/base/Object.h"

namespace game::animation {

class FastArmature;

/// An animation, recorded frame by frame, to be shown by many figures without moving any bones.
class BaseAnimationCache : public Object {
public:
    /// The figure as it is now.
    virtual void addFrame(FastArmature& generator) = 0;
};

}  // namespace game::animation
