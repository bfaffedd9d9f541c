/*
 * Plays a horn on a one-row board and checks which bonuses it takes away and when. Each test puts
 * effects on stones, calls start, passes moves and compares the row as text. In that text * is the
 * horn and - an emptied cell.
 */
#include <gtest/gtest.h>

#include "match3/mechanics/HornController.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

namespace {

class HornControllerTest : public testing::Test {
protected:
    // Waits move moves, then removes count bonuses: {3, 1} leaves two moves without effect and
    // takes one bonus on the third.
    void start(int move, int count) {
        board.stone(0, 0)->setStoneType(StoneType::HORN);
        board.get<FieldBuilderDO>().hornData = {move, count};
        board.get<HornController>().updateHornCount(true);
    }

    RunningBoard board{{"RGBYRG"}};
};

}  // namespace

TEST_F(HornControllerTest, blowsAwayTheStrongestBonusesWithoutSettingThemOff) {
    board.stone(1, 0)->setEffect(StoneEffect::BOMB);
    board.stone(2, 0)->setEffect(StoneEffect::SQUARE);
    board.stone(4, 0)->setEffect(StoneEffect::ICE_CREAM);
    start(1, 2);
    board.passMove();
    // Bomb and ice cream outrank the square, which stays in column 2.
    EXPECT_EQ(board.rows(), Rows({"*-BY-G"}));
    EXPECT_EQ(board.counter().getValue("green"), 0);
}

TEST_F(HornControllerTest, waitsItsMovesAndSparesCoveredBonuses) {
    board.stone(2, 0)->setEffect(StoneEffect::HORIZONTAL);
    board.stone(3, 0)->setEffect(StoneEffect::BOMB);
    board.stone(3, 0)->netLevel = 1;
    start(3, 1);
    board.passMove();
    board.passMove();
    EXPECT_EQ(board.rows(), Rows({"*GBYRG"}));
    board.passMove();
    EXPECT_EQ(board.rows(), Rows({"*G-YRG"}));
}

TEST_F(HornControllerTest, afterACameraMoveSparesBonusesThatWereNotSeenBefore) {
    board.stone(2, 0)->setEffect(StoneEffect::SQUARE);
    start(1, 2);
    board.get<HornController>().cameraIsChanging();
    board.stone(3, 0)->setEffect(StoneEffect::BOMB);
    board.passMove();
    // The count is 2, yet the bomb placed after cameraIsChanging survives this turn and goes on
    // the next.
    EXPECT_EQ(board.rows(), Rows({"*G-YRG"}));
    board.passMove();
    EXPECT_EQ(board.rows(), Rows({"*G--RG"}));
}

}  // namespace game::match3
