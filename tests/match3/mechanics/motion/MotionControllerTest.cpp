/*
 * Tests stones that walk along a road, one step for each hit they take. A hit grants a step, the
 * controller turns the granted steps into a plan of swaps, and the plan is carried out over time,
 * with the stone changing places with whatever stands ahead. The level of the stone is the number
 * of steps still to go, so a walk that fails leaves it as it was. feed() stops while the plan is
 * still there to be read with planOf(), and walk() plays on until the board rests.
 */
#include <gmock/gmock.h>

#include "match3/board/MotionData.h"
#include "match3/board/MotionSwap.h"
#include "match3/generation/cellSelectors.h"
#include "tests/match3/mechanics/activation/MovingBoard.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// The text in more comes last, after a comma, so it must not be empty or the JSON breaks. Passing
// it replaces the default, so such a cell has no id unless the text gives one.
std::string motionCell(int motionType, const std::vector<Position>& road = {}, std::string_view more = R"("id": 1)") {
    return fmt::format(R"("motionData": {{"motionType": {}, "subTypes": [2], "road": {}, {}}})", motionType,
                       positions(road), more);
}

std::string startOf(const std::vector<Position>& road, std::string_view more = R"("id": 1)") {
    return motionCell(MotionData::START, road, more);
}

// Joins the kind of each swap with its part in a straight run, as in "moved" + "_line". The plan
// has to be read before the board settles.
std::vector<std::string> planOf(const GameStone* stone) {
    std::vector<std::string> types;
    for (const MotionSwap* swap : stone->getInfo().motion()->swaps) {
        types.push_back(swap->motionType + swap->typeLine);
    }
    return types;
}

/// Begins a move in which a stone is hit several times, and plays until the motion stone has started to carry out its
/// steps.
void feed(MovingBoard& board, GameStone* stone, int hits) {
    board.beginMove();
    while (hits-- > 0) {
        board.hit(stone);
    }
    // These ticks are part of the walk, which is why the timing tests add 25 to what settle()
    // returns.
    board.play(25);
}

void walk(MovingBoard& board, GameStone* stone, int hits) {
    feed(board, stone, hits);
    board.settle();
}

/// A road of one cell into a portal, and from its exit one cell to the finish.
MovingBoard boardWithPortal(std::string_view entry = R"("id": 1)") {
    return {{"RGB#YOP"},
            {{0, 0, startOf({{1, 0}, {2, 0}})},
             {2, 0, motionCell(MotionData::PORTAL_IN, {}, entry)},
             {4, 0, motionCell(MotionData::PORTAL_OUT, {{5, 0}, {6, 0}})},
             {6, 0, motionCell(MotionData::FINISH)}}};
}

}  // namespace

TEST(MotionController, eachHitGrantsAStepAndTheFinishCollectsTheStone) {
    MovingBoard board({"RGBY"}, {{0, 0, startOf({{1, 0}, {2, 0}, {3, 0}})}, {3, 0, motionCell(MotionData::FINISH)}});
    GameStone* stone = board.stone(0, 0);
    EXPECT_EQ(board.rows(), Rows({"*GB-"}));
    // The road has three cells, so the stone starts at level 3.
    EXPECT_EQ(stone->getLevel(), 3);
    EXPECT_EQ(board.counter().getValue("total_motion_stepseffect_motion_2"), 3);

    feed(board, stone, 1);
    EXPECT_THAT(planOf(stone), ElementsAre("eat", "moved"));
    // The step in progress leads to column 1, so only the cells after it count as ahead.
    EXPECT_THAT(board.get<MotionController>().getForwardCells(), ElementsAre(board.cell(2, 0), board.cell(3, 0)));
    board.settle();
    // The green stone has taken the place that the walker left, and must be free to fall again
    // afterwards.
    EXPECT_EQ(board.rows(), Rows({"G*B-"}));
    EXPECT_EQ(stone->getLevel(), 2);
    EXPECT_TRUE(board.stone(0, 0)->canFall());

    // Only two steps are left, so one of the three hits is surplus. The steps counted are 3, not
    // 4, and the finish takes the stone off the board.
    walk(board, stone, 3);
    EXPECT_EQ(board.rows(), Rows({"GB--"}));
    EXPECT_EQ(board.counter().getValue("current_motion_steps"), 3);
    EXPECT_EQ(board.counter().getValue("motion"), 1);
    EXPECT_EQ(board.errors.takeErrors(), "");
}

TEST(MotionMove, straightRunsGoInOneWithTheLinedStyle) {
    const std::vector<Position> road = {{1, 0}, {2, 0}, {3, 0}, {3, 1}, {2, 1}};
    // Four steps: three to the right, which are joined into start, line and end, and one down
    // after the bend, which stands alone.
    MovingBoard lined({"RGBY", "##OP"}, {{0, 0, startOf(road)}});
    feed(lined, lined.stone(0, 0), 4);
    EXPECT_THAT(planOf(lined.stone(0, 0)), ElementsAre("eat", "moved_start", "moved_line", "moved_end", "moved"));
    // The sum is 392 ticks, so settle() should take about 367 after the 25 played by feed().
    EXPECT_NEAR(25 + lined.settle(), 20 + 150 + 4 * 6 + 50 + 34 + 47 + 67, 3);

    MovingBoard plain({"RGBY", "##OP"}, {{0, 0, startOf(road)}});
    // In the plain style steps aren't joined, and each costs the same 77 ticks: 170 + 2 * 77 = 324
    // for two.
    plain.get<MotionController>().moveStyle = &MotionMoveStyle::PLAIN;
    feed(plain, plain.stone(0, 0), 2);
    EXPECT_NEAR(25 + plain.settle(), 20 + 150 + 2 * (10 + 67), 3);
}

