#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Leads wolves to their prey.
class WolfController : public Object {
public:
    virtual void setupSource() {}
};

}  // namespace game::match3
