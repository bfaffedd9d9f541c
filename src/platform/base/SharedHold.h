#pragma once

#include "platform/base/Delegate.h"
#include "platform/base/Hold.h"

namespace game {

/// Something that is on for as long as anybody holds it, such as a lock or the wait screen.
class SharedHold {
public:
    bool isHeld() const { return !_share.expired(); }

    /// The callback runs if this Hold turns out to be the last one to end.
    Hold take(Delegate<void()> onLastRelease = {}) {
        Ref<Share> share = _share.lock();
        if (!share) {
            _share = share = std::make_shared<Share>();
        }
        return Hold([share, onLastRelease]() mutable {
            const bool isLast = share.use_count() == 1 && !share->isDropped;
            share.reset();
            if (isLast) {
                onLastRelease();
            }
        });
    }

    /// Ends all holds at once, without their callbacks. Releasing them later does nothing.
    void dropAll() {
        if (const Ref<Share> share = std::exchange(_share, {}).lock()) {
            share->isDropped = true;
        }
    }

private:
    struct Share {
        bool isDropped = false;
    };

    Weak<Share> _share;
};

}  // namespace game
