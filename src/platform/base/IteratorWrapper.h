#pragma once

#include "platform/base/Value.h"

namespace game {

/// Walks the keys of a map or the items of a list in the same way. Any other value has nothing to walk.
class IteratorWrapper {
public:
    explicit IteratorWrapper(const Value& mapOrList) : _items(mapOrList.items()) {
        for (const auto& [key, value] : mapOrList.entries()) {
            _items.emplace_back(key);
        }
    }

    bool hasNext() const { return _next < _items.size(); }
    /// Throws std::out_of_range after the last one.
    const Value& next() { return _items.at(_next++); }

private:
    ValueList _items;
    size_t _next = 0;
};

}  // namespace game
