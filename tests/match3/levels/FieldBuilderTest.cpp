/*
 * Checks how a level is built into a board that can be played: dealing by seed, shuffling,
 * recolouring, and the help given to a losing player. Boards are written as rows of letters, which
 * colors turns into DataSources; TestLevel builds them and rows gives letters back for comparison.
 * Options such as the hand or bonus moves are set on a FieldBuilderDO before a TestLevel is made
 * from it. The fixture's said looks for messages on the console.
 */
#include <gmock/gmock.h>

#include "match3/explosions/Explosion.h"
#include "match3/levels/BoardShuffle.h"
#include "match3/levels/FieldBuilder.h"
#include "match3/levels/LevelsSettings.h"
#include "platform/base/Json.h"
#include "platform/context/AppContext.h"
#include "platform/util/Console.h"
#include "tests/match3/TestLevel.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

/// A board of these colours, in the letters of TestBoard; ? leaves a stone to chance.
DataSources colors(const Rows& rows) {
    // The first row sets the width, so there must be one, and no other row may be shorter.
    const int width = static_cast<int>(rows.front().size());
    const int height = static_cast<int>(rows.size());
    DataSources data;
    data.levelSize = {width, height, width, height};
    // Without this the colours in the cells would be read as random stones.
    data.saveColor = true;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const char letter = rows[static_cast<size_t>(y)][static_cast<size_t>(x)];
            // The result is used unchecked, so each letter has to be one of TestBoard's.
            const auto known = std::ranges::find(test_board::letters(), letter, &test_board::Letter::letter);
            data.levelData.push_back({x, y, Value::map({{known->kind->name, 1}})});
        }
    }
    return data;
}

class FieldBuilderTest : public testing::Test {
protected:
    static bool canBePlayed(const TestLevel& level) {
        // A move must exist, and no combination may be lying ready before the player begins.
        return BoardShuffle::havePossibleCombinations(level.field()) &&
               !BoardShuffle::haveCombinations(level.field(), false);
    }

    static bool said(const std::string& text) {
        const auto& lines = Console::instance().lines();
        // Lines on the console end in a space, so it is added before comparing whole lines.
        return std::ranges::find(lines, text + ' ', &Console::Line::text) != lines.end();
    }

    test::LogLines log;
};

/// Builds a second board while the first one is being built.
class Nesting : public InkController {
public:
    // Called while the outer board is being built, so this second build runs from start to end in
    // the middle of the first.
    void updateInkCounter() override { inner.emplace(colors({"???", "???", "???"}), 2); }

    std::optional<TestLevel> inner;
};

}  // namespace

TEST_F(FieldBuilderTest, dealsTheSameBoardForTheSameSeed) {
    // With 54 stones left to chance, two seeds dealing the same board by luck is next to
    // impossible.
    const DataSources data = colors({"?????????", "?????????", "?????????", "?????????", "?????????", "?????????"});
    const Rows first = TestLevel(data, 12345).rows();
    EXPECT_EQ(TestLevel(data, 12345).rows(), first);
    EXPECT_NE(TestLevel(data, 12346).rows(), first);
    EXPECT_TRUE(said("Random seed = 12345"));
}

TEST_F(FieldBuilderTest, leavesABoardThatIsTooSmallForMoves) {
    EXPECT_EQ(TestLevel(colors({"RB"})).rows(), Rows({"RB"}));
    EXPECT_TRUE(said("No combinations can be created on Field. Skip shuffling."));
}

TEST_F(FieldBuilderTest, shufflesABoardWithoutAMove) {
    const Rows stuck = {"RRGGB", "BBYYR", "GGRRY", "YYBBG"};
    const TestLevel level(colors(stuck));
    EXPECT_TRUE(canBePlayed(level));
    // Sorting the letters drops their places, so equality means that the stones were moved but
    // none was recoloured.
    const auto sorted = [](const Rows& rows) {
        std::string all;
        for (const std::string& row : rows) {
            all += row;
        }
        std::ranges::sort(all);
        return all;
    };
    EXPECT_EQ(sorted(level.rows()), sorted(stuck));
}

TEST_F(FieldBuilderTest, recoloursABoardThatShufflingCantHelp) {
    const TestLevel level(colors({"RGB", "YOP"}));
    EXPECT_TRUE(canBePlayed(level)) << testing::PrintToString(level.rows());
    // Six stones of six colours make no combination in any arrangement, so all 50 shuffles fail
    // before colours are changed.
    EXPECT_TRUE(said("shuffles:50 combinations:0 haveCombinations:false"));
}

