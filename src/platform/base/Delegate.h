// An object and its method, to be called later: the one kind of callback that lists of listeners hold.
#pragma once

#include <cstring>
#include <functional>
#include <type_traits>

#include "platform/base/Object.h"

namespace game {

template <class Signature>
class Delegate;

/// The object is held weakly: once it is gone, a call does nothing. While a call runs, the object stays.
///
/// Two delegates are equal when they name the same method of the same object, also when each was made on its own:
/// a listener is removed by a delegate made again from the same two.
template <class... Args>
class Delegate<void(Args...)> {
public:
    Delegate() = default;
    Delegate(std::nullptr_t) {}

    template <class T, class Owner>
    requires std::is_base_of_v<Owner, T> && std::is_base_of_v<Object, T> Delegate(T* target,
                                                                                  void (Owner::*method)(Args...))
        : _owner(target->weak_from_this()), _target(static_cast<Owner*>(target)), _call(&callMethod<Owner>) {
        static_assert(sizeof(method) <= sizeof(_method));
        std::memcpy(_method, &method, sizeof(method));
    }

    Delegate(void (*function)(Args...)) : _call(&callFunction) { std::memcpy(_method, &function, sizeof(function)); }

    /// A closure that ends with its owner. It equals only copies of itself.
    template <class Function>
    static Delegate closure(Object* owner, Function function) {
        Delegate delegate;
        delegate._closure = std::make_shared<std::function<void(Args...)>>(std::move(function));
        delegate._owner = owner->weak_from_this();
        delegate._target = delegate._closure.get();
        delegate._call = &callClosure;
        return delegate;
    }

    void operator()(Args... args) const {
        if (!_call) {
            return;
        }
        const Ref<Object> keptDuringCall = _owner.lock();
        if (_target && !keptDuringCall) {
            return;
        }
        const Delegate self = *this;  // the call may remove this very delegate from its list
        self._call(self, args...);
    }

    explicit operator bool() const { return _call != nullptr; }

    bool isAlive() const { return _call && (!_target || !_owner.expired()); }

    /// Whether a call would reach this object; what "end all calls to it" asks.
    bool belongsTo(const Object* object) const { return _target && _owner.lock().get() == object; }

    friend bool operator==(const Delegate& a, const Delegate& b) {
        return a._call == b._call && a._target == b._target &&
               std::memcmp(a._method, b._method, sizeof(_method)) == 0 && !a._owner.owner_before(b._owner) &&
               !b._owner.owner_before(a._owner);
    }

private:
    template <class Owner>
    static void callMethod(const Delegate& self, Args... args) {
        void (Owner::*method)(Args...);
        std::memcpy(&method, self._method, sizeof(method));
        (static_cast<Owner*>(self._target)->*method)(args...);
    }

    static void callFunction(const Delegate& self, Args... args) {
        void (*function)(Args...);
        std::memcpy(&function, self._method, sizeof(function));
        function(args...);
    }

    static void callClosure(const Delegate& self, Args... args) { (*self._closure)(args...); }

    Weak<Object> _owner;
    void* _target = nullptr;
    void (*_call)(const Delegate&, Args...) = nullptr;
    unsigned char _method[2 * sizeof(void*)] = {};
    std::shared_ptr<std::function<void(Args...)>> _closure;
};

}  // namespace game
