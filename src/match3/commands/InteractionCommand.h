#pragma once

#include "platform/base/ClassInfo.h"
#include "platform/events/Event.h"

namespace game::match3 {

class BoardViews;

/// Enables or disables the hints that the board shows after a while.
class InteractionCommand : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void activateHints();
    void deactivateHints();
    void lockHints();
    /// The event may carry the seconds until the next hint; in that case the friends' help stays off.
    void unlockHints();

private:
    events::Event* _event = nullptr;
    BoardViews* _views = nullptr;
};

}  // namespace game::match3
