// The levels that the game comes with.

#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "match3/levels/BoardShuffle.h"
#include "tests/match3/TestLevel.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

/// SEEDS=1000 tries more boards of each level than every run has time for.
int seeds() {
    const char* wanted = std::getenv("SEEDS");
    return wanted ? std::atoi(wanted) : 10;
}

std::filesystem::path folder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content/levels";
}

DataSources read(const std::filesystem::path& file) {
    std::ifstream stream(file);
    DataSources data;
    data.parseData(std::string{std::istreambuf_iterator<char>(stream), {}});
    return data;
}

void expectPlayable(const TestLevel& level) {
    EXPECT_TRUE(BoardShuffle::havePossibleCombinations(level.field())) << testing::PrintToString(level.rows());
    EXPECT_FALSE(BoardShuffle::haveCombinations(level.field(), false)) << testing::PrintToString(level.rows());
}

}  // namespace

TEST(SampleLevels, canBePlayedWhateverTheSeed) {
    const test::LogLines log;
    for (const auto& file : std::filesystem::directory_iterator(folder())) {
        const DataSources data = read(file);
        for (int32_t seed = 1; seed <= seeds(); ++seed) {
            SCOPED_TRACE(fmt::format("{}, seed {}", file.path().filename().string(), seed));
            const TestLevel level(data, seed);
            expectPlayable(level);
            for (const CameraItem& camera : data.cameras.list) {
                level.field().setCamera(&camera);
                expectPlayable(level);
            }
        }
    }
    EXPECT_THAT(log.lines, testing::Not(testing::Contains(testing::ContainsRegex("unknown key|^cell "))));
}

TEST(SampleLevels, areTheSameInXml) {
    const test::LogLines log;
    EXPECT_EQ(TestLevel(read(folder() / "03-ice.xml")).rows(), TestLevel(read(folder() / "03-ice.json")).rows());
}

}  // namespace game::match3
