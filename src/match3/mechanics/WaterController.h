#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Spreads water.
class WaterController : public Object {
public:
    virtual void updateWaterCount(bool /*force*/, bool /*onInitialise*/) {}
};

}  // namespace game::match3
