#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Sends stones along their roads.
class MotionController : public Object {
public:
    virtual void setupSource() {}
};

}  // namespace game::match3
