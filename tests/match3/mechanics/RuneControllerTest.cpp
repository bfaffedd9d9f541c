/*
 * Checks how runes leave the board through exits and how their progress along drawn ways is
 * measured. The fixture turns stones into runes, registers them with the controller and opens
 * exits through level data. The tests then play a move, ask for the escapes directly, or move a
 * rune by hand and read the progress.
 */
#include <gtest/gtest.h>

#include "match3/board/M3GameEvent.h"
#include "match3/levels/FieldCellDataSource.h"
#include "match3/matching/Combination.h"
#include "match3/mechanics/RuneController.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

namespace {

class RuneControllerTest : public testing::Test {
protected:
    GameStone* placeRune(int x, int y) {
        board.stone(x, y)->setStoneType(StoneType::RUNE_CLAW);
        // The type is set before runeAdd, so the controller is handed a stone that is already a
        // rune.
        runes.runeAdd(board.stone(x, y));
        return board.stone(x, y);
    }
    void openExit(int x, int y) {
        const FieldCellDataSource exit{x, y, Value::map({{"runeEscape", 1}})};
        board.table().setLevel(std::vector{exit}, &board.get<GeneratorContainer>(), true);
    }

    RunningBoard board{{"RGBY", "GBYR", "BYRG"}};
    RuneController& runes = board.get<RuneController>();
};

}  // namespace

TEST_F(RuneControllerTest, letsFreeRunesOutOfTheirExits) {
    openExit(0, 2);
    openExit(2, 2);
    placeRune(0, 2);
    // This rune stands on an exit too, but the net holds it, so one of the two escapes.
    placeRune(2, 2)->netLevel = 1;
    board.counter().setCounterValue("rune_count_on_field", 2);
    board.timeline().startCycle(CycleMode::USER_MOVE);
    board.stone(0, 2)->lastStepMove = true;
    board.settle();
    EXPECT_EQ(board.counter().getValue("rune_claw"), 1);
    EXPECT_EQ(board.counter().getValue("rune_count_on_field"), 1);
    EXPECT_EQ(board.counter().getValue("runeEscapeMove"), 1);
    EXPECT_EQ(board.stone(2, 2)->ownKind(), StoneType::RUNE_CLAW);
}

TEST_F(RuneControllerTest, theyLeaveFromLeftToRightHoweverTheLevelListsItsExits) {
    openExit(2, 2);
    openExit(0, 2);
    // The exit at (2, 2) is listed twice and before the left one, yet there must be two escapes,
    // starting from the left.
    openExit(2, 2);
    const GameStone* left = placeRune(0, 2);
    placeRune(2, 2);
    std::vector<Combination*> escapes;
    runes.haveCompletedRunes(escapes);
    ASSERT_EQ(escapes.size(), 2u);
    EXPECT_EQ(escapes.front()->stone(), left);
}

TEST_F(RuneControllerTest, knowsHowFarTheyHaveCome) {
    EXPECT_LT(runes.getProgeress(0, 2), 0) << "no ways are drawn";
    board.cell(0, 0)->runePath = {{0, 0}, {0, 1}, {0, 2}};
    board.cell(3, 0)->runePath = {{3, 0}, {3, 1}, {3, 2}, {2, 2}};
    runes.setupSource();
    GameStone* left = placeRune(0, 0);
    placeRune(3, 1);
    EXPECT_DOUBLE_EQ(runes.getProgeress(0, 2), 0);

    board.field().swap(left, board.stone(0, 1));
    // A swap by hand is no move, so its end is announced here.
    board.get<events::EventDispatcher>().dispatchEvent(events::Event(M3GameEvent::MOVE_END));
    EXPECT_FLOAT_EQ(static_cast<float>(runes.getProgeress(0, 2)), 1.0f / 6) << "one step of two ways of three";
    // The arguments are runes out and runes in all. The leading rune adds its share of a way: (1 +
    // 1/3) / 2 = 2/3, and with none out (0 + 1/3) / 2 = 1/6.
    EXPECT_FLOAT_EQ(static_cast<float>(runes.getProgeress(1, 2)), 0.5f + 1.0f / 3 / 2) << "the nearest counts";
    left->setStoneType(StoneType::RED);
    // The leader is no longer a rune, so its third is lost and 1 / 2 remains.
    EXPECT_FLOAT_EQ(static_cast<float>(runes.getProgeress(1, 2)), 0.5f);
    EXPECT_DOUBLE_EQ(runes.getProgeress(2, 2), 1);
}

}  // namespace game::match3
