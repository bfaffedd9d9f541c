/*
 * Checks that trying a move on the cloned board leaves no trace, neither on the real level nor on
 * the clone. Board and level are written out as text, a player makes a few moves, and before each
 * of them all possible moves are tried on the clone, twice and in opposite orders. Equal texts
 * before and after show that nothing leaked, and equal results show that no trial depends on those
 * before it. The same check runs over the sample levels and over two shipped levels with help
 * after losses.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "match3/ai/clone/CloneGameBuilder.h"
#include "match3/board/CellColor.h"
#include "match3/board/ChestData.h"
#include "match3/board/ColumnData.h"
#include "match3/board/MotionData.h"
#include "match3/statistics/CategoryLevels.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/sampleBatches.h"
#include "tests/match3/shippedLevels.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

/// What a trial could change by mistake, and what the clone must be given.
std::string stateOfBoard(GameField& field) {
    // Every part that may be missing, such as a colour, a column or a chest, is written as an
    // empty name or 0, so a clone that lost one differs in the text unless the real value is the
    // same. To have another property of cells compared, add it here.
    std::string state;
    field.fieldTable()->walk(SelectType::ALL_FIELD, nullptr, [&](const GameCell* cell) {
        state += fmt::format("{} {} {} {} {} {} {} ", cell->isNull, cell->iceLevel, cell->puddleLevel, cell->inkLevel,
                             cell->cellColor ? cell->cellColor->nameColor : "", cell->lockFall,
                             cell->columnData ? cell->columnData->health() : 0);
        // A hole may still hold a stone, which is left out of the comparison.
        if (const GameStone* stone = cell->getStone(); stone && !cell->isNull) {
            state += fmt::format("{} {} {} {} {}", stone->debugInfoString(), stone->level(), stone->getBlockersLevel(),
                                 stone->mark, stone->chestData ? stone->chestData->cycle : 0);
        }
        state += '\n';
        return true;
    });
    // Both generators are copied, and the numbers drawn from the copies. Drawing from the
    // originals would change the very state that is being compared, while equal next numbers are a
    // cheap sign of equal generator states.
    MathRandomStone general = field.fieldTable()->random()->seedRandom;
    MathRandomStone stones = field.fieldTable()->random()->seedStonesRandom;
    return state +
           fmt::format("{}{} {}", field.getCounter()->toString(), general.genRandInt32(), stones.genRandInt32());
}

// Adds what belongs to the level and not to its board: statistics, score, the timeline's frame and
// what is left of the goals. It is compared with itself before and after the trials, while the
// clone is compared by its board alone.
std::string stateOfLevel(TestLevel& level) {
    const CategoryLevels& statistics = level.get<CategoryLevels>();
    std::string state =
        stateOfBoard(level.field()) +
        fmt::format(" {} {} {} {} {}", statistics.progress, statistics.squaresCount, statistics.createdSwipesCount,
                    level.get<ScoreController>().getScores(), level.get<GameTimeline>().currentFrame());
    for (const Ref<LevelRequirement>& goal : level.get<FieldBuilderDO>().requirements) {
        state += fmt::format(" {}", goal->getCount());
    }
    return state;
}

// Keeps sizes and the counter's text rather than the data itself, because the stones belong to a
// clone that the next trial uses again.
std::string resultOfTrial(const CombinationData& data) {
    return fmt::format("{} {} {}", data.combinations.size(), data.explodedStones.size(), data.levelCounter->toString());
}

/// Plays a few moves, and before each tries all that are possible, twice.
void expectTrialsWithoutATrace(TestLevel& level) {
    // The player may have no turn left before the fourth move, and then the loop ends early
    // without a failure.
    constexpr int MOVES = 4;
    CloneGameBuilder& clone = level.get<CloneGameBuilder>();
    const auto player = make<LevelPlayer>(level, LevelPlayer::Style::GREEDY, 5);
    player->start();
    for (int move = 0; move < MOVES && player->waitForTurn(); ++move) {
        const std::vector<Combination*> moves = level.field().findPossibleCombination(RULE_EQUAL_TYPE);
        const std::string before = stateOfLevel(level);
        // The clone is set up once per move and not once per trial, so a trial that doesn't clean
        // up after itself spoils the next ones and is noticed.
        GameField& cloneField = clone.configure();
        std::vector<std::string> results;
        for (Combination* each : moves) {
            const CombinationData data = clone.startCreateCombinationData(*each);
            // Each possible move must destroy something on the clone. An empty result would make
            // the comparisons below pass without meaning.
            EXPECT_FALSE(data.explodedStones.empty()) << each->debugInfoString();
            results.push_back(resultOfTrial(data));
        }
        // Going backwards gives a trial other predecessors than in the first pass: of three moves,
        // the last is now tried first. The index is tested before it is lowered, so this unsigned
        // countdown ends at 0 and an empty list does nothing.
        for (size_t index = moves.size(); index-- > 0;) {
            ASSERT_EQ(resultOfTrial(clone.startCreateCombinationData(*moves[index])), results[index])
                << "earlier trials have changed what this one does: " << moves[index]->debugInfoString();
        }
        // The real level must be as it was before the trials, and the clone must have returned to
        // the same state, random generators included.
        ASSERT_EQ(stateOfLevel(level), before);
        ASSERT_EQ(stateOfBoard(cloneField), stateOfBoard(level.field()));
        // Moves the real board on only after all the checks, since the combinations above describe
        // the board before this move.
        player->move();
    }
}

class CloneOfASample : public testing::TestWithParam<SampleBatch> {};

}  // namespace

TEST_P(CloneOfASample, triesEveryMoveWithoutATraceOnEitherBoard) {
    forEachSample(GetParam(), [](const std::filesystem::path& file) {
        // Created before the level, so that errors logged while it is being built are caught too.
        test::LogLines log;
        TestLevel level(readLevel(file), 5);
        expectTrialsWithoutATrace(level);
        EXPECT_EQ(log.takeErrors(), "");
    });
}

TEST(CloneOfAShippedLevel, hasItsHelpAfterLosses) {
    test::LogLines log;
    for (const size_t index : {size_t{12}, size_t{33}}) {  // ice, and a mouse
        const Ref<FieldBuilderDO> attempt = TestLevel::builderFor(readShippedLevel(shippedLevels()[index]), 5);
        // The losing streak has to be set before the level is built from this object.
        attempt->loseStreak = FieldBuilderDO::ALL_HELP;
        TestLevel level(attempt);
        expectTrialsWithoutATrace(level);
    }
    EXPECT_EQ(log.takeErrors(), "");
}

// The empty prefix leaves the suite's name at the start of the test names. Each batch of samples
// is a test of its own.
INSTANTIATE_TEST_SUITE_P(, CloneOfASample, sampleBatches());

}  // namespace game::match3
