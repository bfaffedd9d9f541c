#pragma once

#include "platform/base/Delegate.h"
#include "platform/base/Object.h"

namespace game::flow {

/// What the player sees while a state loads. Each of its three steps calls back when it is done; by default at once.
class ILoadView : public Object {
public:
    using Done = Delegate<void()>;

    /// Before the first task.
    virtual void startView(const Done& onComplete) { onComplete(); }
    /// After the last task, before the switch.
    virtual void preStateView(const Done& onComplete) { onComplete(); }
    /// After the switch, before the new state starts.
    virtual void endView(const Done& onComplete) { onComplete(); }

    virtual void updateProgress(int /*percent*/) {}
    /// The load was abandoned.
    virtual void killView() {}
};

}  // namespace game::flow
