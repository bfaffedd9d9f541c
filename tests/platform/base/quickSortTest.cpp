/*
 * Pins down the exact steps of the sort and not just its result, because the order of comparisons
 * and of equal items shows in the outcome when a comparison is random or has ties.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>
#include <random>
#include <span>
#include <string>
#include <vector>

#include "platform/base/quickSort.h"

namespace game {

TEST(QuickSort, comparesInTheFixedOrder) {
    std::vector<int> numbers = {3, 1, 2};
    std::vector<std::pair<int, int>> comparisons;
    quickSort(numbers, [&](int item, int pivot) {
        comparisons.emplace_back(item, pivot);
        return item - pivot;
    });
    EXPECT_EQ(numbers, (std::vector{1, 2, 3}));
    // The middle item 1 is the first pivot: 3 stops the left side, 2 is passed on the right, and 3
    // and 1 swap. Then 3 is the pivot of the rest {3, 2}, which swaps too.
    EXPECT_EQ(comparisons, (std::vector<std::pair<int, int>>{{3, 1}, {2, 1}, {1, 1}, {3, 3}, {2, 3}}));
}

TEST(QuickSort, leavesEqualsInTheFixedOrder) {
    const auto sorted = [](std::string letters) {
        quickSort(letters, [](char, char) { return 0; });
        return letters;
    };
    EXPECT_EQ(sorted(""), "");
    EXPECT_EQ(sorted("ABC"), "CBA");
    // Equal items are swapped as well: ABCD becomes DCBA, and then each half is turned around once
    // more, which gives CDAB.
    EXPECT_EQ(sorted("ABCD"), "CDAB");
}

TEST(QuickSort, endsWithinBoundsUnderRandomComparisons) {
    std::mt19937 random(1);
    for (int round = 0; round < 2000; ++round) {
        // Exactly as large as the items, so that a step outside is seen.
        const auto items = std::make_unique<int[]>(round % 50);
        std::span span(items.get(), round % 50);
        std::iota(span.begin(), span.end(), 0);
        quickSort(span, [&](int, int) { return static_cast<int>(random() % 3) - 1; });
        // After sorting, the numbers from 0 up must all be there once, so nothing was lost or
        // doubled.
        std::ranges::sort(span);
        for (size_t index = 0; index < span.size(); ++index) {
            ASSERT_EQ(span[index], index);
        }
    }
}

TEST(QuickSort, sortsAPartAlone) {
    std::vector<int> numbers = {9, 5, 4, 3, 2, 0};
    quickSort(numbers, 1, 3, [](int item, int pivot) { return item - pivot; });
    // Both bounds are inclusive: only the items at 1 to 3 are sorted.
    EXPECT_EQ(numbers, (std::vector{9, 3, 4, 5, 2, 0}));
}

}  // namespace game
