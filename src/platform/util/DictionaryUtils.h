#pragma once

#include "platform/base/Value.h"

namespace game {

struct DictionaryUtils {
    DictionaryUtils() = delete;

    /// A new map with the same values; those that are lists and maps are shared. Value::clone() copies these too.
    static Value clone(const Value& dic) {
        Value copy = Value::map();
        copy.editEntries() = dic.entries();
        return copy;
    }
};

}  // namespace game
