/*
 * Clones the state of special stones from one board to another. The clone must own its data and
 * point at cells of its own board, so that playing on one does not touch the other.
 */
#include <gtest/gtest.h>

#include "match3/board/ChestData.h"
#include "match3/board/StoneInfo.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

TEST(StoneInfo, aClonedChestHoldsTheSameInItsOwnData) {
    TestBoard live({"?"});
    TestBoard clone({"?"});
    GameStone& chest = *live.stone(0, 0);
    GameStone& copied = *clone.stone(0, 0);
    chest.setStoneType(StoneType::CHEST);
    chest.chestData.emplace().items.emplace_back("red", 50, 1, 1);
    // The second round clones into a stone that already has chest data. The cycle must be renewed
    // to 3, and the single item must be replaced, not added to.
    for (const int cycle : {2, 3}) {
        chest.chestData->cycle = cycle;
        chest.getInfo().cloneTo(copied.getInfo(), clone.field());
        ASSERT_TRUE(copied.chestData && copied.chestData != chest.chestData);
        EXPECT_EQ(copied.chestData->cycle, cycle);
        ASSERT_EQ(copied.chestData->items.size(), 1u);
        EXPECT_EQ(copied.chestData->items[0].data, ChestDataItem::Data(StoneType::RED));
    }
    // Cloning from a plain stone has to remove the chest data that the earlier rounds left.
    GameStone(StoneType::RED, 0, 0).getInfo().cloneTo(copied.getInfo(), clone.field());
    EXPECT_FALSE(copied.chestData);
}

TEST(StoneInfo, aClonedMotionStoneTravelsOnItsOwnBoard) {
    TestBoard live({"??"});
    // The target board is one cell narrower, so the second cell of the road has no counterpart
    // there.
    TestBoard clone({"?"});
    live.stone(0, 0)->setStoneType(StoneType::MOTION);
    MotionStoneInfo& motion = *live.stone(0, 0)->getInfo().motion();
    motion.currentIndex = 1;
    motion.roadCells = {live.cell(0, 0), live.cell(1, 0)};
    motion.swaps.push_back(nullptr);
    live.stone(0, 0)->getInfo().cloneTo(clone.stone(0, 0)->getInfo(), clone.field());

    const MotionStoneInfo& copied = *clone.stone(0, 0)->getInfo().motion();
    EXPECT_EQ(copied.currentIndex, 1);
    // The missing cell becomes null but keeps its place in the road; dropping it would make
    // currentIndex 1 point past the end. Code that follows a cloned road has to expect null.
    EXPECT_EQ(copied.roadCells, (std::vector<GameCell*>{clone.cell(0, 0), nullptr}));
    // Swaps are not carried over, not even the placeholder pushed above.
    EXPECT_TRUE(copied.swaps.empty());
}

}  // namespace game::match3
