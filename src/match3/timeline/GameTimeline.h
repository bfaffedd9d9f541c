#pragma once

#include "match3/timeline/BaseAction.h"
#include "platform/base/Log.h"

namespace game::match3 {

/// Lets everything in a level happen at its time.
class GameTimeline : public Object {
public:
    /// So many seconds from now.
    virtual void addAction(const Ref<BaseAction>&, float /*offset*/) { notBuiltYet("actions in a level"); }

    /// Seconds that the level has played, the same in every replay.
    virtual float getTime() const { return 0; }

    /// A cycle is all that follows from one move. What began it is its mode: 4 stands for the bonus at a level's end.
    virtual bool cycleStarted() const { return false; }
    virtual void startCycle(int /*mode*/) { notBuiltYet("move cycles"); }
};

}  // namespace game::match3
