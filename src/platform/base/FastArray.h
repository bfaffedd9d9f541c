#pragma once

#include <algorithm>
#include <vector>

namespace game {

/// A list that allocates its capacity once and keeps it when it is cleared.
template <class T>
class FastArray {
public:
    explicit FastArray(size_t storageSize) { _items.reserve(storageSize); }

    size_t length() const { return _items.size(); }
    T& operator[](size_t index) { return _items.at(index); }
    const T& operator[](size_t index) const { return _items.at(index); }
    auto begin() const { return _items.begin(); }
    auto end() const { return _items.end(); }

    void push(T item) { _items.push_back(std::move(item)); }
    void pushArray(const FastArray& other) { _items.insert(_items.end(), other.begin(), other.end()); }

    /// The array must not be empty.
    T pop() {
        T last = std::move(_items.back());
        _items.pop_back();
        return last;
    }

    /// Removes the first (or the last) equal item. Returns whether there was one.
    bool remove(const T& item) { return erase(std::find(_items.begin(), _items.end(), item)); }
    bool removeEnd(const T& item) {
        const auto after = std::find(_items.rbegin(), _items.rend(), item).base();
        return erase(after == _items.begin() ? _items.end() : after - 1);
    }

    void clear() { _items.clear(); }

private:
    bool erase(typename std::vector<T>::iterator at) {
        const bool found = at != _items.end();
        if (found) {
            _items.erase(at);
        }
        return found;
    }

    std::vector<T> _items;
};

using FastIntArray = FastArray<int>;
using TypedIntArray = FastArray<int>;

}  // namespace game
