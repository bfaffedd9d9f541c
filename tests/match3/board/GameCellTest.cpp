/*
 * Checks single cells without a board: how their layers break, when a ghost may enter, and how
 * saved states return. Cells, stones and columns are plain locals linked by pointers, so each test
 * changes a field directly and asks the cell again.
 */
#include <gtest/gtest.h>

#include "match3/board/ColumnData.h"
#include "match3/board/GameCell.h"
#include "match3/board/MotionData.h"
#include "match3/explosions/ConcreteEffect.h"

namespace game::match3 {

using C = ConcreteEffect;

// Ink goes first, then the puddle, the ice and the portal's key, one level per call, and null says
// that nothing is left. Clearing the ink also resets its counter.
TEST(GameCell, losesOneLayerAtATime) {
    GameCell cell(0, 0);
    MotionData portal;
    portal.keyCount = 1;
    cell.inkLevel = 2;
    cell.inkCounter = 1;
    cell.puddleLevel = 1;
    cell.iceLevel = 2;
    cell.motionData = &portal;
    // The cast is needed because a braced list in a loop must have elements of one type, and a
    // bare nullptr has its own.
    for (const ConcreteEffect* expected :
         {C::INK, C::INK, C::PUDDLE, C::ICE, C::ICE_DESTROYED, C::PORTAL_IN, static_cast<const C*>(nullptr)}) {
        EXPECT_EQ(cell.explode(), expected);
    }
    EXPECT_EQ(cell.inkCounter, 0);
}

// A free cell has a spawn point, no standing column, and no net or rune.
TEST(GameCell, ghostsTakeFreeCellsOnly) {
    GameCell cell(0, 0);
    GameStone red(StoneType::RED, 0, 0);
    GameStone rune(StoneType::RUNE_PAW, 0, 0);
    ColumnData column;
    EXPECT_FALSE(cell.isAvailableForGhost());
    cell.ghostSpawn = 1;
    EXPECT_TRUE(cell.isAvailableForGhost());
    cell.columnData = &column;
    EXPECT_FALSE(cell.isAvailableForGhost());
    column.desroyed = true;
    cell.putStone(&red);
    EXPECT_TRUE(cell.isAvailableForGhost());
    red.netLevel = 1;
    EXPECT_FALSE(cell.isAvailableForGhost());
    cell.putStone(&rune);
    EXPECT_FALSE(cell.isAvailableForGhost());
}

// A is taken out from under the newer B, and B must still be intact. A pop without a reason then
// takes what is left, and one on an empty stash returns false.
TEST(GameCell, snapshotsComeBackByTheirReason) {
    GameCell cell(0, 0);
    GameStone stone(StoneType::RED, 0, 0);
    cell.iceLevel = 1;
    cell.snapshotStashPush("A");
    cell.iceLevel = 2;
    cell.putStone(&stone);
    cell.snapshotStashPush("B");
    cell.iceLevel = 0;
    stone.setStoneType(StoneType::BLUE);

    EXPECT_TRUE(cell.snapshotStashPop("A"));
    EXPECT_EQ(cell.iceLevel, 1);
    EXPECT_EQ(stone.ownKind(), StoneType::BLUE);  // snapshot A was taken while the cell was empty
    EXPECT_FALSE(cell.isSnapshotStashExist("A"));
    EXPECT_TRUE(cell.snapshotStashPop());
    EXPECT_EQ(cell.iceLevel, 2);
    EXPECT_EQ(stone.ownKind(), StoneType::RED);
    EXPECT_FALSE(cell.snapshotStashPop());
}

}  // namespace game::match3
