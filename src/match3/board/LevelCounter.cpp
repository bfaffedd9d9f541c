/*
 * Stores named numbers in a map held by a shared pointer. Reading a missing key leaves the map as
 * it is, while writing adds the key. Adding and subtracting go through setCounterValue, so the
 * enabled flag covers them too.
 */
#include "match3/board/LevelCounter.h"

#include <fmt/format.h>

#include <atomic>

namespace game::match3 {

const ClassInfo& LevelCounter::info() {
    static const ClassInfo info = ClassInfo::of<LevelCounter, Object>("match3.board.LevelCounter");
    return info;
}

LevelCounter::LevelCounter() {
    // Atomic, so counters made on different threads still get different numbers, starting from 1.
    static std::atomic<int> made = 0;
    _uniqueID = ++made;
}

int LevelCounter::getValue(std::string_view key) const {
    const auto found = _data->find(key);
    return found != _data->end() ? found->second : 0;
}

void LevelCounter::setCounterValue(std::string_view key, int value) {
    if (!enabled) {
        return;
    }
    const auto found = _data->find(key);
    if (found != _data->end()) {
        found->second = value;
    } else {
        _data->emplace(key, value);
    }
}

void LevelCounter::clear() {
    // Takes a new map instead of emptying the old one, so a counter that shares it after a fast
    // copy keeps its values.
    _data = std::make_shared<Values>();
}

Ref<LevelCounter> LevelCounter::copy() const {
    auto result = make<LevelCounter>();
    *result->_data = *_data;
    return result;
}

Ref<LevelCounter> LevelCounter::difference(const LevelCounter& other) const {
    auto result = make<LevelCounter>();
    for (const auto& [key, value] : *_data) {
        // With 5 here and 3 there the result holds 2; equal values leave no key.
        if (const int change = value - other.getValue(key)) {
            result->setCounterValue(key, change);
        }
    }
    return result;
}

void LevelCounter::applyCopy(const LevelCounter& other, bool fastCopy) {
    if (fastCopy) {
        _data = other._data;
    } else if (enabled) {
        *_data = *other._data;
    } else {
        _data->clear();
    }
}

std::string LevelCounter::toString() const {
    std::string text = "DestroyCounter:\n";
    for (const auto& [key, value] : *_data) {
        text += fmt::format("{}: {}\n", key, value);
    }
    return text;
}

}  // namespace game::match3
