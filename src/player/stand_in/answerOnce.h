// Guards the game against an outside service that answers twice, or never.
#pragma once

#include <memory>
#include <utility>

#include "platform/base/Delegate.h"
#include "platform/tween/Delayed.h"

namespace game::player {

/// Seconds that the game waits for a service that works in the background, and for one that shows the player a box.
constexpr double SERVICE_TIMEOUT = 30;
constexpr double SERVICE_BOX_TIMEOUT = 180;

/// Returns the callback to give to the service. `done` runs exactly once, unless `owner` ends first: with the service's
/// first answer or, when that hasn't come in time, with a default-constructed `Answer`.
template <class Answer, class Function>
Delegate<void(const Answer&)> answerOnce(Object* owner, double timeoutSeconds, Function done) {
    const auto isAnswered = std::make_shared<bool>(false);
    const auto once = Delegate<void(const Answer&)>::closure(owner, [isAnswered, done](const Answer& answer) {
        if (!std::exchange(*isAnswered, true)) {
            done(answer);
        }
    });
    tween::Delayed::call(timeoutSeconds, once, Answer());
    return once;
}

}  // namespace game::player
