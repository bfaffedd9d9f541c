#pragma once

#include <cstdint>
#include <initializer_list>

namespace game::match3 {

/// A bit set of stone types or effects, whose ids must be below 64.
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

private:
    static uint64_t bit(const T* item) { return uint64_t{1} << item->id; }

    uint64_t _bits = 0;
};

}  // namespace game::match3
