#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Blows horns.
class HornController : public Object {
public:
    virtual void updateHornCount(bool /*force*/) {}
};

}  // namespace game::match3
