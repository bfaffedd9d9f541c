// The map to use wherever iteration order matters.
#pragma once

#include <bit>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace game {

/// Keeps the order in which keys were first set: setting a key again changes its value in place, removing it and
/// setting it again moves it to the end. Any change of the keys invalidates all pointers and iterators into the map.
template <class Key, class T>
class OrderedMap {
public:
    using Entry = std::pair<Key, T>;
    using Lookup = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;

    T* find(Lookup key);
    const T* find(Lookup key) const;
    bool has(Lookup key) const { return find(key) != nullptr; }

    /// The key's value, inserted first if the key is missing.
    T& operator[](Lookup key);
    void set(Lookup key, T value) { (*this)[key] = std::move(value); }
    bool remove(Lookup key);
    void clear();

    size_t size() const { return _entries.size(); }
    bool empty() const { return _entries.empty(); }

    /// Values may be changed while iterating, keys may not.
    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

private:
    static constexpr size_t none = SIZE_MAX;
    static constexpr size_t searchedThrough = 8;  // up to this size, comparing all keys is faster than hashing one

    size_t indexOf(Lookup key) const;
    size_t firstSlot(Lookup key) const;
    void noteInTable(size_t index);
    void rebuildTable();

    std::vector<Entry> _entries;
    /// An open-addressed hash table of indices into _entries, counted from 1; 0 is a free slot. Empty in small maps.
    std::vector<uint32_t> _table;
};

template <class Key, class T>
T* OrderedMap<Key, T>::find(Lookup key) {
    const size_t index = indexOf(key);
    return index == none ? nullptr : &_entries[index].second;
}

template <class Key, class T>
const T* OrderedMap<Key, T>::find(Lookup key) const {
    const size_t index = indexOf(key);
    return index == none ? nullptr : &_entries[index].second;
}

template <class Key, class T>
T& OrderedMap<Key, T>::operator[](Lookup key) {
    if (T* known = find(key)) {
        return *known;
    }
    _entries.emplace_back(Key(key), T());
    if (_entries.size() > searchedThrough && _table.size() < 2 * _entries.size()) {
        rebuildTable();
    } else if (!_table.empty()) {
        noteInTable(_entries.size() - 1);
    }
    return _entries.back().second;
}

template <class Key, class T>
bool OrderedMap<Key, T>::remove(Lookup key) {
    const size_t index = indexOf(key);
    if (index == none) {
        return false;
    }
    _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(index));
    rebuildTable();
    return true;
}

template <class Key, class T>
void OrderedMap<Key, T>::clear() {
    _entries.clear();
    _table.clear();
}

template <class Key, class T>
size_t OrderedMap<Key, T>::indexOf(Lookup key) const {
    if (_table.empty()) {
        for (size_t index = 0; index < _entries.size(); ++index) {
            if (_entries[index].first == key) {
                return index;
            }
        }
        return none;
    }
    const size_t mask = _table.size() - 1;
    for (size_t slot = firstSlot(key); _table[slot] != 0; slot = (slot + 1) & mask) {
        const size_t index = _table[slot] - 1;
        if (_entries[index].first == key) {
            return index;
        }
    }
    return none;
}

template <class Key, class T>
size_t OrderedMap<Key, T>::firstSlot(Lookup key) const {
    // The standard hash of a number or a pointer is itself: the product spreads neighbours over the table.
    const uint64_t spread = std::hash<std::remove_cvref_t<Lookup>>()(key) * 0x9E3779B97F4A7C15;
    return (spread >> 32) & (_table.size() - 1);
}

template <class Key, class T>
void OrderedMap<Key, T>::noteInTable(size_t index) {
    const size_t mask = _table.size() - 1;
    size_t slot = firstSlot(_entries[index].first);
    while (_table[slot] != 0) {
        slot = (slot + 1) & mask;
    }
    _table[slot] = static_cast<uint32_t>(index + 1);
}

template <class Key, class T>
void OrderedMap<Key, T>::rebuildTable() {
    _table.clear();
    if (_entries.size() <= searchedThrough) {
        return;
    }
    _table.resize(std::bit_ceil(4 * _entries.size()));
    for (size_t index = 0; index < _entries.size(); ++index) {
        noteInTable(index);
    }
}

}  // namespace game
