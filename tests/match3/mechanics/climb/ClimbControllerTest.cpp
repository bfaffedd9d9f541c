/*
 * Checks how climbers move, leave through an exit and come from a spawn. Climbers go against the
 * direction in which stones fall, one step for each ordinary move. A climbData of type 2 is an
 * exit and one of type 1 a spawn, and tests that configure them and then pass moves call
 * setupSource in between, so that the controller knows them. The last two tests add a generator
 * rule that has a climber due, as a spawn gives none without it.
 */
#include <gtest/gtest.h>

#include "match3/board/ClimbData.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/mechanics/climb/ClimbController.h"
#include "match3/mechanics/climb/CreateClimbCellsAction.h"
#include "tests/match3/ConfiguredBoard.h"

namespace game::match3 {

namespace {

constexpr std::string_view CLIMBER = R"({"effect_climb": 1})";

/// The generators have a climber due whenever none is on the board.
void oneClimberAtOnce(context::Injector& injector) {
    injector.get<FieldBuilderDO>()->balanceData.stones.children.emplace_back(
        *readJson(R"({"type": "random_type", "rndColors": "red;green", "effect": "effect_climb", "percent": 1,
                      "onField": 1, "level": 1})"));
}

}  // namespace

TEST(ClimbControllerTest, takesOneStepPastHolesAndChestsButNotPastBlockers) {
    // The climber starts in row 2 and the setting is for the cell in row 1. Row 1 means a plain
    // step, row 0 that the cell was passed over, and row 2 that the climber stayed. With
    // neighbourOnly a hole stops it, but a chest is still passed over.
    const struct {
        const char* ahead;
        bool neighbourOnly;
        int row;
    } cases[] = {
        {"{}", false, 1},
        {R"({"unused": true})", false, 0},
        {R"({"unused": true})", true, 2},
        {R"({"chest": 1})", true, 0},
        {R"({"plate": 1})", false, 2},
        {R"({"netLevel": 1})", false, 2},
    };
    for (const auto& [ahead, neighbourOnly, row] : cases) {
        ConfiguredBoard board({"B", "G", "R"});
        board.get<FieldBuilderDO>().climbNeighbourOnly = neighbourOnly;
        board.configure(0, 1, ahead);
        const GameStone* climber = board.configure(0, 2, CLIMBER);
        // A booster move is no turn for climbers. If it were, the first case would end in row 0
        // after two steps.
        board.passMove(CycleMode::BOOSTER);
        board.passMove();
        EXPECT_EQ(climber->posY(), row) << ahead;
        // The lock of the step has to be gone afterwards also where the climber could not move.
        EXPECT_FALSE(climber->lockCombination);
    }
}

TEST(ClimbControllerTest, oneThatIsTriedFirstFollowsTheClimberAheadOfIt) {
    ConfiguredBoard board({"RGB"});
    for (const int x : {0, 1, 2}) {
        // Stones fall to the left here, so climbers go to the right.
        board.configure(x, 0, R"({"direction": "left"})");
    }
    board.configure(0, 0, CLIMBER);
    board.configure(1, 0, CLIMBER);
    board.passMove();
    // R is tried first, but G stands in its way. G changes places with B, which gives RBG, and
    // then R does the same, which gives BRG.
    EXPECT_EQ(board.rows(), Rows{"BRG"});
}

TEST(ClimbControllerTest, anExitCostsAtMostTheMovesLeftAndClosesTheSpawnBelowIt) {
    ConfiguredBoard board({"R", "G", "B"});
    board.get<FieldBuilderDO>().climbPenalty = 5;
    // The passed move uses one of the four, so three are left when the climber reaches the penalty
    // of 5. It is cut to 3, and with no move left the level is lost.
    board.counter().setCounterValue("has_moves", 4);
    const GameStone* climber =
        board.configure(0, 0, R"({"effect_climb": 1, "climbData": {"type": 2, "visible": true}})");
    board.configure(0, 2, R"({"climbData": {"type": 1}})");
    board.get<ClimbController>().setupSource();
    board.passMove();

    EXPECT_EQ(climber->penalti, 3);
    EXPECT_EQ(board.field().isLevelEnd(), LevelStatus::LOST);
    EXPECT_EQ(board.rows(), Rows({"-", "G", "B"}));
    EXPECT_EQ(board.counter().getValue("effect_climb"), 0) << "it was not collected";
    EXPECT_TRUE(board.cell(0, 0)->climb->hide);
    EXPECT_FALSE(board.cell(0, 2)->climb->active);
}

TEST(ClimbControllerTest, aContinuedLevelAboutClimbersOpensASpawnAgainIfAllAreClosed) {
    // A spawn opens only if the goal is about climbers and no other spawn is open. The second case
    // fails on the other spawn and the third on the goal.
    const struct {
        const char* goal;
        bool isOtherOpen;
        bool opens;
    } cases[] = {{"climb", false, true}, {"climb", true, false}, {"bomb", false, false}};
    for (const auto& [goal, isOtherOpen, opens] : cases) {
        ConfiguredBoard board({"RG", "GB", "BR"}, oneClimberAtOnce);
        board.get<FieldBuilderDO>().requirements.push_back(
            parseRequirements({Value::map({{"type", "bonus"}, {"subType", goal}, {"count", 9}})}).front());
        board.configure(0, 0, R"({"climbData": {"type": 2, "visible": true}})");
        board.configure(0, 2, R"({"climbData": {"type": 1}})");
        // Puts the exit and its spawn into the state in which a climber that has left leaves them.
        board.cell(0, 0)->climb->hide = true;
        board.cell(0, 2)->climb->active = false;
        if (isOtherOpen) {
            board.configure(1, 2, R"({"climbData": {"type": 1}})");
        }
        board.timeline().addAction(make<CreateClimbCellsAction>(), 0);
        // An action that finds nothing to open must not start a cycle, or the board would be busy
        // for no reason.
        EXPECT_EQ(board.timeline().cycleStarted(), opens) << goal;
        board.settle();
        EXPECT_EQ(board.cell(0, 0)->climb->hide, !opens) << goal;
        EXPECT_EQ(board.count(selectors::CLIMB_STONE), opens ? 1 : 0) << goal;
    }
}

TEST(ClimbControllerTest, aSpawnTurnsAPlainStoneOfItsAreaAndABonusOnlyForLackOfOne) {
    for (const bool hasPlain : {true, false}) {
        ConfiguredBoard board({"RGB"}, oneClimberAtOnce);
        // Only the first position of the area is on this board of three cells in a row. The other
        // two lie outside and must be passed over. B is plain too, but not in the area, so it may
        // not be chosen.
        board.configure(0, 0, R"({"effect_vertical": 1,
            "climbData": {"type": 1, "area": [{"x": 1, "y": 0}, {"x": 3, "y": 0}, {"x": -1, "y": 9}]}})");
        // A marked stone is not plain, which leaves the spawn only the bonus on its own cell.
        board.stone(1, 0)->mark = !hasPlain;
        board.get<ClimbController>().setupSource();
        board.passMove();
        board.passMove();
        // The flag serves as the column: 1 for the plain stone and 0 for the bonus.
        EXPECT_EQ(board.table().selectStones(selectors::CLIMB_STONE), std::vector{board.stone(hasPlain, 0)});
    }
}

}  // namespace game::match3
