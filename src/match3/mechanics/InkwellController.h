#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Spills inkwells.
class InkwellController : public Object {
public:
    virtual void updateInkwellCount(bool /*force*/) {}
};

}  // namespace game::match3
