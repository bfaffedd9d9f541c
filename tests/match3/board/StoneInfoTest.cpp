#include <gtest/gtest.h>

#include "match3/board/ChestData.h"
#include "match3/board/StoneInfo.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

TEST(StoneInfo, aClonedChestHoldsTheSameInItsOwnData) {
    TestBoard live({"?"});
    TestBoard clone({"?"});
    live.stone(0, 0)->setStoneType(StoneType::CHEST);
    clone.stone(0, 0)->setStoneType(StoneType::CHEST);
    ChestData chest;
    chest.cycle = 2;
    chest.items.emplace_back("red", 50, 1, 1);
    live.stone(0, 0)->chestData = &chest;
    live.stone(0, 0)->getInfo().cloneTo(clone.stone(0, 0)->getInfo(), clone.field());

    const ChestData* copied = clone.stone(0, 0)->chestData;
    ASSERT_TRUE(copied && copied != &chest);
    EXPECT_EQ(copied->cycle, 2);
    ASSERT_EQ(copied->items.size(), 1u);
    EXPECT_EQ(copied->items[0].data, ChestDataItem::Data(StoneType::RED));
}

TEST(StoneInfo, aClonedMotionStoneTravelsOnItsOwnBoard) {
    TestBoard live({"??"});
    TestBoard clone({"?"});
    live.stone(0, 0)->setStoneType(StoneType::MOTION);
    clone.stone(0, 0)->setStoneType(StoneType::MOTION);
    MotionStoneInfo& motion = *live.stone(0, 0)->getInfo().motion();
    motion.currentIndex = 1;
    motion.roadCells = {live.cell(0, 0), live.cell(1, 0)};
    motion.swaps.push_back(nullptr);
    live.stone(0, 0)->getInfo().cloneTo(clone.stone(0, 0)->getInfo(), clone.field());

    const MotionStoneInfo& copied = *clone.stone(0, 0)->getInfo().motion();
    EXPECT_EQ(copied.currentIndex, 1);
    EXPECT_EQ(copied.roadCells, (std::vector<GameCell*>{clone.cell(0, 0), nullptr}));
    EXPECT_TRUE(copied.swaps.empty());
}

}  // namespace game::match3
