/*
 * Is driven by the Scenery's juggler once start has added it. Each advance calls the frame
 * listeners, then perhaps the once-a-second ones, and removes listeners last, so that ordinary
 * removals don't shift a list while it is being walked.
 */
#include "shell/Ticker.h"

#include <algorithm>
#include <cmath>

#include "display/tree/Scenery.h"
#include "platform/base/Log.h"

namespace game::shell {

namespace {

constexpr double SECOND = 1000;

}  // namespace

void Ticker::start() {
    display::Scenery::current->juggler.add(this);
}

void Ticker::add(Callbacks& callbacks, const Callback& callback) {
    if (std::ranges::find(callbacks, callback) == callbacks.end()) {
        callbacks.push_back(callback);
    }
}

Hold Ticker::listenSec1(const Callback& callback) {
    addListenerSec1(callback);
    // Forced, so the callback is gone as soon as the Hold ends, even in the middle of a tick.
    return Hold(this, [this, callback] { removeListener(callback, true); });
}

void Ticker::removeListener(const Callback& callback, bool force) {
    if (force) {
        doRemoveOne(callback);
    } else {
        _waitingToRemove.push_back(callback);
    }
}

void Ticker::advanceTime(float time) {
    _isUpdating = true;
    const float milliseconds = time * 1000;
    _milliseconds += milliseconds;
    callEach(milliseconds, _listeners);
    if (_milliseconds >= SECOND) {
        // Carries the remainder over: 990 ms plus a frame of 33 leaves 23. A frame of 2500 ms from
        // zero makes one call, not two, and leaves 500.
        _milliseconds = std::fmod(_milliseconds, SECOND);
        callEach(milliseconds, _listeners1sec);
    }
    _isUpdating = false;
    doRemove();
}

void Ticker::callEach(float milliseconds, const Callbacks& callbacks) {
    // Uses an index and reads the size anew each time, because a listener may change the list,
    // which would invalidate iterators.
    for (size_t i = 0; i < callbacks.size(); ++i) {
        log::contained("ticker", [&] { callbacks[i](milliseconds); });
    }
}

void Ticker::doRemove() {
    for (const Callback& callback : std::exchange(_waitingToRemove, {})) {
        doRemoveOne(callback);
    }
    // Listeners whose delegates are no longer alive are dropped here too, without a call to
    // removeListener.
    const auto isOver = [](const Callback& callback) { return !callback.isAlive(); };
    std::erase_if(_listeners, isOver);
    std::erase_if(_listeners1sec, isOver);
}

// Clears both lists, so a callback registered in each loses both.
void Ticker::doRemoveOne(const Callback& callback) {
    std::erase(_listeners, callback);
    std::erase(_listeners1sec, callback);
}

}  // namespace game::shell
