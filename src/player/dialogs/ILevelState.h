#pragma once

#include "platform/base/Object.h"

namespace game::player {

/// What the dialogs of a level may ask of the state that plays it. They hold it weakly, because a dialog can outlive
/// the level.
class ILevelState {
public:
    virtual ~ILevelState() = default;

    virtual int getLevel() const = 0;
    /// Leaves for the next level, the farm or the map.
    virtual void finishState() = 0;
    virtual void replayState() = 0;
    /// Ends the level's lesson, if it has one.
    virtual void tutorialFinish() {}
};

}  // namespace game::player
