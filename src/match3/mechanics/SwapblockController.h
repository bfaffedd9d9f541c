#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

/// Keeps stones from being swapped across walls.
class SwapblockController : public CycleStartEndMechanicBase {
public:
    virtual void setupSource() {}
};

}  // namespace game::match3
