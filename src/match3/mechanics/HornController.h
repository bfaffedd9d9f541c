#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

/// Blows horns.
class HornController : public CycleStartEndMechanicBase {
public:
    virtual void updateHornCount(bool /*force*/) {}
};

}  // namespace game::match3
