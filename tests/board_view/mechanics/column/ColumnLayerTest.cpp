/*
 * Checks which clip a column's cells show and how its parts crack, wait for one another and vanish
 * together. A test lays its columns into the board first; start() then sets up the column
 * controller before the view begins, so lay() has to come before start(). Clips are compared as a
 * name with the pixel centre of the cell.
 */
#include <gmock/gmock.h>

#include "board_view/mechanics/column/ColumnLayer.h"
#include "match3/board/ColumnData.h"
#include "match3/mechanics/column/ColumnController.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ColumnLayerTest : public EffectsTest {
protected:
    ColumnLayerTest() : EffectsTest({"???", "???", "???"}) {}

    // Only the head cell gets the column data; the other cells are known through the area alone,
    // which leaves the head out.
    void lay(match3::Position head, std::vector<match3::Position> area, std::string_view type) {
        match3::ColumnData* column = board.field().arena().create<match3::ColumnData>();
        column->area = std::move(area);
        column->type = type;
        board.cell(head.x, head.y)->columnData = column;
    }
    void start() {
        board.get<match3::ColumnController>().setupSource();
        begin();
    }
    ColumnLayer& columns() { return board.get<ColumnLayer>(); }
};

}  // namespace

TEST_F(ColumnLayerTest, namesEachPartByItsPlaceInItsColumn) {
    lay({0, 2}, {{0, 1}, {0, 0}}, "defaut");
    lay({2, 0}, {{1, 0}}, "progress");
    start();
    // Cells are 64 pixels wide, so cell (0, 2) is centred on 32,160. The heads, (0, 2) and (2, 0),
    // take the bottom parts, and the type "progress" goes into the clip name while "defaut" adds
    // nothing.
    EXPECT_THAT(clipsIn(columns()),
                ElementsAre("top_vertical2 32,32", "middle_vertical2 32,96", "bottom_vertical2 32,160",
                            "top_horizontal_progress2 96,32", "bottom_horizontal_progress2 160,32"));
    EXPECT_EQ(columns().getView(2, 0)->scaleX(), -1) << "its head is on the right";
}

TEST_F(ColumnLayerTest, aPartCracksAndThenAllCrumbleTogether) {
    lay({0, 2}, {{1, 2}}, "defaut");
    start();
    board.hit(0, 2);
    EXPECT_THAT(clipsIn(*effects().cellEffects), ElementsAre("bottom_horizontal_explode2 32,160"));
    // The part is hidden while its explode clip plays over it, or both would be seen at once.
    EXPECT_FALSE(columns().getView(0, 2)->visible());
    player.seconds(0.5);
    EXPECT_TRUE(columns().getView(0, 2)->visible());
    board.hit(0, 2);
    board.hit(1, 2);
    player.seconds(0.5);
    // The head has no levels left but stays as a destroyed part, because its neighbour still has
    // one.
    EXPECT_THAT(clipsIn(columns()), ElementsAre("bottom_horizontal_destroyed 32,160", "top_horizontal1 96,160"));

    board.hit(1, 2);
    EXPECT_THAT(clipsIn(columns()), IsEmpty());
    EXPECT_THAT(clipsIn(*effects().cellEffects),
                ElementsAre("bottom_horizontal_remove 32,160", "top_horizontal_remove 96,160"));
}

}  // namespace game::board_view
