#pragma once

namespace game {

/// Something with its weight in a random order.
template <class T>
struct PrioritySortItem {
    T item;
    int priority;
};

/// For quickSort(): each of two goes first as likely as its weight in the sum of theirs. Draws one number for each
/// comparison of two that differ in weight; the order of equal ones is open.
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
