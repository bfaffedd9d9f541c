/*
 * Builds the levels named by sampleLevels() with several seeds and checks that their boards offer
 * a move and hold no ready match. The check runs on the whole field first and then under each
 * camera of the level. Log lines are gathered meanwhile, so a level that builds but is reported
 * for an unknown key or a cell fails as well. A second test expects one level to give the same
 * rows from XML and from JSON.
 */
#include <gmock/gmock.h>

#include "match3/levels/BoardShuffle.h"
#include "tests/match3/TestLevel.h"
#include "tests/match3/sampleLevels.h"
#include "tests/support/LogLines.h"
#include "tests/support/numberFromEnvironment.h"

namespace game::match3 {

namespace {

/// How many boards of each level are tried. SEEDS=1000 is the long run.
int seeds() {
    return static_cast<int>(test::numberFromEnvironment("SEEDS", 3));
}

void expectPlayable(const TestLevel& level) {
    EXPECT_TRUE(BoardShuffle::havePossibleCombinations(level.field())) << testing::PrintToString(level.rows());
    EXPECT_FALSE(BoardShuffle::haveCombinations(level.field(), false)) << testing::PrintToString(level.rows());
}

}  // namespace

TEST(SampleLevels, canBePlayedWhateverTheSeed) {
    const test::LogLines log;
    for (const auto& file : sampleLevels()) {
        const DataSources data = readLevel(file);
        for (int32_t seed = 1; seed <= seeds(); ++seed) {
            SCOPED_TRACE(fmt::format("{}, seed {}", file.filename().string(), seed));
            const TestLevel level(data, seed);
            expectPlayable(level);
            for (const CameraItem& camera : data.cameras.list) {
                // The field is handed the address of an entry in data, so data has to outlive
                // level. Declaring data first ensures that.
                level.field().setCamera(&camera);
                expectPlayable(level);
            }
        }
    }
    EXPECT_THAT(log.lines, testing::Not(testing::Contains(testing::ContainsRegex("unknown key|^cell "))));
}

TEST(SampleLevels, areTheSameInXml) {
    const test::LogLines log;
    const auto folder = sampleLevels().front().parent_path();
    EXPECT_EQ(TestLevel(readLevel(folder / "04-ice.xml")).rows(), TestLevel(readLevel(folder / "04-ice.json")).rows());
}

}  // namespace game::match3
