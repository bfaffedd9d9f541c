/*
 * A pending call is an animation without duration: after the delay its first step is also its last
 * and makes the call, unless events are silent.
 */
#include "platform/tween/Delayed.h"

#include "platform/tween/Tweens.h"

namespace game::tween {

void PendingCall::show(int, double, Events events) {
    if (events == Events::Told) {
        call();
    }
}

Tween Delayed::start(double seconds, const Ref<PendingCall>& call) {
    call->delay = seconds;
    Tweens::start(call);
    return Tween(call);
}

}  // namespace game::tween
