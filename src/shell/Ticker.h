#pragma once

#include <vector>

#include "platform/base/Delegate.h"
#include "platform/base/Hold.h"
#include "platform/context/AppContext.h"
#include "platform/tween/IAnimatable.h"

namespace game::shell {

/// Calls its listeners in each frame, or about once a second. Its time follows the game speed.
class Ticker : public Object, public tween::IAnimatable {
public:
    /// Receives the frame's duration in milliseconds; so do the once-a-second listeners.
    using Callback = Delegate<void(float milliseconds)>;

    /// The running game's instance.
    static Ticker& getInstance() { return context::AppContext::get<Ticker>(); }

    void start();
    void stop() { leaveJuggler(); }

    /// Adding the same listener again changes nothing. A listener added from another's call is called in the same tick.
    void addListener(const Callback& callback) { add(_listeners, callback); }
    void addListenerSec1(const Callback& callback) { add(_listeners1sec, callback); }
    /// Adds a once-a-second listener until the Hold ends.
    Hold listenSec1(const Callback& callback);

    /// Removes a listener of either kind. With `force` it is removed at once; if that happens in a listener's call, the
    /// next listener is skipped in this tick. Otherwise it is removed after the current tick, or after the next one if
    /// none is running.
    void removeListener(const Callback& callback, bool force = false);

    bool isUpdating() const { return _isUpdating; }

    void advanceTime(float time) override;

private:
    using Callbacks = std::vector<Callback>;

    static void add(Callbacks& callbacks, const Callback& callback);
    static void callEach(float milliseconds, const Callbacks& callbacks);
    void doRemove();
    void doRemoveOne(const Callback& callback);

    Callbacks _listeners1sec;
    Callbacks _listeners;
    Callbacks _waitingToRemove;
    double _milliseconds = 0;  // elapsed in the current second
    bool _isUpdating = false;
};

}  // namespace game::shell
