/*
 * Checks how a level is judged from its goals and counters: won, lost, still playing or waiting.
 * Tests call build with goals as JSON, set counters directly instead of playing moves, and then
 * ask the controller through judge. The status is computed from whatever the counters hold at that
 * moment, apart from goals that are frozen or were already reached. The later tests cover finding
 * goals by their subject and measuring progress.
 */
#include <gmock/gmock.h>

#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/chest/ChestController.h"
#include "platform/base/Json.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

namespace {

// Reports a chest that is still awaited, so that a level with its goals met can be seen held back.
class WaitingChest : public ChestController {
public:
    bool isWaitedChest() const override { return true; }
};

class LevelCompleteControllerTest : public testing::Test {
protected:
    /// Builds a level with 20 moves, of which 5 are made.
    void build(std::string_view goals, const TestBoard::Mappings& mappings = {}) {
        // Every call replaces the board, so counters set before it are gone and a test can build
        // several levels in turn. The goals are put in before the optional mappings run.
        board = std::make_unique<TestBoard>(std::vector<std::string_view>{"RGB"}, [&](context::Injector& injector) {
            injector.get<FieldBuilderDO>()->requirements = parseRequirements(readJson(goals)->items());
            if (mappings) {
                mappings(injector);
            }
        });
        counter().mode = "modeMoves";
        counter().setCounterValue("has_moves", 20);
        counter().setCounterValue("move_count", 5);
    }

    LevelCounter& counter() { return *board->field().getCounter(); }
    LevelCompleteController& judge() { return board->get<LevelCompleteController>(); }
    // The index follows the order of the JSON list, and a "moves" entry takes a place too: in REDS
    // the red goal is goal(1).
    LevelRequirement& goal(size_t index) { return *judge().requirements()[index]; }

    std::unique_ptr<TestBoard> board;
};

constexpr const char* REDS = R"([{"type": "moves", "count": 20}, {"type": "stone", "stone": "red", "count": 30}])";

}  // namespace

TEST_F(LevelCompleteControllerTest, judgesALevelByItsGoalsAndMoves) {
    using enum LevelStatus;
    // Counters are applied on top of those from build, so a case without move_count has 5 of 20
    // moves made, and one with move_count 20 has none left.
    struct Case {
        const char* goals;
        std::vector<std::pair<const char*, int>> counters;
        LevelStatus status;
    };
    constexpr const char* reds = REDS;
    // A scores goal keeps the level going while moves remain: red 30 and scores 9 give PLAYING
    // after 5 moves and WON after 20.
    constexpr const char* scores =
        R"([{"type": "stone", "stone": "red", "count": 30}, {"type": "scores", "count": 9}])";
    // The level is lost, even with moves left, once colorCell1 drops to 0 while colorCell2 still
    // has 3; with one cell of colorCell1 it goes on.
    constexpr const char* colors = R"([{"type": "cell_color", "subType": "colorCell1", "count": 9}])";
    // The boss decides alone: 30 reds with the boss at 8 of 9 isn't a win, while no reds with the
    // boss at 9 is.
    constexpr const char* boss =
        R"([{"type": "stone", "stone": "red", "count": 30}, {"type": "boss_fight", "count": 9}])";
    const Case cases[] = {
        {reds, {{"red", 29}}, PLAYING},
        {reds, {{"red", 30}}, WON},
        {reds, {{"red", 29}, {"move_count", 20}}, LOST},
        {reds, {{"red", 30}, {"move_count", 20}}, WON},
        {scores, {{"red", 30}, {"scores", 9}}, PLAYING},
        {scores, {{"red", 30}, {"scores", 9}, {"move_count", 20}}, WON},
        {boss, {{"red", 30}, {"boss_fight", 8}}, PLAYING},
        {boss, {{"red", 0}, {"boss_fight", 9}}, WON},
        {colors, {{"colorCell1", 1}, {"colorCell2", 3}}, PLAYING},
        {colors, {{"colorCell1", 0}, {"colorCell2", 3}}, LOST},
    };
    for (const Case& test : cases) {
        build(test.goals);
        for (const auto& [key, value] : test.counters) {
            counter().setCounterValue(key, value);
        }
        EXPECT_EQ(judge().getStatus(), test.status) << test.goals << testing::PrintToString(test.counters);
    }
}

