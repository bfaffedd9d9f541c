#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

/// Lets ghosts appear.
class GhostController : public CycleStartEndMechanicBase {
public:
    virtual void startLevelPlaceGhosts() {}
};

}  // namespace game::match3
