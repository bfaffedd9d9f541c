#pragma once

#include <vector>

#include "platform/base/Delegate.h"
#include "platform/context/AppContext.h"
#include "platform/tween/IAnimatable.h"

namespace game::shell {

/// Calls whoever asked for it in each frame, or about once a second. Its time runs as fast as the game's.
class Ticker : public Object, public tween::IAnimatable {
public:
    /// Is given the milliseconds that the frame took, also once a second.
    using Callback = Delegate<void(float milliseconds)>;

    /// The one of the running game.
    static Ticker& getInstance() { return context::AppContext::get<Ticker>(); }

    void start();
    void stop() { leaveJuggler(); }

    /// Adding the same one again changes nothing. One that is added from another's call is called in the same tick.
    void addListener(const Callback& callback) { add(_listeners, callback); }
    void addListenerSec1(const Callback& callback) { add(_listeners1sec, callback); }

    /// Of either kind. By force it is gone at once; done from a listener's call, the next one is then left out in this
    /// tick. Else it goes after this tick, or the next one when none is under way.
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
    double _milliseconds = 0;  // of the second under way
    bool _isUpdating = false;
};

}  // namespace game::shell
