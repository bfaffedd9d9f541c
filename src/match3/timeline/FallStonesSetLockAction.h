#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// Holds all stones where they are, or lets them fall again. Several may hold them at once: they fall when the last has
/// let go.
class FallStonesSetLockAction : public BaseAction {
public:
    explicit FallStonesSetLockAction(bool lock) : _lock(lock) {}

    bool lock() const { return _lock; }

private:
    bool _lock;
};

}  // namespace game::match3
