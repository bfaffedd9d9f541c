// Random selection, shuffling and comparison of lists. For sorting see quickSort.h and SortBy.h.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <iterator>
#include <string>
#include <utility>
#include <vector>

#include "platform/base/SortBy.h"
#include "platform/base/quickSort.h"
#include "platform/base/random.h"

namespace game {

/// The default random source, used when no level's generator is given.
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

    /// Draws one random number for each item but the first. The two ends of the list are hit half as often as the rest.
    template <class Items, class Random = AnyRandom>
    static void shuffleArray(Items& items, Random&& random = {}) {
        for (std::ptrdiff_t last = std::ssize(items) - 1; last > 0; --last) {
            const double other = std::floor(randRange(0, static_cast<double>(last), random) + 0.5);
            std::swap(items[static_cast<size_t>(last)], items[static_cast<size_t>(other)]);
        }
    }

    /// Draws one random number for each comparison of two different items. Some orders are likelier than others; a
    /// level's later random draws depend on this behaviour.
    template <class Items, class Random = AnyRandom>
    static void randomSort(Items& items, Random&& random = {}) {
        quickSort(items, by(randomly(random)));
    }

    /// Appends `numToSelect` random items (all, if there are fewer), the later ones first. Draws one random number for
    /// each item examined.
    template <class Items, class Random = AnyRandom>
    static void fillRandomVec(const Items& from, Items& dest, int numToSelect, Random&& random = {}) {
        for (size_t left = from.size(); numToSelect > 0 && left > 0; --left) {
            if (random.nextDouble() < numToSelect / static_cast<double>(left)) {
                dest.push_back(from[left - 1]);
                --numToSelect;
            }
        }
    }

    /// Appends the first `numToSelect` items, or all if there are fewer.
    template <class Items>
    static void fillList(const Items& from, Items& dest, int numToSelect) {
        const std::ptrdiff_t count = std::clamp<std::ptrdiff_t>(numToSelect, 0, std::ssize(from));
        dest.insert(dest.end(), from.begin(), from.begin() + count);
    }

    /// Whether both hold the same items, in any order. A list with a duplicate equals no list, not even to itself.
    template <class Items>
    static bool listsEqualIgnoreSequence(const Items& a, const Items& b) {
        const auto isOnceInBoth = [&](const auto& item) {
            return std::ranges::count(a, item) == 1 && std::ranges::count(b, item) == 1;
        };
        return std::ssize(a) == std::ssize(b) && std::ranges::all_of(a, isOnceInBoth);
    }

    /// Case-insensitive.
    static void sortStringsArray(std::vector<std::string>& texts);
};

}  // namespace game
