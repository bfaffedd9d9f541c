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
        requires std::is_base_of_v<Owner, T> && std::is_base_of_v<Object, T>
    Delegate(T* target, void (Owner::*method)(Args...))
        : _owner(weakTo(target)),
          _target(static_cast<Owner*>(target)),
          _call(&callMethod<Owner, Args...>),
          _code(method) {}

    Delegate(void (*function)(Args...)) : _call(&callFunction), _code(function) {}

    /// A closure that is no longer called once its owner is destroyed. It equals only copies of itself.
    template <class Function>
    static Delegate closure(Object* owner, Function function) {
        Delegate delegate;
        delegate._closure = std::make_shared<Closure>(std::move(function));
        delegate._owner = weakTo(owner);
        delegate._target = delegate._closure.get();
        delegate._call = &callClosure;
        return delegate;
    }

    void operator()(Args... args) const {
        const Ref<Object> ownerDuringCall = _owner.lock();
        if (!_call || (_target && !ownerDuringCall)) {
            return;
        }
        // The call may remove this very delegate from its list: what it needs is copied.
        const std::shared_ptr<Closure> closureDuringCall = _closure;
        const Code code = _code;
        _call(_target, code, std::forward<Args>(args)...);
    }

    explicit operator bool() const { return _call != nullptr; }

    bool isAlive() const { return _call && (!_target || !_owner.expired()); }

    /// Null if the delegate has no owner or the owner was destroyed.
    Ref<Object> owner() const { return _owner.lock(); }

    friend bool operator==(const Delegate& a, const Delegate& b) {
        return a._call == b._call && a._target == b._target && a._code == b._code && haveSameOwner(a._owner, b._owner);
    }

protected:
    /// For a method with more precise parameters than a call passes: the subclass knows what is passed. See ListenerOf.
    template <class T, class Owner, class... Precise>
    static Delegate narrowed(T* target, void (Owner::*method)(Precise...)) {
        Delegate delegate;
        delegate._owner = weakTo(target);
        delegate._target = static_cast<Owner*>(target);
        delegate._call = &callMethod<Owner, Precise...>;
        delegate._code = Code(method);
        return delegate;
    }

private:
    using Closure = std::function<void(Args...)>;

    /// The bytes of a pointer to a function or to a method of any class.
    class Code {
    public:
        Code() = default;

        template <class Pointer>
        explicit Code(Pointer pointer) {
            static_assert(sizeof(pointer) <= sizeof(_bytes));
            std::memcpy(_bytes, &pointer, sizeof(pointer));
        }

        template <class Pointer>
        Pointer as() const {
            Pointer pointer;
            std::memcpy(&pointer, _bytes, sizeof(pointer));
            return pointer;
        }

        bool operator==(const Code&) const = default;

    private:
        unsigned char _bytes[2 * sizeof(void*)] = {};
    };

    template <class Owner, class... Taken>
    static void callMethod(void* target, const Code& code, Args... args) {
        const auto method = code.template as<void (Owner::*)(Taken...)>();
        (static_cast<Owner*>(target)->*method)(static_cast<Taken>(std::forward<Args>(args))...);
    }

    static void callFunction(void*, const Code& code, Args... args) {
        code.template as<void (*)(Args...)>()(std::forward<Args>(args)...);
    }

    static void callClosure(void* target, const Code&, Args... args) {
        (*static_cast<Closure*>(target))(std::forward<Args>(args)...);
    }

    static bool haveSameOwner(const Weak<const Object>& a, const Weak<const Object>& b) {
        return !a.owner_before(b) && !b.owner_before(a);
    }

    Weak<Object> _owner;
    void* _target = nullptr;
    void (*_call)(void* target, const Code& code, Args... args) = nullptr;
    Code _code;
    std::shared_ptr<Closure> _closure;
};

}  // namespace game
