#pragma once

#include "platform/base/Log.h"
#include "platform/base/Object.h"

namespace game::match3 {

/// Applies the boosters that the player picks during a level.
class BoosterController : public Object {
public:
    /// Whether a booster is active and waiting for its target.
    virtual bool isHandler() const { return false; }
    /// Cancels the booster that the player picked.
    virtual void useCancel() {}
    /// The cycle that starts next is not that of a booster.
    virtual void disableActivateIteartion() {}

    /// Announced on the level's dispatcher when the start boosters have been written off.
    static constexpr const char* APPLY_START_BOOSTERS = "applyStartBoosters";
    /// Writes off the start boosters that were put on the board.
    virtual void useStartBoosters() { notBuiltYet("writing off start boosters"); }
};

}  // namespace game::match3
