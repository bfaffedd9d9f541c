#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Keeps stones from being swapped across walls.
class SwapblockController : public Object {
public:
    virtual void setupSource() {}
};

}  // namespace game::match3