TEST_F(LevelCompleteControllerTest, waitsForWhatIsNotDecided) {
    build(REDS, [](context::Injector& injector) { injector.map<ChestController>().toSingleton<WaitingChest>(); });
    counter().setCounterValue("red", 30);
    EXPECT_EQ(judge().getStatus(), LevelStatus::CHEST_PENDING);
    // The lock hides the pending chest as well as the reached goal, so the level counts as being
    // played.
    judge().lockForOnceCycle();
    EXPECT_EQ(judge().getStatus(), LevelStatus::PLAYING);

    build(REDS);
    // The red goal is unmet here, and 15 moves remain, so the missing combination is what decides
    // the status.
    counter().noAvailableMoves = true;
    EXPECT_EQ(judge().getStatus(), LevelStatus::NO_POSSIBLE_MOVE);
}

TEST_F(LevelCompleteControllerTest, whatWasReachedOnceStaysReached) {
    build(R"([{"type": "water", "count": 2}])");
    counter().setCounterValue("water_destroy", 3);
    // Freezing comes before the first getStatus, since a goal found reached once is remembered.
    judge().freezeRequirement(goal(0));
    EXPECT_EQ(judge().getStatus(), LevelStatus::PLAYING) << "the player hasn't seen it yet";
    judge().unfreezeRequirement(goal(0));
    EXPECT_EQ(judge().getStatus(), LevelStatus::WON);
    counter().setCounterValue("water", 1);
    EXPECT_EQ(judge().getStatus(), LevelStatus::WON) << "although water has spread again";
    EXPECT_EQ(judge().getCount(goal(0), counter()), 0) << "none was left then";
    // The reset drops the remembered success, so the goal is judged again with water at 1 and is
    // open.
    judge().resetChecker(counter(), goal(0));
    EXPECT_EQ(judge().getStatus(), LevelStatus::PLAYING);
}

TEST_F(LevelCompleteControllerTest, findsGoalsByWhatTheyAreAbout) {
    build(R"([{"type": "moves", "count": 25}, {"type": "stone", "stone": "red", "count": 30},
              {"type": "blocker", "subType": "destroyNet", "count": 5}, {"type": "ice", "count": 999},
              {"type": "bonus", "effects": [{"id": "effect_bomb"}], "count": 2}])");
    counter().setCounterValue("red", 12);
    // Red lacks 30 - 12 = 18, while the net and bonus goals lack their full counts. The moves and
    // ice entries aren't listed.
    EXPECT_EQ(judge().getMissedJson().toText(), Value::map({{"red", 18}, {"destroyNet", 5}, {"bonus", 2}}).toText());
    EXPECT_EQ(judge().getRequirmentByType("effect_bomb", true), &goal(4));
    EXPECT_EQ(judge().getRequirmentByType("red", true), &goal(1));
    EXPECT_EQ(judge().getRequirmentByType("red", false), nullptr) << "there is no boss";
    EXPECT_TRUE(judge().hasRequirment("stone", "red") && judge().hasRequirment("blocker", "destroyNet"));
    EXPECT_FALSE(judge().hasRequirment("stone", "blue"));
    EXPECT_TRUE(judge().stoneActive("red", judge().stoneCheckers()));
    counter().setCounterValue("red", 30);
    EXPECT_FALSE(judge().stoneActive("red", judge().stoneCheckers()));
    EXPECT_TRUE(judge().getReqStoneTypes().contains(StoneType::RED));
    // The lambda runs before isGoal is entered, so the stone is already a bomb when it is compared
    // with the bonus goal.
    EXPECT_TRUE(judge().isGoal(
        goal(4), *[this] {
            board->stone(0, 0)->setEffect(StoneEffect::BOMB);
            return board->stone(0, 0);
        }()));
}

TEST_F(LevelCompleteControllerTest, tellsHowFarALevelHasCome) {
    build(R"([{"type": "stone", "stone": "red", "count": 30}, {"type": "ice", "count": 10}])");
    counter().setCounterValue("red", 15);
    // Red is at 15 / 30 = 0.5 and ice at 0, and the mean of the two is 0.25.
    EXPECT_DOUBLE_EQ(judge().getProgress(), 0.25);
    build(
        R"([{"type": "boss_fight", "count": 10}, {"type": "ice", "count": 10}, {"type": "boss_fight", "count": 20}])");
    counter().setCounterValue("boss_fight", 2);
    // The last boss needs 20, so 2 / 20 = 0.1; the first boss would give 0.2, and the ice goal is
    // left out.
    EXPECT_DOUBLE_EQ(judge().getProgress(), 0.1) << "the last boss alone counts";
    build(R"([{"type": "moves", "count": 25}])");
    EXPECT_DOUBLE_EQ(judge().getProgress(), 0) << "there is nothing to reach";
}

}  // namespace game::match3
