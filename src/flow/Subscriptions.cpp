/*
 * Ties callbacks to a phase token that they only observe weakly. Replacing the token silences all
 * earlier callbacks at once.
 */
#include "flow/Subscriptions.h"

#include "platform/tween/Delayed.h"

namespace game::flow {

Delegate<void()> Subscriptions::callback(std::function<void()> step) {
    return Delegate<void()>::closure(&_owner, [phase = Weak<bool>(_phase), step = std::move(step)] {
        if (!phase.expired()) {
            step();
        }
    });
}

tween::Tween Subscriptions::after(double seconds, std::function<void()> step) {
    tween::Tween call = tween::Delayed::call(seconds, callback(std::move(step)));
    hold(Hold([call]() mutable { call.kill(); }));
    return call;
}

void Subscriptions::clear() {
    // The token is replaced before the Holds are released, so a callback that a release sets off
    // finds its phase expired.
    _phase = std::make_shared<bool>();
    std::exchange(_holds, {}).clear();
}

}  // namespace game::flow
