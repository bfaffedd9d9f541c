/*
 * Looks up ghost targets by number and asks each whether a cell with its stone is what it hunts.
 */
#include <gtest/gtest.h>

#include "match3/board/CellColor.h"
#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/board/GhostTargetConfig.h"

namespace game::match3 {

TEST(GhostTargetConfig, eachTargetFindsItsOwn) {
    GameCell plainCell(0, 0);
    GameStone plainStone(StoneType::PLATE, 0, 0);
    GameCell cell(0, 0);
    cell.inkLevel = 1;
    cell.cellColor = CellColor::LIGHT;
    cell.activePoster = true;
    GameStone stone(StoneType::RED, 0, 0, StoneEffect::HORIZONTAL);
    stone.mark = true;

    // One richly marked cell and stone satisfy all six targets, while the plain pair satisfies
    // none. A cell without a stone must be answered with false too, since targets are asked about
    // empty places.
    for (const int id : {1, 10, 18, 21, 22, 24}) {
        const GhostTargetConfig* target = GhostTargetConfig::getByID(id);
        EXPECT_TRUE(target->matchCellAndStone(cell, &stone)) << id;
        EXPECT_FALSE(target->matchCellAndStone(plainCell, &plainStone)) << id;
        EXPECT_FALSE(target->matchCellAndStone(plainCell, nullptr)) << id;
    }
    // Target 11 exists but does not match here, whereas 9 and 27 have no entry and give null,
    // which callers have to check for.
    EXPECT_FALSE(GhostTargetConfig::getByID(11)->matchCellAndStone(cell, &stone));
    EXPECT_EQ(GhostTargetConfig::getByID(9), nullptr);
    EXPECT_EQ(GhostTargetConfig::getByID(27), nullptr);
}

}  // namespace game::match3
