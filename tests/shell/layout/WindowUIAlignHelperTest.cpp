/*
 * Places quads by hand, lets a WindowUIAlignHelper hide and move them, and compares where the
 * visible ones end up. The helper is made while the items stand at their designed places, and
 * later calls work from those and not from where the items were last moved.
 */
#include <gmock/gmock.h>

#include "shell/layout/WindowUIAlignHelper.h"
#include "tests/display/SceneryTest.h"

namespace game::shell {
namespace {

using testing::ElementsAre;

struct WindowUIAlignHelperTest : display::SceneryTest {
    // Lists visible items in item order, so hidden ones shorten the result.
    std::vector<Point> places() const {
        std::vector<Point> places;
        for (const auto& item : items) {
            if (item->visible()) {
                places.push_back({item->x(), item->y()});
            }
        }
        return places;
    }

    WindowUIAlignHelper::Items items;
};

TEST_F(WindowUIAlignHelperTest, closesTheGapsOfALine) {
    for (const float x : {0.0F, 3.0F, 100.0F, 200.0F}) {  // the second item is too near to measure the gap by
        items.push_back(addQuad(x, 7));
    }
    WindowUIAlignHelper helper(items);
    items[0]->setVisible(false);
    items[2]->setVisible(false);
    helper.alignHorizontalLine();
    // The items left over stood at 3 and 200. They are set 100 apart, here ending at 200, and with
    // the argument 0 starting at 0.
    EXPECT_THAT(places(), ElementsAre(Point{100, 7}, Point{200, 7}));
    helper.alignHorizontalLine(0);
    EXPECT_THAT(places(), ElementsAre(Point{0, 7}, Point{100, 7}));
    helper.showFirstNItems(4, true);
    EXPECT_THAT(places(), ElementsAre(Point{0, 7}, Point{3, 7}, Point{100, 7}, Point{200, 7}));
}

TEST_F(WindowUIAlignHelperTest, hasPlacesForEachNumberOfItems) {
    for (const Point place : {Point{10, 10}, Point{60, 10}, Point{10, 40}, Point{60, 40}}) {
        items.push_back(addQuad(place.x, place.y));
    }
    // The outer index is the number of items shown, and the points are fractions of the area the
    // items span. From 10 to 60 and 10 to 40, {0.5, 0.5} gives 10 + 25 = 35 and 10 + 15 = 25.
    WindowUIAlignHelper helper(items, {{}, {{0.5F, 0.5F}}, {}, {{0, 0}, {1, 0}, {0.5F, 1}}});
    helper.showFirstNItems(1, true);
    EXPECT_THAT(places(), ElementsAre(Point{35, 25}));
    helper.showFirstNItems(3, true);
    EXPECT_THAT(places(), ElementsAre(Point{10, 10}, Point{60, 10}, Point{35, 40}));
    helper.showFirstNItems(2, true);  // the configuration has no places for two items
    EXPECT_THAT(places(), ElementsAre(Point{10, 10}, Point{60, 10}));
}

}  // namespace
}  // namespace game::shell
