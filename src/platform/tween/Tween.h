// Tweens: numeric properties of an object that change over time.
#pragma once

#include <type_traits>
#include <vector>

#include "platform/tween/Animation.h"
#include "platform/tween/Property.h"

namespace game::tween {

inline constexpr int FOREVER = -1;

/// A tween from to(), a call from Delayed::call(), or a Timeline. The first two begin in the next update, so they can
/// still be configured.
///
/// This is a handle: copies name the same tween, which runs on when there are none. Calls on an empty one do nothing. A
/// tween ends with its target, and a callback with its owner; it keeps neither alive.
class Tween {
public:
    Tween() = default;
    explicit Tween(Ref<Animation> animation) : _animation(std::move(animation)) {}

    Tween& delay(double seconds) { return set(&Animation::delay, seconds); }
    Tween& ease(Ease ease) { return set(&Animation::ease, ease); }
    /// How often it runs again after the first time; or FOREVER.
    Tween& repeat(int times) { return set(&Animation::repeats, times); }
    /// Every second pass runs backwards.
    Tween& yoyo() { return set(&Animation::yoyo, true); }

    /// Callbacks: each takes an owner and a method, or a closure that is dropped with the owner. The update callback
    /// follows each change.
    template <class Owner, class Function>
    Tween& onStart(Owner* owner, Function function) {
        return set(&Animation::onStart, callback(owner, std::move(function)));
    }
    template <class Owner, class Function>
    Tween& onUpdate(Owner* owner, Function function) {
        return set(&Animation::onUpdate, callback(owner, std::move(function)));
    }
    template <class Owner, class Function>
    Tween& onComplete(Owner* owner, Function function) {
        return set(&Animation::onComplete, callback(owner, std::move(function)));
    }
    Tween& onStart(Callback callback) { return set(&Animation::onStart, std::move(callback)); }
    Tween& onUpdate(Callback callback) { return set(&Animation::onUpdate, std::move(callback)); }
    Tween& onComplete(Callback callback) { return set(&Animation::onComplete, std::move(callback)); }

    /// For a target that nobody else holds, such as a helper that moves another object: it lives until the tween ends.
    Tween& keep(Ref<Object> object) { return set(&Animation::kept, std::move(object)); }

    /// Starts a timeline.
    void play();
    /// Restarts at once from the original start values, even after the tween has ended.
    void restart();
    /// Stops the tween permanently at its current values.
    void kill();
    /// Jumps to this time after its beginning and goes on from there; past the end it completes. Without events no
    /// callback is called.
    void renderAt(double seconds, bool withEvents);
    /// Jumps to the end and completes.
    void finish();

    /// Whether the tween is running or will begin in the next update.
    bool isActive() const { return _animation && _animation->isActive(); }
    /// Seconds from its beginning to its end, with all repeats and without the delay.
    double totalTime() const { return _animation ? _animation->totalTime() : 0; }
    double elapsed() const { return _animation ? _animation->elapsed() : 0; }
    Ref<Object> target() const { return _animation ? _animation->target() : nullptr; }

    explicit operator bool() const { return _animation != nullptr; }
    friend bool operator==(const Tween&, const Tween&) = default;

protected:
    friend class Timeline;

    template <class Value>
    Tween& set(Value Animation::* setting, std::type_identity_t<Value> value) {
        if (_animation) {
            _animation.get()->*setting = std::move(value);
        }
        return *this;
    }

    template <class Owner, class Function>
    static Callback callback(Owner* owner, Function function) {
        if constexpr (std::is_member_function_pointer_v<Function>) {
            return {owner, function};
        } else {
            return Callback::closure(owner, std::move(function));
        }
    }

    Ref<Animation> _animation;
};

Tween startTween(Object* target, double seconds, std::vector<PropertyChange> changes);

/// Changes properties from what they are when the tween begins to the given values, quadratic out unless told
/// otherwise:
///
///     tween::to(stone, 0.5, {{X, 100}, {ALPHA, 0}}).ease(Ease::BackOut).delay(0.1).onComplete(this, &Board::landed);
template <class T>
Tween to(T* target, double seconds, std::type_identity_t<Changes<T>> changes) {
    return startTween(target, seconds, std::move(changes.list));
}
template <class T>
Tween to(const Ref<T>& target, double seconds, std::type_identity_t<Changes<T>> changes) {
    return to(target.get(), seconds, std::move(changes));
}

}  // namespace game::tween
