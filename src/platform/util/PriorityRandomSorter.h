#pragma once

namespace game {

/// An item with its weight for a weighted random sort.
template <class T>
struct PrioritySortItem {
    T item;
    int priority;
};

/// A comparator for quickSort(): of two items, each goes first with a probability proportional to its weight. Draws one
/// random number for each comparison of different weights; the order of equal weights is unspecified.
template <class Random>
auto PriorityRandomSorter(Random& random) {
    return [&random](const auto& a, const auto& b) {
        if (a.priority == b.priority) {
            return 0;
        }
        return random.nextDouble() * (a.priority + b.priority) > a.priority ? 1 : -1;
    };
}

}  // namespace game
