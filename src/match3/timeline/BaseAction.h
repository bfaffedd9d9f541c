#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class ActionsFactory;

/// Something that happens in a level at its time: made, given to the GameTimeline and run once.
class BaseAction : public Object {
public:
    /// It is queued, or about to run at once.
    virtual void added() {}
    virtual void execute() {}

    /// Seconds by which it comes later than it was queued for.
    virtual float offset() const { return 0; }
    /// Only there to be seen: boards that nobody looks at leave it out.
    virtual bool isView() const { return false; }
    /// The cycle doesn't end while it waits.
    virtual bool lockCycle() const { return true; }
    /// The timeline isn't empty while it waits.
    virtual bool includeInTimelineCount() const { return true; }
    /// When it comes from inside another action it may run there, and not after those that are queued for the frame.
    virtual bool allowExecuteImmidiately() const { return false; }

    /// Gives it the rest of the level to work with, once and before anything else is asked.
    void init(ActionsFactory* actionsFactory) {
        factory = actionsFactory;
        initComplete();
    }
    bool inited() const { return factory; }

protected:
    virtual void initComplete() {}

    ActionsFactory* factory = nullptr;
};

/// Holds the cycle for as long as it waits.
class EmptyAction : public BaseAction {};

}  // namespace game::match3
