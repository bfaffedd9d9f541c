#pragma once

#include "platform/base/Object.h"

namespace game::context {
class Injector;
}
namespace game::match3 {
class LevelCounter;
struct DataSources;
}  // namespace game::match3

namespace game::player {

/// What the dialogs of a level may ask of the state that plays it. They hold it weakly, because a dialog can outlive
/// the level. The level's events travel on the application's shared dispatcher.
class ILevelState {
public:
    virtual ~ILevelState() = default;

    /// The current state, if it plays a level; otherwise null.
    static ILevelState* current();

    virtual int getLevel() const = 0;
    /// The parsed level file.
    virtual const match3::DataSources& dataSources() const = 0;
    /// The injector of the level's context; null before the level is built and after the state has stopped.
    virtual context::Injector* injector() const = 0;
    /// Null whenever injector() is.
    match3::LevelCounter* getCounter() const;
    /// Whether a recorded attempt is being played again. Its result must not reach the player's record.
    virtual bool isReplay() const { return false; }
    /// Whether the goals are reached, also while the last move's cascade and the bonus after it still run.
    virtual bool isWon() const { return false; }

    /// Leaves for the farm or the map.
    virtual void finishState() = 0;
    /// Starts the same level anew.
    virtual void replayState() = 0;
    /// Ends the level's lesson, if it has one.
    virtual void tutorialFinish() {}
};

}  // namespace game::player
