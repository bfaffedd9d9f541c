// Delayed calls.
#pragma once

#include <tuple>

#include "platform/tween/Tween.h"

namespace game::tween {

/// One pending call, whatever its arguments.
class PendingCall : public Animation {
public:
    using Animation::Animation;

protected:
    virtual void call() = 0;

private:
    void show(int pass, double progress, Events events) override;
};

template <class... Parameters>
class PendingCallTo : public PendingCall {
public:
    template <class... Arguments>
    explicit PendingCallTo(const Delegate<void(Parameters...)>& callback, Arguments&&... arguments)
        : PendingCall(callback.owner().get(), 0, Ease::Linear),
          _callback(callback),
          _arguments(std::forward<Arguments>(arguments)...) {}

    bool isTo(const Delegate<void(Parameters...)>& callback) const { return _callback == callback; }
    bool isOfUse() const override { return _callback.isAlive(); }

private:
    void call() override { std::apply(_callback, _arguments); }

    Delegate<void(Parameters...)> _callback;
    std::tuple<std::decay_t<Parameters>...> _arguments;
};

/// Each call happens once, on the clock of the tweens; after 0 seconds, in the next update. Its arguments are copied
/// when it is scheduled. It is cancelled when its owner is destroyed.
class Delayed {
public:
    template <class... Parameters, class... Arguments>
    static Tween call(double seconds, const Delegate<void(Parameters...)>& callback, Arguments&&... arguments) {
        return start(seconds,
                     std::make_shared<PendingCallTo<Parameters...>>(callback, std::forward<Arguments>(arguments)...));
    }
    template <class T, class Owner, class... Parameters, class... Arguments>
    static Tween call(double seconds, T* owner, void (Owner::*method)(Parameters...), Arguments&&... arguments) {
        return call(seconds, Delegate<void(Parameters...)>(owner, method), std::forward<Arguments>(arguments)...);
    }
    template <class T, std::invocable Closure>
    static Tween call(double seconds, T* owner, Closure closure) {
        return call(seconds, Callback::closure(owner, std::move(closure)));
    }

    /// Cancels all pending calls to an equal callback, whatever their arguments.
    template <class... Parameters>
    static void killCallsTo(const Delegate<void(Parameters...)>& callback) {
        for (const Ref<Animation>& animation : Animation::of(callback.owner().get())) {
            const auto* pending = dynamic_cast<const PendingCallTo<Parameters...>*>(animation.get());
            if (pending && pending->isTo(callback)) {
                animation->kill();
            }
        }
    }
    template <class T, class Owner, class... Parameters>
    static void killCallsTo(T* owner, void (Owner::*method)(Parameters...)) {
        killCallsTo(Delegate<void(Parameters...)>(owner, method));
    }

private:
    static Tween start(double seconds, const Ref<PendingCall>& call);
};

}  // namespace game::tween
