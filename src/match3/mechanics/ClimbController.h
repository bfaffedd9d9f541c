#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Lets stones climb to their exits.
class ClimbController : public Object {
public:
    virtual void setupSource() {}
};

}  // namespace game::match3
