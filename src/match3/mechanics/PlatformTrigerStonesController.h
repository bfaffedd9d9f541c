#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Sets platforms off by buttons and levers.
class PlatformTrigerStonesController : public Object {
public:
    virtual void setupSource() {}
};

}  // namespace game::match3
