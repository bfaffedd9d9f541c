/*
 * Plays whole sample levels with simulated players and checks that they end and leave no faults or
 * logged errors. One test plays the same level with long and with short frames and compares the
 * histories. The other goes through batches of samples, with seeds that choose both the chances of
 * a level and the style of play, and looks at the board after each cascade.
 */
#include <gtest/gtest.h>

#include <array>
#include <numeric>

#include "tests/match3/BoardHistory.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/faultsOf.h"
#include "tests/match3/sampleBatches.h"
#include "tests/support/LogLines.h"
#include "tests/support/numberFromEnvironment.h"

namespace game::match3 {

namespace {

/// The seeds of the games that are played of a level. The styles of play take turns. GAMES=1000 is the long run.
std::vector<unsigned> seedsOfGames() {
    std::vector<unsigned> seeds(test::numberFromEnvironment("GAMES", 4));
    // Counts up from 1, so the default of 4 gives 1, 2, 3 and 4.
    std::iota(seeds.begin(), seeds.end(), 1U);
    return seeds;
}

std::string historyOf(const DataSources& data, float frame) {
    TestLevel level(data);
    const auto history = make<BoardHistory>(level);
    const auto player = make<LevelPlayer>(level, LevelPlayer::Style::RANDOM, 7);
    player->frame = frame;
    // The history is passed on by reference, so it is read after the game even if its side of the
    // plus is evaluated first.
    return player->play() + history->text;
}

class WholeLevelsOfASample : public testing::TestWithParam<SampleBatch> {};

}  // namespace

TEST(WholeLevels, areTheSameHoweverOftenTheScreenIsDrawn) {
    const test::LogLines log;
    for (const size_t index : {0, 10, 13}) {
        const DataSources data = readLevel(sampleLevels()[index]);
        // The seed and the style are the same in both games; only the frame differs, a quarter
        // against a sixtieth of a second.
        EXPECT_EQ(historyOf(data, 0.25f), historyOf(readLevel(sampleLevels()[index]), 1 / 60.0f))
            << sampleLevels()[index];
    }
}

TEST_P(WholeLevelsOfASample, comeToAnEndWithoutAnError) {
    forEachSample(GetParam(), [&](const std::filesystem::path& file) {
        using enum LevelPlayer::Style;
        test::LogLines errors;
        const DataSources data = readLevel(file);
        for (const unsigned seed : shareOfCases(file, 2, seedsOfGames())) {
            // The remainder picks the style: seed 1 is GREEDY, 2 HASTY, 3 HINTED and 4 RANDOM.
            const LevelPlayer::Style style = std::array{RANDOM, GREEDY, HASTY, HINTED}[seed % 4];
            SCOPED_TRACE(fmt::format("seed {}, style {}", seed, static_cast<int>(style)));
            TestLevel level(data, static_cast<int32_t>(seed));
            // Errors from building the level are taken first, so they count for this seed. Later
            // ones are added after each cascade and once more when the game is over.
            std::string faults = errors.takeErrors();
            const auto look = [&](events::Event&) { faults += faultsOf(level.table()) + errors.takeErrors(); };
            level.get<events::EventDispatcher>().addEventListener(M3GameEvent::CASCADE_COMPLETE,
                                                                  events::Listener::closure(&level.field(), look));
            const auto player = make<LevelPlayer>(level, style, seed);
            player->frame = style == HASTY ? 0.07f : 0.25f;
            EXPECT_NE(player->play(), "") << "after " << player->movesMade << " moves\n"
                                          << testing::PrintToString(level.rows());
            EXPECT_EQ(faults + errors.takeErrors(), "") << testing::PrintToString(level.rows());
        }
        // The level is gone by now, so this finds errors that came up while it was being
        // destroyed.
        EXPECT_EQ(errors.takeErrors(), "") << "as the last level ended";
    });
}

INSTANTIATE_TEST_SUITE_P(, WholeLevelsOfASample, sampleBatches());

}  // namespace game::match3
