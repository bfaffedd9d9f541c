/*
 * Checks the judges that say how far a goal has come, whether it is complete, and which stones,
 * cells and counters serve it. The fixture puts two small replacements into the board's injector:
 * a boss that can be switched on and has a counter of his own, and a level controller that passes
 * its questions back to the checkers. Tests fill the player's counter from JSON or change cells of
 * a board of three by three, and then ask the checkers directly.
 */
#include <gtest/gtest.h>

#include "match3/board/CellColor.h"
#include "match3/board/ColumnData.h"
#include "match3/goals/RequirementCheckers.h"
#include "platform/base/Json.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

namespace {

class WithBoss : public BossAIController {
public:
    bool isBossLevel() const override { return isLevel; }
    // A counter apart from the player's, so that a test can tell whose progress was read.
    LevelCounter* bossCounter() const override { return counter.get(); }

    bool isLevel = false;
    Ref<LevelCounter> counter = make<LevelCounter>();
};

// Sends the question of the controller back to the checkers, so that goals nested in other goals
// are judged by the same rules.
class Judging : public LevelCompleteController {
public:
    static const ClassInfo& info() {
        // Naming the field here lets the injector fill it. The pointer is null until then, so an
        // instance made by hand could not answer.
        static const ClassInfo info =
            ClassInfo::of<Judging, LevelCompleteController>("Judging").inject(&Judging::_checkers);
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    bool checkRequirementComplete(const LevelRequirement& goal, const LevelCounter& counter, bool forMode) override {
        return _checkers->isComplete(goal, counter, forMode);
    }

private:
    RequirementCheckers* _checkers = nullptr;
};

class RequirementCheckersTest : public testing::Test {
protected:
    static void map(context::Injector& injector) {
        // Singletons are needed here: the fixture must get the same boss that the checkers ask, or
        // switching him on would have no effect. The cast to WithBoss below also relies on this
        // mapping.
        injector.map<BossAIController>().toSingleton<WithBoss>();
        injector.map<LevelCompleteController>().toSingleton<Judging>();
    }

    static LevelRequirement goal(std::string_view json) { return LevelRequirement(readJson(json).value()); }

    void count(std::string_view json) {
        // Cleared first, since a counter left from the last case would be added to the picture of
        // the next one.
        counter.clear();
        const Value values = readJson(json).value();
        for (const auto& [key, value] : values.entries()) {
            counter.setCounterValue(key, value.toInt());
        }
    }

