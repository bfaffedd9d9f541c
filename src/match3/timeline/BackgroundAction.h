#pragma once

#include "match3/timeline/BaseAction.h"
#include "platform/base/Delegate.h"

namespace game::match3 {

/// A call at a time of the level that no cycle waits for, and that doesn't count as something going on.
class BackgroundAction : public BaseAction {
public:
    explicit BackgroundAction(Delegate<void()> step) : _step(std::move(step)) {}

    void execute() override { _step(); }
    bool lockCycle() const override { return false; }
    bool includeInTimelineCount() const override { return false; }

private:
    Delegate<void()> _step;
};

}  // namespace game::match3