TEST(MotionController, aHitOnAMovingStoneIsUsedWhenItHasArrived) {
    MovingBoard board({"RGBY"}, {{0, 0, startOf({{1, 0}, {2, 0}, {3, 0}})}});
    GameStone* stone = board.stone(0, 0);
    feed(board, stone, 1);
    // The stone is on its way by now. The new hit doesn't change the plan that is running, but is
    // kept for a second step, so the stone ends two cells from its start.
    board.play(170);
    board.hit(stone);
    EXPECT_THAT(planOf(stone), ElementsAre("eat", "moved"));
    board.settle();
    EXPECT_EQ(board.rows(), Rows({"GB*Y"}));
}

TEST(MotionController, whatBarsTheWayCostsTheStep) {
    struct Case {
        std::string ahead;
        const char* start;
        // Whether the stone sets out and bumps into the obstacle, or doesn't try at all and its
        // plan ends with "eat".
        bool bumps;
    };
    const Case cases[] = {
        {R"("ice": 1)", R"("id": 1)", true},
        {R"("fish": 1)", R"("id": 1)", true},
        {motionCell(MotionData::PORTAL_IN, {}, R"("keyCount": 1)"), R"("id": 1)", true},
        {R"("blue": 1)", R"("neighbour": true)", true},
        {R"("allowedMove": false)", R"("id": 1)", false},
    };
    for (const auto& [ahead, start, bumps] : cases) {
        // The road is a single diagonal step. In the fourth case the stone ahead is an ordinary
        // one, and it is the start's neighbour setting that forbids the diagonal.
        MovingBoard board({"R#", "#G"}, {{0, 0, startOf({{1, 1}}, start)}, {1, 1, ahead}});
        GameStone* stone = board.stone(0, 0);
        feed(board, stone, 1);
        EXPECT_EQ(planOf(stone).back(), bumps ? "blocked" : "eat") << ahead;
        board.settle();
        EXPECT_EQ(board.stone(0, 0), stone) << ahead;
        // The hit is used up, but the road is as long as before.
        EXPECT_EQ(stone->getLevel(), 1) << ahead;
    }
}

TEST(MotionMove, waitsForBusyStonesButNotForEver) {
    MovingBoard board({"RGBY"}, {{0, 0, startOf({{1, 0}, {2, 0}})}, {1, 0, startOf({{2, 0}, {3, 0}})}});
    GameStone* behind = board.stone(0, 0);
    GameStone* ahead = board.stone(1, 0);
    feed(board, behind, 1);
    // The stone ahead has had no hit, so waiting would be pointless and the walk is given up
    // early.
    EXPECT_LT(board.settle(), 200) << "the other will not move away";
    EXPECT_EQ(behind->getLevel(), 2);

    feed(board, behind, 1);
    // Now both can go. From "**BY" the one ahead swaps with blue, giving "*B*Y", and the one
    // behind then swaps with it too, giving "B**Y".
    board.hit(ahead);
    board.settle();
    EXPECT_EQ(board.rows(), Rows({"B**Y"}));

    // This lock is never released, so the stone waits as long as it may, about 150 + 29 * 106 =
    // 3224 ticks, and then gives up its step.
    board.stone(3, 0)->lockCombination = true;
    feed(board, ahead, 1);
    EXPECT_NEAR(board.settle(), 150 + 29 * 106, 10);
    EXPECT_EQ(ahead->getLevel(), 1);
}

TEST(MotionController, aPortalLeadsOntoTheRoadOfItsExit) {
    MovingBoard board = boardWithPortal();
    GameStone* stone = board.stone(0, 0);
    // Two steps to the entry and two from the exit to the finish; the passage itself isn't
    // counted.
    EXPECT_EQ(board.counter().getValue("total_motion_steps"), 4);
    feed(board, stone, 2);
    // The second hit leads onto the entry, and the way in and out comes with it at no further
    // cost.
    EXPECT_THAT(planOf(stone), ElementsAre("eat", "moved", "portal_in", "portal_out"));
    EXPECT_TRUE(board.cell(2, 0)->motionData->lockPortalIn);
    board.settle();
    EXPECT_EQ(board.rows(), Rows({"G--#*O-"}));
    EXPECT_FALSE(board.cell(2, 0)->motionData->lockPortalIn);
    EXPECT_EQ(board.counter().getValue("motion_in_portal"), 1);
    EXPECT_EQ(stone->getLevel(), 2);

    walk(board, stone, 1);
    EXPECT_EQ(board.rows(), Rows({"G--#-*-"})) << "the stone that was pushed onto the exit is gone";
    EXPECT_EQ(board.get<StoneCounter>().stoneNumById(StoneType::ORANGE, StoneEffect::NONE, 1, false), 0);
    EXPECT_EQ(board.counter().getValue("current_motion_steps"), 3);
}

