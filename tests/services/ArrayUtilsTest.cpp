/*
 * Fixed draws make the random choices of ArrayUtils predictable, so exact results can be compared.
 */
#include <gmock/gmock.h>

#include <vector>

#include "services/ArrayUtils.h"

namespace game::services {

using testing::ElementsAre;

namespace {

/// Gives these numbers and no more.
struct Draws {
    double nextDouble() { return numbers.at(drawn++); }

    std::vector<double> numbers;
    size_t drawn = 0;
};

}  // namespace

TEST(ArrayUtils, shufflesWithOneNumberForEachItemButTheFirst) {
    std::vector<int> items = {1, 2, 3, 4};
    // From the end: 0 swaps the last item with the first, then 0.99 of 3 and 0.5 of 2 leave items
    // in place.
    Draws draws{{0, 0.99, 0.5}};
    ArrayUtils::shuffleArray(items, draws);
    EXPECT_THAT(items, ElementsAre(4, 2, 3, 1));
    EXPECT_EQ(draws.drawn, 3u);
}

TEST(ArrayUtils, selectsFromTheEnd) {
    const std::vector<int> from = {1, 2, 3, 4};
    std::vector<int> selected = {0};
    // Chances are needed over left: 0.5 misses 2/4, 0.3 passes 2/3, 0.49 passes 1/2.
    Draws draws{{0.5, 0.3, 0.49}};
    ArrayUtils::fillRandomVec(from, selected, 2, draws);
    EXPECT_THAT(selected, ElementsAre(0, 3, 2));

    selected.clear();
    ArrayUtils::fillRandomVec(from, selected, 9);
    EXPECT_THAT(selected, ElementsAre(4, 3, 2, 1));
}

}  // namespace game::services
