#pragma once

#include <string>
#include <vector>

#include "display/tree/Event.h"
#include "platform/events/EventDispatcher.h"
#include "platform/tween/IAnimatable.h"
#include "shell/states/IStateManager.h"

namespace game::flow {

/// Measures how long the player hasn't touched the screen, and tells the current state and its own listeners when the
/// player has been idle for long enough and when they are back. No time is counted while no state is active.
class DowntimeController : public Object, public tween::IAnimatable {
public:
    using Callback = Delegate<void()>;

    static DowntimeController& getInstance();

    /// Starts watching the stage. A positive timeout replaces the 15 seconds after which the game counts as inactive.
    void initialise(shell::IStateManager& stateManager, float gameInactiveTimeout = 0);
    void dispose() override { leaveJuggler(); }

    /// `callbackInactive` is called once the player has been idle for more than `delay` seconds, `callbackActive` at
    /// the first activity from now on and at the first after each idle notice. Either may be empty.
    void addListener(Callback callbackActive, Callback callbackInactive, float delay);
    /// Removes the first listener that has one of the given callbacks.
    void removeListener(const Callback& callbackActive, const Callback& callbackInactive);

    bool isGameActive() const { return _isGameActive; }
    float getGameInactiveSeconds() const { return _timeGameInactive; }
    /// Sets the idle time that counts towards the current state's timeout.
    void resetStateTime(float newValue) { _timeStateInactive = newValue; }

    void advanceTime(float time) override;

private:
    struct DowntimeData {
        enum class Told { Nothing, Active, Inactive };

        Callback callbackActive;
        Callback callbackInactive;
        float delay;
        Told told = Told::Nothing;
    };

    void activityHandler(display::TouchEvent& event);
    void activityEventHandler(events::Event& /*event*/) { onActivity(); }
    void onActivity();
    void tellListeners(DowntimeData::Told news);

    shell::IStateManager* _stateManager = nullptr;
    float _gameGlobalTimeout = 15;
    bool _isGameActive = true;
    float _timeGameInactive = 0;
    float _timeStateInactive = 0;
    /// The state that `_stateTimeout` belongs to.
    std::string _lastStateName;
    float _stateTimeout = -1;
    bool _notifyStateOnActive = false;
    std::vector<DowntimeData> _listeners;
};

}  // namespace game::flow
