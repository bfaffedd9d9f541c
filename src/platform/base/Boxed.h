// A value that few objects have.
#pragma once

#include <memory>
#include <utility>

namespace game {

/// Takes the room of a pointer and is used like one, null without a value. But a copy has a value of its own.
///
/// T may be incomplete where the box is declared, not where it is copied or destroyed.
template <class T>
class Boxed {
public:
    Boxed() = default;
    Boxed(const Boxed& other) { *this = other; }
    Boxed(Boxed&&) = default;

    Boxed& operator=(const Boxed& other) {
        if (other) {
            *this = *other;
        } else if (_value) {
            _value.reset();
        }
        return *this;
    }
    Boxed& operator=(Boxed&&) = default;
    /// A value that is there already is overwritten at its address.
    Boxed& operator=(const T& value) {
        if (_value) {
            *_value = value;
        } else {
            emplace(value);
        }
        return *this;
    }

    /// Makes a new value, at a new address.
    template <class... Args>
    T& emplace(Args&&... args) {
        _value = std::make_unique<T>(std::forward<Args>(args)...);
        return *_value;
    }

    operator T*() const { return _value.get(); }
    T* operator->() const { return _value.get(); }

private:
    std::unique_ptr<T> _value;
};

}  // namespace game
