#pragma once

#include <stdexcept>

#include "display/tree/IAnimatable.h"

namespace game::app {

/// Fails in each frame, to try out what the game makes of that.
class AnimableError : public Object, public display::IAnimatable {
public:
    void advanceTime(float) override { throw std::runtime_error("an animatable that always fails"); }
};

}  // namespace game::app
