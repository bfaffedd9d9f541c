#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Lets ghosts appear.
class GhostController : public Object {
public:
    virtual void startLevelPlaceGhosts() {}
};

}  // namespace game::match3
