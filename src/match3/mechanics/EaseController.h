#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Lets an ease act from its move on.
class EaseController : public Object {
public:
    virtual void initialize() {}
};

}  // namespace game::match3
