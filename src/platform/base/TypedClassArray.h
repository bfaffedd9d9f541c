#pragma once

#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

namespace game {

/// A list with a fixed number of slots, which allocates only once. Going beyond the slots throws std::out_of_range and
/// changes nothing.
template <class T>
class TypedClassArray {
public:
    explicit TypedClassArray(size_t slots) : _slots(slots) {}

    /// The number of slots in use.
    size_t length() const { return _length; }

    /// Any slot, in use or not.
    const T& get(size_t index) const { return _slots.at(index); }
    const T& set(size_t index, T value) { return _slots.at(index) = std::move(value); }

    void push(T value) {
        set(_length, std::move(value));
        ++_length;
    }
    T pop() {
        T last = std::exchange(_slots.at(_length - 1), T());
        --_length;
        return last;
    }
    void pushArray(const TypedClassArray& other) {
        if (_length + other._length > _slots.size()) {
            throw std::out_of_range("TypedClassArray is full");
        }
        std::copy_n(other._slots.begin(), other._length, end());
        _length += other._length;
    }

    /// Remove the first, or the last, item that equals the value, and return whether there was one.
    bool remove(const T& value) { return removeAt(std::find(_slots.begin(), end(), value)); }
    bool removeEnd(const T& value) { return removeAt(std::find_end(_slots.begin(), end(), &value, &value + 1)); }

    /// With `doClear`, the slots also let go of their items.
    void clear(bool doClear) {
        if (doClear) {
            std::fill(_slots.begin(), end(), T());
        }
        _length = 0;
    }

private:
    using Iterator = typename std::vector<T>::iterator;

    Iterator end() { return _slots.begin() + static_cast<std::ptrdiff_t>(_length); }

    bool removeAt(Iterator item) {
        if (item == end()) {
            return false;
        }
        std::rotate(item, item + 1, end());
        pop();
        return true;
    }

    std::vector<T> _slots;
    size_t _length = 0;
};

}  // namespace game
