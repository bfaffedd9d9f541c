#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// Holds all stones where they are, or lets them fall again. Several may hold them at once: they fall when the last has
/// let go. On levels in the old mode, where falls have their own phase, it does nothing.
class FallStonesSetLockAction : public BaseAction {
public:
    explicit FallStonesSetLockAction(bool lock) : _lock(lock) {}

    bool lock() const { return _lock; }

    void execute() override;

private:
    bool _lock;
};

/// Resets the cached fall directions after the board has changed its shape.
class ResetFallDirectionsCacheAction : public BaseAction {
public:
    void execute() override;
};

}  // namespace game::match3
