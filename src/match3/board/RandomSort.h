#pragma once

#include "match3/board/RandomGenerator.h"
#include "platform/base/QuickSort.h"

namespace game::match3 {

/// Puts things into a random order. Draws one number for each comparison of two different ones.
template <class Items>
void randomSort(Items& items, RandomGenerator& random) {
    quickSort(items, [&](const auto& a, const auto& b) { return a == b ? 0 : random.nextDouble() > 0.5 ? 1 : -1; });
}

}  // namespace game::match3
