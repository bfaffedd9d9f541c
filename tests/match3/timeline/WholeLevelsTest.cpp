#include <gtest/gtest.h>

#include <cstdlib>

#include "tests/match3/LevelPlayer.h"
#include "tests/match3/SampleLevels.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

/// GAMES=1000 plays each level more often than every run has time for.
unsigned games() {
    const char* wanted = std::getenv("GAMES");
    return wanted ? static_cast<unsigned>(std::atoi(wanted)) : 1;
}

}  // namespace

TEST(WholeLevels, comeToAnEnd) {
    const test::LogLines log;
    for (const auto& file : sampleLevels()) {
        const DataSources data = readLevel(file);
        for (unsigned game = 1; game <= games(); ++game) {
            for (const auto style : {LevelPlayer::Style::RANDOM, LevelPlayer::Style::GREEDY}) {
                SCOPED_TRACE(
                    fmt::format("{}, seed {}, style {}", file.filename().string(), game, static_cast<int>(style)));
                TestLevel level(data, static_cast<int32_t>(game));
                const auto player = make<LevelPlayer>(level, style, game);
                EXPECT_NE(player->play(), "") << "after " << player->movesMade << " moves\n"
                                              << testing::PrintToString(level.rows());
            }
        }
    }
}

}  // namespace game::match3
