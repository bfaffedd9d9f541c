#pragma once

#include <stdexcept>

#include "platform/tween/IAnimatable.h"

namespace game::shell {

/// Throws in each frame, to test the game's error handling.
class AnimableError : public Object, public tween::IAnimatable {
public:
    void advanceTime(float) override { throw std::runtime_error("an animatable that always fails"); }
};

}  // namespace game::shell
