#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class ActionsFactory;

/// Something that happens in a level at a given time: it is created, added to the GameTimeline and run once.
class BaseAction : public Object {
public:
    /// Called when the action is queued, or is about to run at once.
    virtual void added() {}
    virtual void execute() {}

    /// An extra delay in seconds, added to the time it was queued for.
    virtual float offset() const { return 0; }
    /// Whether the action is purely visual; headless boards skip it.
    virtual bool isView() const { return false; }
    /// Whether the cycle can't end while the action is queued.
    virtual bool lockCycle() const { return true; }
    /// Whether the timeline counts as not empty while the action is queued.
    virtual bool includeInTimelineCount() const { return true; }
    /// Whether the action, when added from inside another action, may run at once rather than after those queued for
    /// the frame.
    virtual bool allowExecuteImmidiately() const { return false; }

    /// Gives the action access to the level; called once, before any other method.
    void init(ActionsFactory* actionsFactory) {
        factory = actionsFactory;
        initComplete();
    }
    bool inited() const { return factory; }

protected:
    virtual void initComplete() {}

    ActionsFactory* factory = nullptr;
};

/// Does nothing but keep the cycle open while it is queued.
class EmptyAction : public BaseAction {};

}  // namespace game::match3
