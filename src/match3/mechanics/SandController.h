#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Spreads sand.
class SandController : public Object {
public:
    virtual void updateSandCount(bool /*force*/, bool /*onInitialise*/) {}
};

}  // namespace game::match3
