#include <gtest/gtest.h>

#include "match3/board/StoneInfo.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

TEST(StoneInfo, aClonedMotionStoneTravelsOnItsOwnBoard) {
    TestBoard live({"??"});
    TestBoard clone({"?"});
    live.stone(0, 0)->setStoneType(StoneType::MOTION);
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