    // Has to stay the first member. Members are set up in the order of their declaration, and the
    // references below are taken from this board.
    TestBoard board{{"RGB", "GBR", "BRG"}, map};
    RequirementCheckers& checkers = board.get<RequirementCheckers>();
    WithBoss& boss = static_cast<WithBoss&>(board.get<BossAIController>());
    LevelCounter& counter = board.get<LevelCounter>();
};

}  // namespace

TEST_F(RequirementCheckersTest, tellHowFarAGoalHasCome) {
    struct Case {
        const char* goal;
        const char* counters;
        int count;
        double progress;
        bool complete;
    };
    const Case cases[] = {
        {R"({"type": "stone", "stone": "red", "count": 8})", R"({"red": 6, "blue": 99})", 6, 0.75, false},
        {R"({"type": "stone", "stone": "red", "count": 8})", R"({"red": 12})", 12, 1, true},
        {R"({"type": "ice"})", "{}", 0, 1, true},
        {R"({"type": "scores", "count": 200})", R"({"scores": 300})", 300, 1.5, true},
        {R"({"type": "bonus", "count": 4, "effects": [{"id": "effect_bomb"}, {"id": "effect_square"}]})",
         R"({"effect_bomb": 1, "effect_square": 1, "effect_super": 9})", 2, 0.5, false},
        {R"({"type": "bonus_bonus", "subType": "lineBomb", "count": 1})", R"({"lineBomb": 1})", 1, 1, true},
        {R"({"type": "stone", "stone": "motion", "count": 1})",
         R"({"current_motion_steps": 3, "total_motion_steps": 4})", 0, 0.75, false},
        {R"({"type": "motion_stone", "subType": "effect_motion_2", "count": 1})",
         R"({"current_motion_stepseffect_motion_2": 3, "total_motion_stepseffect_motion_2": 2})", 0, 1.5, false},
        {R"({"type": "motion_stone", "subType": "effect_motion_2", "count": 1})", "{}", 0, 0, false},
        {R"({"type": "blocker", "subType": "destroyNet", "count": 2})", R"({"destroyNet": 1})", 1, 0.5, false},
        // Pieces that spread must be cleared from the board, and the count is what is left of them.
        {R"({"type": "water", "count": 10})", R"({"water": 14})", 14, 0, false},
        {R"({"type": "water", "count": 10})", R"({"water": 4})", 10, 0.6, false},
        {R"({"type": "water", "count": 10})", R"({"water": 12, "water_destroy": 3})", 12, 0, false},
        {R"({"type": "ink_element", "count": 10})", R"({"ink_element_destroy": 3})", 0, 1, true},
        {R"({"type": "blocker", "subType": "destroySand", "count": 10})",
         R"({"destroySand": 5, "destroySand_destroy": 20})", 5, 0.5, false},
        {R"({"type": "nothing that is known"})", "{}", 0, 0, false},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(fmt::format("{} {}", test.goal, test.counters));
        count(test.counters);
        EXPECT_EQ(checkers.count(goal(test.goal), counter), test.count);
        EXPECT_DOUBLE_EQ(checkers.progress(goal(test.goal), counter), test.progress);
        EXPECT_EQ(checkers.isComplete(goal(test.goal), counter), test.complete);
    }
}

TEST_F(RequirementCheckersTest, whatSpreadsIsCountedForCamerasAndBesideABoss) {
    const LevelRequirement water = goal(R"({"type": "water", "count": 10})");
    count(R"({"water": 5, "water_destroy": 10})");
    // Ten are destroyed as wanted, but five are still on the board, and in an ordinary level those
    // decide.
    EXPECT_FALSE(checkers.isComplete(water, counter));
    // The last argument switches to the destroyed pieces, 10 of 10. Beside a boss the same happens
    // without it.
    EXPECT_TRUE(checkers.isComplete(water, counter, true));
    boss.isLevel = true;
    EXPECT_TRUE(checkers.isComplete(water, counter));
    count(R"({"water": 5, "water_destroy": 5})");
    // Now 5 of 10 are destroyed, which gives one half.
    EXPECT_DOUBLE_EQ(checkers.progress(water, counter), 0.5);
    EXPECT_EQ(checkers.count(water, counter), 5);
}

TEST_F(RequirementCheckersTest, movesAreALimitOnlyWhereTheyAreLimited) {
    const LevelRequirement moves = goal(R"({"type": "moves", "count": 20})");
    const LevelRequirement within = goal(R"({"type": "moves", "goal": "fail"})");
    // Outside the mode for moves nothing is limited, so the goal does not stand in the way.
    EXPECT_TRUE(checkers.isComplete(moves, counter));
    counter.mode = "modeMoves";
    EXPECT_EQ(checkers.progress(moves, counter), 0);
    count(R"({"has_moves": 20, "move_count": 5})");
    // 5 of 20 moves are used. The goal itself is complete when they are used up, while the one
    // marked as fail holds as long as some are left.
    EXPECT_EQ(checkers.progress(moves, counter), 0.25);
    EXPECT_FALSE(checkers.isComplete(moves, counter));
    EXPECT_TRUE(checkers.isComplete(within, counter));
    count(R"({"has_moves": 20, "move_count": 20})");
    EXPECT_TRUE(checkers.isComplete(moves, counter));
    // Without has_moves there is no limit to divide by, so progress is 0, and the goal marked as
    // fail no longer holds.
    count(R"({"move_count": 1})");
    EXPECT_EQ(checkers.progress(moves, counter), 0);
    EXPECT_FALSE(checkers.isComplete(within, counter));
}

TEST_F(RequirementCheckersTest, knowWhatServesAGoal) {
    // One stone and its cell get everything that the goals below ask for. Its neighbour is green
    // and stands on the other cell colour, so it must fail each of them.
    board.stone(0, 0)->mark = true;
    board.stone(0, 0)->netLevel = 1;
    board.cell(0, 0)->iceLevel = 1;
    board.cell(0, 0)->puddleLevel = 1;
    board.cell(0, 0)->cellColor = CellColor::DARKNESS;
    board.cell(1, 0)->cellColor = CellColor::LIGHT;
    board.stone(0, 0)->setEffect(StoneEffect::BOMB);
    const GameStone& served = *board.stone(0, 0);
    const GameStone& other = *board.stone(1, 0);
    for (const char* json : {
             R"({"type": "stone", "stone": "red"})",
             R"({"type": "mark"})",
             R"({"type": "ice"})",
             R"({"type": "puddle"})",
             R"({"type": "blocker", "subType": "destroyNet"})",
             R"({"type": "cell_color", "subType": "colorCell1"})",
             R"({"type": "bonus", "effects": [{"id": "effect_bomb"}]})",
             R"({"type": "bonus_bonus", "subType": "lineBomb"})",
         }) {
        EXPECT_TRUE(checkers.isGoal(goal(json), served)) << json;
        EXPECT_FALSE(checkers.isGoal(goal(json), other)) << json;
    }
    // Moves are not served by a stone, and a null cell is answered with false.
    EXPECT_FALSE(checkers.isGoal(goal(R"({"type": "moves"})"), served));
    EXPECT_FALSE(checkers.isGoalCell(goal(R"({"type": "ice"})"), nullptr));
    // A stone at a place off the board has no cell, so a goal about ice must say no instead of
    // reading one.
    const GameStone* outside = board.table().createStone(StoneType::RED, -1, 7);
    EXPECT_FALSE(checkers.isGoal(goal(R"({"type": "ice"})"), *outside));
}

TEST_F(RequirementCheckersTest, aColumnIsAGoalOnlyWhereItStillStands) {
    ColumnData column;
    // Both cells point to the same column data, and the number kept for a cell decides: 1 still
    // stands, 0 is gone. The cell at (0, 2) has no column data at all.
    column.cells.set(board.cell(0, 0), 1);
    column.cells.set(board.cell(0, 1), 0);
    board.cell(0, 0)->columnData = board.cell(0, 1)->columnData = &column;
    const LevelRequirement columns = goal(R"({"type": "column"})");
    EXPECT_TRUE(checkers.isGoalCell(columns, board.cell(0, 0)));
    EXPECT_FALSE(checkers.isGoalCell(columns, board.cell(0, 1)));
    EXPECT_FALSE(checkers.isGoalCell(columns, board.cell(0, 2)));
}

TEST_F(RequirementCheckersTest, knowWhichCountersFeedAGoal) {
    struct Case {
        const char* goal;
        const char* key;
        bool feeds;
    };
    for (const Case& test :
         {Case{R"({"type": "stone", "stone": "red"})", "red", true},
          Case{R"({"type": "water"})", "water_destroy", true}, Case{R"({"type": "water"})", "water", false},
          Case{R"({"type": "bonus", "effects": [{"id": "effect_bomb"}]})", "effect_bomb", true},
          Case{R"({"type": "moves"})", "move_count", false}, Case{R"({"type": "boss_fight"})", "boss_fight", false}}) {
        EXPECT_EQ(checkers.goalCounterKey(goal(test.goal), test.key), test.feeds) << test.goal << test.key;
    }
}

TEST_F(RequirementCheckersTest, whileMovesAreTriedOutTheWayOfARuneServesIt) {
    board.stone(1, 0)->setStoneType(StoneType::RUNE_CLAW);
    const LevelRequirement rune = goal(R"({"type": "rune", "stone": "rune_claw", "count": 1})");
    EXPECT_TRUE(checkers.isGoal(rune, *board.stone(1, 0)));
    EXPECT_FALSE(checkers.isGoal(rune, *board.stone(1, 2)));
    // The stone at (1, 2) lies in the rune's way down the column and counts here, though it is no
    // rune. The stone at (0, 2) lies beside that way.
    EXPECT_TRUE(checkers.isGoalUnitTest(rune, *board.stone(1, 2)));
    EXPECT_FALSE(checkers.isGoalUnitTest(rune, *board.stone(0, 2)));

    // The way now turns left at once and goes down the first column, yet the answer stays the old
    // one. The way is remembered, and reset() must be called after the board has changed.
    board.cell(1, 0)->setDirection(Direction::LEFT);
    EXPECT_TRUE(checkers.isGoalUnitTest(rune, *board.stone(1, 2)));
    checkers.reset();
    EXPECT_FALSE(checkers.isGoalUnitTest(rune, *board.stone(1, 2)));
    EXPECT_TRUE(checkers.isGoalUnitTest(rune, *board.stone(0, 2)));
}

TEST_F(RequirementCheckersTest, anAreaIsFilledByStonesOfItsKind) {
    // The area covers two cells, (0, 0) and (1, 0). The rune at (2, 2) lies outside and adds
    // nothing; the one at (1, 0) fills the wanted count of 1.
    const LevelRequirement area =
        goal(R"({"type": "rune_area", "count": 1, "area": {"x": 0, "y": 0, "boundsX": 2, "boundsY": 1}})");
    EXPECT_FALSE(checkers.isComplete(area, counter));
    board.stone(2, 2)->setStoneType(StoneType::RUNE_EYE);
    EXPECT_EQ(checkers.progress(area, counter), 0);
    board.stone(1, 0)->setStoneType(StoneType::RUNE_EYE);
    EXPECT_TRUE(checkers.isComplete(area, counter));
    EXPECT_EQ(checkers.progress(area, counter), 1);
    // Without an area there is nothing to fill, and the goal stays open.
    EXPECT_FALSE(checkers.isComplete(goal(R"({"type": "rune_area"})"), counter));
}

TEST_F(RequirementCheckersTest, aBossWinsByHisOwnGoals) {
    const LevelRequirement withColor = goal(R"({"type": "boss_ai", "bossSettings": {"requirements": [
        {"type": "cell_color", "subType": "colorCell2", "count": 9}, {"type": "ice", "count": 4}]}})");
    const LevelRequirement withIce = goal(R"({"type": "boss_ai", "bossSettings": {"requirements": [
        {"type": "ice", "count": 4}, {"type": "fish", "count": 2}]}})");

    // The player has the ice and the fish that the boss needs, but these do not count for him.
    count(R"({"colorCell1": 3, "ice": 4, "fish": 2})");
    EXPECT_FALSE(checkers.isComplete(withIce, counter));
    EXPECT_FALSE(checkers.isComplete(withColor, counter));
    boss.counter->setCounterValue("ice", 2);
    boss.counter->setCounterValue("fish", 2);
    // The mean of his goals: ice 2 of 4 is 0.5 and fish 2 of 2 is 1, which makes 0.75.
    EXPECT_DOUBLE_EQ(checkers.progress(withIce, counter), 0.75);
    EXPECT_TRUE(checkers.mayContinue(withIce));
    boss.counter->setCounterValue("ice", 4);
    EXPECT_TRUE(checkers.isComplete(withIce, counter));
    // Once the boss has reached these goals the player may not go on.
    EXPECT_FALSE(checkers.mayContinue(withIce));

    // With none of the player's colour left the boss wins, although his own colour stands at 0 of
    // 9. After a loss of this kind the player may still continue.
    counter.setCounterValue("colorCell1", 0);
    EXPECT_TRUE(checkers.isComplete(withColor, counter));
    EXPECT_TRUE(checkers.mayContinue(withColor));
}

}  // namespace game::match3
