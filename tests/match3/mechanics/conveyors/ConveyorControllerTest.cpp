/*
 * Checks the belts that carry stones and cell layers along a path. A belt is written into the
 * settings of its first cell, and its typeActivation decides what moves it: 1 the passing of
 * moves, 2 triggers with its id, 3 the player's own explosions. Each test builds a board with
 * belts, starts or passes a move, and compares the rows before and after. A belt that can't work
 * is reported while the board is built and then left out.
 */
#include <gmock/gmock.h>

#include "match3/board/Poster.h"
#include "tests/match3/mechanics/activation/MovingBoard.h"

namespace game::match3 {

namespace {

using testing::HasSubstr;

// Goes clockwise round two by two cells from 0, 0. The first cell is not listed, and the last one
// lies beside it, so the belt is closed.
const std::vector<Position> RING = {{1, 0}, {1, 1}, {0, 1}};

// The settings come after the id and the speed, so a test can give either of them again, as the
// crossing belts do with the id.
std::string belt(std::string_view settings, const std::vector<Position>& path) {
    return fmt::format(R"("conveyorData": {{"id": 1, "speed": 1, "path": {}, {}}})", positions(path), settings);
}

}  // namespace

TEST(ConveyorController, shiftsStonesAndLayersAndHoldsTheBoardWhileThatIsSeen) {
    MovingBoard board({"RG", "YB"}, {{0, 0, R"("ice": 1, "clinchId": 1, )" + belt(R"("typeActivation": 1)", RING)}});
    board.beginMove();
    // The belt holds the board from the start of the move, so the player can't move stones that
    // are about to be carried off.
    EXPECT_FALSE(board.field().active);
    board.play(2);
    // The stones are in their new cells long before the motion has been shown, which is why the
    // board stays held for some 44 further steps.
    EXPECT_EQ(board.rows(), Rows({"YR", "BG"}));
    // The ice belongs to the cell, yet it travels with the stone from 0, 0 to 1, 0.
    EXPECT_TRUE(board.cell(1, 0)->hasIce());
    EXPECT_FALSE(board.cell(0, 0)->hasIce());
    EXPECT_TRUE(board.cell(0, 0)->isClinch()) << "it only travels with moveClinch";
    EXPECT_TRUE(board.get<AbstractStonePathfinder>().isHeld());
    EXPECT_NEAR(board.settle(), 44, 2);
    EXPECT_EQ(board.rows(), Rows({"YR", "BG"})) << "the second pass moves nothing";
    EXPECT_FALSE(board.get<AbstractStonePathfinder>().isHeld());
    EXPECT_TRUE(board.field().active);
}

TEST(ConveyorController, waitsForItsPeriodWhichALockDoesNotRestartButTheCameraDoes) {
    MovingBoard board({"RG", "YB"}, {{0, 0, belt(R"("typeActivation": 1, "period": 2)", RING)}});
    const auto movesInNextPass = [&] {
        const Rows before = board.rows();
        board.pass();
        return board.rows() != before;
    };
    // With a period of 2 the belt rests in one pass and moves in the next.
    EXPECT_FALSE(movesInNextPass());
    EXPECT_TRUE(movesInNextPass());
    EXPECT_FALSE(movesInNextPass());
    // One pass has been counted, so the next would move the belt. The change of camera starts the
    // count again, and it rests.
    board.get<ConveyorController>().cameraWasChanged();
    EXPECT_FALSE(movesInNextPass());

    board.stone(1, 1)->setStoneType(StoneType::LOCK);
    // The period is over here and only the lock stops the belt. The count is kept, so the belt
    // moves in the first pass after the lock has gone.
    EXPECT_FALSE(movesInNextPass());
    board.stone(1, 1)->setStoneType(StoneType::ORANGE);
    EXPECT_TRUE(movesInNextPass());

    board.showColumns(1);
    // Two passes cover a whole period, so a belt that was merely resting would show itself.
    EXPECT_FALSE(movesInNextPass() || movesInNextPass()) << "one of its cells is out of sight";
}

TEST(ConveyorController, advancesOnceForEachTriggerWithItsId) {
    MovingBoard board({"RG#R", "YB#R", "###R"}, {{0, 0, belt(R"("typeActivation": 2)", RING)},
                                                 {3, 0, triggerFor(1)},
                                                 {3, 1, triggerFor(1)},
                                                 {3, 2, triggerFor(7)}});
    board.beginMove();
    // A belt that waits for triggers must not hold the board before one has gone off.
    EXPECT_TRUE(board.field().active);
    for (int y = 0; y < 3; ++y) {
        board.hit(board.stone(3, y));
    }
    board.settle();
    // Two of the three triggers have the belt's id of 1, so it takes two steps: from RG over YB to
    // YR over BG, and then to BY over GR. The third has the id 7 and adds none.
    EXPECT_EQ(board.rows(), Rows({"BY#-", "GR#-", "###-"}));
    board.pass();
    EXPECT_EQ(board.rows()[0], "BY#-") << "activations don't carry over";
}

TEST(ConveyorController, anActivityBeltAnswersOnlyToThePlayersOwnExplosions) {
    for (const bool byPlayer : {false, true}) {
        MovingBoard board({"RGBY"}, {{0, 0, belt(R"("typeActivation": 3)", {{1, 0}, {2, 0}, {3, 0}})}});
        board.beginMove();
        board.hit(board.stone(1, 0), byPlayer);
        board.settle();
        // The hit leaves R-BY. The player's own then moves the belt by one cell, which also
        // carries the gap along and brings Y from the end back to the start.
        EXPECT_EQ(board.rows()[0], byPlayer ? "YR-B" : "R-BY");
    }
}

TEST(ConveyorController, anOpenBeltLeadsThroughItsPortals) {
    // The portals are at the end and at the start of the path, so Y goes in at 2, 1 and comes out
    // at 0, 0.
    const std::string portals = fmt::format(R"("typeActivation": 1, "portals": {})", positions({{2, 1}, {0, 0}}));
    MovingBoard board({"RGB", "##Y"}, {{0, 0, belt(portals, {{1, 0}, {2, 0}, {2, 1}})}});
    board.pass();
    EXPECT_EQ(board.rows(), Rows({"YRG", "##B"}));

    const Conveyor& conveyor = *board.get<ConveyorController>().getConveyors().front();
    // Cell 3 is the last of the path. Its stone is shown coming in from -1, 0, one cell outside
    // the board, so that it slides into the first cell instead of crossing the board.
    const Conveyor::Step step = conveyor.getMovePath(3).front();
    EXPECT_EQ(step.from, Position(-1, 0));
    EXPECT_EQ(step.teleportOutDirection, Direction::LEFT);
    EXPECT_EQ(step.teleportInDirection, Direction::BOTTOM);
    // The first cell of an open belt has none before it. The one at 2, 0 is a corner and joins the
    // left side to the bottom.
    EXPECT_EQ(board.cell(0, 0)->conveyorDirections->direction1, nullptr);
    EXPECT_EQ(board.cell(2, 0)->conveyorDirections->direction1, Direction::LEFT);
    EXPECT_EQ(board.cell(2, 0)->conveyorDirections->direction2, Direction::BOTTOM);
}

TEST(ConveyorController, beltsThatCrossMoveOneAfterTheOtherAndLoseNoStone) {
    MovingBoard board({"#O#", "RGB", "#Y#"}, {{0, 1, belt(R"("typeActivation": 1)", {{1, 1}, {2, 1}})},
                                              {1, 0, belt(R"("typeActivation": 1, "id": 2)", {{1, 1}, {1, 2}})}});
    board.pass();
    // The first belt turns RGB into BRG, which puts R where they cross. The second then carries O,
    // R and Y down by one, so R goes on to the bottom and Y comes to the top.
    EXPECT_EQ(board.rows(), Rows({"#Y#", "BOG", "#R#"}));
}

TEST(ConveyorController, aPosterFollowsItsCornerWhileItFitsTheBoard) {
    MovingBoard board({"RGB", "GBR"}, {{0, 0, belt(R"("typeActivation": 1)", {{1, 0}, {2, 0}})}});
    Poster poster(board.cell(0, 0), board.cell(1, 1));
    board.cell(0, 0)->poster = &poster;
    board.pass();
    EXPECT_EQ(poster.cellBottomRight(), board.cell(2, 1));
    board.pass();
    // A second step would put the right half of the poster into column 3, outside the board, so it
    // stays where the first step took it.
    EXPECT_EQ(poster.cellTopLeft(), board.cell(1, 0));
}

TEST(ConveyorController, impossibleBeltsAreLoggedAndLeftOut) {
    const std::pair<std::string, const char*> cases[] = {
        {belt(R"("typeActivation": 1)", {{1, 0}, {3, 0}}), "leaves the board"},
        {belt(R"("typeActivation": 1)", {{1, 0}, {2, 1}}), "finish"},
        {belt(R"("typeActivation": 1)", {{1, 0}, {0, 0}}), "twice"},
        {belt(R"("typeActivation": 1, "period": 0)", RING), "period"},
        {belt(R"("typeActivation": 4)", RING), "activation"},
        {belt(R"("typeActivation": 1, "speed": 2147483647)", RING), "speed"},
    };
    for (const auto& [settings, fault] : cases) {
        MovingBoard board({"RGO", "YBP"}, {{0, 0, settings}, {2, 1, R"("motionData": {"motionType": 2})"}});
        EXPECT_THAT(board.errors.takeErrors(), HasSubstr(fault));
        board.pass();
        // The belt's stones stand still, but the one with motionData is gone after the pass, so
        // the rest of the board works on without the belt.
        EXPECT_EQ(board.rows(), Rows({"RGO", "YB-"})) << fault;
    }
}

}  // namespace game::match3
