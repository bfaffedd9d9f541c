#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Carries stones along conveyors.
class ConveyorController : public Object {
public:
    virtual void setupSource() {}
};

}  // namespace game::match3
