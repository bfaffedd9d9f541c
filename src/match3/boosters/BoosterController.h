#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Applies the boosters that the player picks during a level.
class BoosterController : public Object {
public:
    /// Whether one is in use, and waits for its target.
    virtual bool isHandler() const { return false; }
    /// The player has picked one and doesn't use it.
    virtual void useCancel() {}
};

}  // namespace game::match3