TEST_F(FieldBuilderTest, theLevelsGoalsEarnMore) {
    DataSources data = colors({"RGB"});
    data.requirements.push_back(
        std::make_shared<LevelRequirement>(Value::map({{"type", "stone"}, {"stone", "red"}, {"count", 5}})));
    const TestLevel level(data);
    const GameStone* red = level.field().getStone(0, 0);
    Explosion match(level.field().getStone(0, 0));
    level.get<ScoreController>().addScoreForStone(&match, red, true);
    EXPECT_EQ(match.scores.front().value, 150);
}

TEST_F(FieldBuilderTest, buildsABoardInsideABuild) {
    TestLevel level(colors({"RGB", "YOP"}), 1,
                    [](context::Injector& injector) { injector.map<InkController>().toClass<Nesting>(); });
    // The cast holds because the mapping above puts a Nesting in place of InkController.
    const TestLevel& inner = *static_cast<Nesting&>(level.get<InkController>()).inner;
    // Both boards must equal ones built alone, which fails if the builds share random state.
    EXPECT_EQ(inner.rows(), TestLevel(colors({"???", "???", "???"}), 2).rows());
    EXPECT_EQ(level.rows(), TestLevel(colors({"RGB", "YOP"})).rows());
}

TEST_F(FieldBuilderTest, takesBarriersAwayForTheHandToBring) {
    DataSources data = colors({"RGBRG", "GBRGB"});
    // A second entry for cell 0:0 adds barriers to the one that already has its colour.
    data.levelData.push_back({0, 0, Value::map({{"ice", 1}, {"netLevel", 1}})});
    const Ref<FieldBuilderDO> builderDO = TestLevel::builderFor(data);
    builderDO->hand = true;
    const TestLevel level(builderDO);
    EXPECT_EQ(level.table().getCell(0, 0)->iceLevel, 0);
    // Restores the barriers stashed during the build, so the check for bare ice has to come first.
    EXPECT_TRUE(level.table().getCell(0, 0)->snapshotStashPop("cathand"));
    EXPECT_EQ(level.table().getCell(0, 0)->iceLevel, 1);
}

TEST_F(FieldBuilderTest, helpsAPlayerWhoIsAboutToLeave) {
    DataSources data = colors({"RB"});
    data.requirements = parseRequirements(readJson(R"([{"type": "moves", "count": 20}])")->items());
    const Ref<FieldBuilderDO> builderDO = TestLevel::builderFor(data);
    builderDO->churnBonusMoves = 5;
    const TestLevel level(builderDO);
    // 20 moves plus the bonus of 5. The builder changes its own copy of the goal, not the one in
    // data.
    EXPECT_EQ(builderDO->getRequirementByType("moves")->getCount(), 25);
    EXPECT_EQ(data.requirements.front()->getCount(), 20) << "or attempts would add up";
    EXPECT_EQ(builderDO->getLoseStreak(), FieldBuilderDO::ALL_HELP);
    EXPECT_TRUE(said("Use churn bonus!"));
}

TEST_F(FieldBuilderTest, canBeForcedIntoAMode) {
    context::AppContext game;
    // Takes effect while the level is built: the same builderDO still answers false before that.
    game.add<LevelsSettings>()->FORCE_MECHANICS_MODE = "old";
    const Ref<FieldBuilderDO> builderDO = TestLevel::builderFor(colors({"RB"}));
    EXPECT_FALSE(builderDO->oldMode());
    const TestLevel level(builderDO);
    EXPECT_TRUE(builderDO->oldMode());
}

TEST_F(FieldBuilderTest, choosesTheEaseByLostAttempts) {
    struct Case {
        int loseStreak;
        int loseAttempts;
        int easesFreezingCount;
        int uniqueStonePercent;
    };
    DataSources data;
    data.balanceData = BalanceDataSource(
        readJson(R"({"stones": {"uniqueStonePercent": 10}, "eases": {"high": {"r": 4, "ue": true, "un": 30},
                     "low": {"r": 2, "un": 20}}})")
            .value());
    // A streak of 3 reaches only low, whose 20 doesn't count without "ue", so the base of 10
    // stays; 4 reaches high and its 30. Lost attempts matter when the streak is 0, as 5 does here,
    // but 9 change nothing beside a streak of 1. A freezing count of 1 holds back a streak of 4,
    // but not ALL_HELP.
    for (const Case& test : {Case{1, 9, 0, 10}, Case{3, 9, 0, 10}, Case{4, 0, 0, 30}, Case{4, 0, 1, 10},
                             Case{0, 5, 1, 30}, Case{FieldBuilderDO::ALL_HELP, 0, 1, 30}}) {
        FieldBuilderDO builderDO(data);
        builderDO.loseStreak = test.loseStreak;
        builderDO.loseAttempts = test.loseAttempts;
        builderDO.easesFreezingCount = test.easesFreezingCount;
        EXPECT_EQ(builderDO.getUniqueStonePercent(), test.uniqueStonePercent) << test.loseStreak;
    }
}

}  // namespace game::match3
