/*
 * Checks a comparison chained from several keys: a later key is asked only when the earlier ones
 * tie, and chance decides last.
 */
#include <gmock/gmock.h>

#include "platform/base/SortBy.h"
#include "platform/base/quickSort.h"
#include "tests/support/Draws.h"

namespace game {

using test::Draws;
using testing::ElementsAre;

namespace {

struct Item {
    int row;
    int column() const { return _column; }

    int _column;
    int name;
};

}  // namespace

TEST(SortBy, comparesByOneKeyAfterAnother) {
    Item a{2, 1, 0};
    Item b{1, 1, 1};
    Item c{1, 5, 2};
    Item d{1, 5, 3};
    // One draw serves each full tie: 0.5 gives -1 and 0.51 gives 1. Comparing an item with itself
    // gives 0 and draws nothing.
    Draws draws{{0.5, 0.51}};
    const auto compare = by(&Item::row, descending(&Item::column), randomly(draws));
    EXPECT_EQ(compare(&a, &b), 1);
    EXPECT_EQ(compare(&b, &c), 1);
    EXPECT_EQ(compare(&c, &c), 0);
    EXPECT_EQ(draws.drawn, 0u);
    EXPECT_EQ(compare(&c, &d), -1);
    EXPECT_EQ(compare(&c, &d), 1);

    std::vector<Item*> items = {&a, &c, &b};
    quickSort(items, compare);
    EXPECT_THAT(items, ElementsAre(&c, &b, &a));
}

}  // namespace game
