// Chance among the items of a list. For sorting see QuickSort.
#pragma once

#include <cmath>
#include <cstddef>
#include <iterator>
#include <utility>

#include "platform/base/Random.h"

namespace game::services {

/// What draws when no level's generator is given.
struct AnyRandom {
    double nextDouble() { return randomDouble(); }
};

/// How many numbers are drawn, and in which order, is part of what a level's seed decides: nothing here may change
/// that.
struct ArrayUtils {
    ArrayUtils() = delete;

    template <class Random = AnyRandom>
    static double randRange(double lower, double upper, Random&& random = {}) {
        return (upper - lower) * random.nextDouble() + lower;
    }

    /// One number for each item but the first. The two ends of the list are hit half as often as the rest.
    template <class Items, class Random = AnyRandom>
    static void shuffleArray(Items& items, Random&& random = {}) {
        for (std::ptrdiff_t last = std::ssize(items) - 1; last > 0; --last) {
            const double other = std::floor(randRange(0, static_cast<double>(last), random) + 0.5);
            std::swap(items[static_cast<size_t>(last)], items[static_cast<size_t>(other)]);
        }
    }

    /// Appends so many items, or all when there are fewer, the later ones first. One number for each item looked at.
    template <class Items, class Random = AnyRandom>
    static void fillRandomVec(const Items& from, Items& dest, int numToSelect, Random&& random = {}) {
        for (size_t left = from.size(); numToSelect > 0 && left > 0; --left) {
            if (random.nextDouble() < numToSelect / static_cast<double>(left)) {
                dest.push_back(from[left - 1]);
                --numToSelect;
            }
        }
    }
};

}  // namespace game::services
