#pragma once

#include <algorithm>
#include <cstdint>
#include <initializer_list>
#include <span>

namespace game::match3 {

/// A bit set of stone types or effects.
template <class T>
class IdSet {
public:
    IdSet() = default;
    IdSet(std::initializer_list<const T*> items) {
        for (const T* item : items) {
            insert(item);
        }
    }

    void insert(const T* item) { _bits |= bit(item); }
    bool contains(const T* item) const { return _bits & bit(item); }
    bool empty() const { return _bits == 0; }

    /// Whether there is a bit for each of these.
    static constexpr bool canHold(std::span<const T> items) {
        return std::ranges::all_of(items, [](const T& item) { return item.id >= 0 && item.id < 64; });
    }

private:
    static uint64_t bit(const T* item) { return uint64_t{1} << item->id; }

    uint64_t _bits = 0;
};

}  // namespace game::match3
