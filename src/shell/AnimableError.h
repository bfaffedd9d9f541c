#pragma once

#include <stdexcept>

#include "platform/tween/IAnimatable.h"

namespace game::shell {

/// Fails in each frame, to try out what the game makes of that.
class AnimableError : public Object, public tween::IAnimatable {
public:
    void advanceTime(float) override { throw std::runtime_error("an animatable that always fails"); }
};

}  // namespace game::shell