TEST(MotionController, aStoneStaysInAPortalUntilItsExitIsInSight) {
    MovingBoard board = boardWithPortal();
    GameStone* stone = board.stone(0, 0);
    // Shows columns 0 to 2: the entry is in view, the exit in column 4 is not.
    board.showColumns(3);
    walk(board, stone, 2);
    board.play(50);
    // On the board the stone already occupies the exit cell; only its appearance there is held
    // back.
    EXPECT_EQ(board.stone(4, 0), stone);
    EXPECT_TRUE(stone->getInfo().motion()->inPortal);

    board.showColumns(7);
    board.pass();
    board.play(250);
    EXPECT_FALSE(stone->getInfo().motion()->inPortal);
    // Coming out takes no step, since two of the four are still to go.
    EXPECT_EQ(stone->getLevel(), 2);
}

TEST(MotionController, aWalkThatEndsBeforeThePortalLeavesItOpen) {
    MovingBoard board = boardWithPortal();
    feed(board, board.stone(0, 0), 2);
    // The ice comes after the plan was made and the portal locked, so the walk breaks off at its
    // first step. The lock must be undone, or no stone could enter later.
    board.cell(1, 0)->iceLevel = 1;
    board.settle();
    EXPECT_FALSE(board.cell(2, 0)->motionData->lockPortalIn);
    EXPECT_EQ(board.counter().getValue("motion_in_portal"), 0);
}

TEST(MotionController, aPortalCoversItsAreaAlsoAfterAKeyHitIt) {
    MovingBoard board({"RG", "BY", "OP"},
                      {{0, 2, motionCell(MotionData::PORTAL_IN, {}, R"("keyCount": 2, "portalPivot": "TOP_RIGHT")")}});
    // With its pivot at the top right the portal covers two by two cells, from (0, 2) up to (1,
    // 1), so a cell of that area leads back to the one that holds the data.
    EXPECT_EQ(board.get<MotionController>().cellParent(board.cell(1, 1)), board.cell(0, 2));
    EXPECT_THAT(board.table().selectCells(selectors::PORTAL_IN_AREA(board.cell(1, 1))), ElementsAre(board.cell(0, 2)));
    board.beginMove();
    board.hit(board.stone(0, 2));
    board.hit(board.stone(1, 1));
    board.settle();
    // The two hits fall on different cells of the same portal in one move, and take one key, not
    // two.
    EXPECT_EQ(board.cell(0, 2)->motionData->keyCount, 1);
    EXPECT_EQ(board.rows(), Rows({"RG", "--", "--"}));
}

TEST(MotionController, energyIsOfMostUseWhereTheWayIsFreeLongest) {
    MovingBoard board({"RGBY", "GBYR"}, {{0, 0, startOf({{1, 0}, {2, 0}, {3, 0}})},
                                         {0, 1, startOf({{1, 1}, {2, 1}})},
                                         {3, 0, R"("ice": 1)"},
                                         {1, 1, R"("ice": 1)"}});
    const std::vector stones{board.stone(0, 0), board.stone(0, 1)};
    for (const bool priorityFree : {false, true}) {
        board.get<FieldBuilderDO>().motionPriorityFree = priorityFree;
        board.get<MotionController>().updateBlokedPriority(stones);
        // The value is the number of free steps, negated, so lower is better. Ice in column 3
        // leaves this stone two steps: -2.
        EXPECT_EQ(stones[0]->antiPriority, -2);
        // Ice bars this stone's first step, so it has none: 0, or 1 with motionPriorityFree, which
        // ranks it lower still.
        EXPECT_EQ(stones[1]->antiPriority, priorityFree ? 1 : 0);
    }
}

TEST(MotionController, roadsEndWhereTheyLeaveTheBoardOrWouldLeadInACircle) {
    MovingBoard offBoard({"RG"}, {{0, 0, startOf({{1, 0}, {2, 0}, {0, 0}})}});
    EXPECT_THAT(offBoard.errors.takeErrors(), HasSubstr("leaves the board"));
    // The road is cut at the first cell outside the board. The cell after it is dropped too,
    // although it exists, and one step is left.
    EXPECT_EQ(offBoard.stone(0, 0)->getLevel(), 1);

    MovingBoard loop({"RGBY"}, {{0, 0, startOf({{1, 0}})},
                                {1, 0, motionCell(MotionData::PORTAL_IN)},
                                {3, 0, motionCell(MotionData::PORTAL_OUT, {{2, 0}, {1, 0}})}});
    EXPECT_THAT(loop.errors.takeErrors(), HasSubstr("circle"));
    // One step to the entry and one from the exit to column 2. The next cell is the entry again,
    // so the road ends before it.
    EXPECT_EQ(loop.counter().getValue("total_motion_steps"), 2);
}

}  // namespace game::match3
