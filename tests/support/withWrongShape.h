// Damages JSON values at random, for the tests of what reads outside input.
#pragma once

#include <iterator>
#include <random>

#include "platform/base/Json.h"

namespace game::test {

/// One value, at a random depth, is replaced by one of another kind or by an extreme one, or is missing. Changes the
/// given lists and maps in place.
inline Value withWrongShape(Value value, std::mt19937& random) {
    static const Value JUNK = *readJson(R"([null, true, -1, 1e300, -2147483649, "", "text", [], [5], {}, {"a": {}}])");
    if (value.size() == 0 || random() % 8 == 0) {
        return JUNK[random() % JUNK.size()].clone();
    }
    const size_t index = random() % value.size();
    if (value.isList()) {
        value.editItems()[index] = withWrongShape(value.edit(index), random);
    } else {
        auto [key, entry] = *std::next(value.editEntries().begin(), static_cast<ptrdiff_t>(index));
        if (random() % 4 == 0) {
            value.remove(key);
        } else {
            value.set(key, withWrongShape(entry, random));
        }
    }
    return value;
}

}  // namespace game::test
