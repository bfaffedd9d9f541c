#include <gmock/gmock.h>

#include <vector>

#include "platform/util/ArrayUtils.h"
#include "platform/util/PriorityRandomSorter.h"
#include "tests/support/Draws.h"

namespace game {

using test::Draws;
using testing::ElementsAre;

TEST(ArrayUtils, shufflesWithOneNumberForEachItemButTheFirst) {
    std::vector<int> items = {1, 2, 3, 4};
    Draws draws{{0, 0.99, 0.5}};
    ArrayUtils::shuffleArray(items, draws);
    EXPECT_THAT(items, ElementsAre(4, 2, 3, 1));
    EXPECT_EQ(draws.drawn, 3u);
}

TEST(ArrayUtils, selectsFromTheEnd) {
    const std::vector<int> from = {1, 2, 3, 4};
    std::vector<int> selected = {0};
    Draws draws{{0.5, 0.3, 0.49}};
    ArrayUtils::fillRandomVec(from, selected, 2, draws);
    EXPECT_THAT(selected, ElementsAre(0, 3, 2));

    selected.clear();
    ArrayUtils::fillRandomVec(from, selected, 9);
    EXPECT_THAT(selected, ElementsAre(4, 3, 2, 1));

    selected.clear();
    ArrayUtils::fillList(from, selected, 2);
    ArrayUtils::fillList(from, selected, -1);
    ArrayUtils::fillList(from, selected, 9);
    EXPECT_THAT(selected, ElementsAre(1, 2, 1, 2, 3, 4));
}

TEST(ArrayUtils, sortsByChance) {
    std::vector<int> items = {1, 2, 3};
    Draws draws{{0.6, 0.4, 0.6}};
    ArrayUtils::randomSort(items, draws);
    EXPECT_THAT(items, ElementsAre(3, 2, 1));
    EXPECT_EQ(draws.drawn, 2u);
}

TEST(PriorityRandomSorter, prefersTheHeavier) {
    using Item = PrioritySortItem<char>;
    Draws draws{{0.75, 0.76}};
    const auto compare = PriorityRandomSorter(draws);
    EXPECT_EQ(compare(Item{'a', 3}, Item{'b', 1}), -1);
    EXPECT_EQ(compare(Item{'a', 3}, Item{'b', 1}), 1);
    EXPECT_EQ(compare(Item{'a', 3}, Item{'b', 3}), 0);
}

TEST(ArrayUtils, comparesWithoutOrder) {
    using List = std::vector<int>;
    EXPECT_TRUE(ArrayUtils::listsEqualIgnoreSequence(List{1, 2}, List{2, 1}));
    EXPECT_TRUE(ArrayUtils::listsEqualIgnoreSequence(List{}, List{}));
    EXPECT_FALSE(ArrayUtils::listsEqualIgnoreSequence(List{1, 1}, List{1, 1}));
    EXPECT_FALSE(ArrayUtils::listsEqualIgnoreSequence(List{1, 2}, List{1, 1}));
    EXPECT_FALSE(ArrayUtils::listsEqualIgnoreSequence(List{1}, List{1, 2}));
}

TEST(ArrayUtils, sortsTextsWithoutRegardToCase) {
    std::vector<std::string> texts = {"time", "Token", "st_ver", "Ago"};
    ArrayUtils::sortStringsArray(texts);
    EXPECT_THAT(texts, ElementsAre("Ago", "st_ver", "time", "Token"));
}

}  // namespace game
