#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Moves platforms and what lies on them.
class PlatformController : public Object {
public:
    virtual void setupSource() {}
};

}  // namespace game::match3
