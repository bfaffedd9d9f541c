#pragma once

#include "platform/base/ClassInfo.h"
#include "platform/events/Event.h"

namespace game::match3 {

class BoardViews;

/// Lets the board show after a while what the player could do, or no longer.
class InteractionCommand : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void activateHints();
    void deactivateHints();
    void lockHints();
    /// The event may carry the seconds until the next hint. Then friends still don't help.
    void unlockHints();

private:
    events::Event* _event = nullptr;
    BoardViews* _views = nullptr;
};

}  // namespace game::match3
