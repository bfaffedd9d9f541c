// The sort to use wherever the order of equal items, or the random numbers that a comparison draws, can affect the
// result.
#pragma once

#include <cstddef>
#include <iterator>
#include <utility>

namespace game {

/// Sorts items[first] to items[last], both included. compare(item, pivot) is negative, zero or positive, as the item
/// goes before, with or behind the pivot.
///
/// Which comparisons are made, and in which order, is part of what a level's seed decides: nothing here may change
/// that. Comparisons may contradict each other; the result is then some order.
template <class Items, class Compare>
void quickSort(Items&& items, std::ptrdiff_t first, std::ptrdiff_t last, Compare&& compare) {
    while (first < last) {
        const auto pivot = items[(first + last) / 2];
        std::ptrdiff_t left = first;
        std::ptrdiff_t right = last;
        while (left <= right) {
            while (left < last && compare(items[left], pivot) < 0) {
                ++left;
            }
            while (right > first && compare(items[right], pivot) > 0) {
                --right;
            }
            if (left <= right) {
                std::swap(items[left++], items[right--]);
            }
        }
        quickSort(items, first, right, compare);
        first = left;
    }
}

template <class Items, class Compare>
void quickSort(Items&& items, Compare&& compare) {
    quickSort(items, 0, std::ssize(items) - 1, compare);
}

}  // namespace game
