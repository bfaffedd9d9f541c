#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

/// Lets stones climb to their exits.
class ClimbController : public CycleStartEndMechanicBase {
public:
    virtual void setupSource() {}
};

}  // namespace game::match3
