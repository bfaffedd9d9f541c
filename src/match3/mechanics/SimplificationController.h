#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Gives a player who keeps losing the level what its file promises.
class SimplificationController : public Object {
public:
    virtual void setupSource() {}
};

}  // namespace game::match3
