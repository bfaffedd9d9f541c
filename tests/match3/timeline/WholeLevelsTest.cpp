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

/// What is wrong with a board on which everything should have come to rest.
std::string faultsOf(const FieldTable& table) {
    std::string faults;
    table.walk(SelectType::ALL_FIELD, nullptr, [&](const GameCell* cell) {
        const GameStone* stone = cell->getStone();
        if (stone && stone->ownKind() == StoneType::CHEST) {
            return true;  // locked until it opens
        }
        const bool isInPlace = stone && stone->posX() == cell->posX() && stone->posY() == cell->posY();
        const bool isLocked =
            cell->lockFall ||
            (stone && (stone->lockFall || stone->lockCombination || stone->lockExplode || stone->skipInBonusSelector));
        if (!isInPlace || isLocked || stone->isMoving || stone->isDestroyed()) {
            faults += fmt::format("{},{} {}{} ", cell->posX(), cell->posY(),
                                  stone ? stone->debugInfoString() : "no stone", isLocked ? " locked" : "");
        }
        return true;
    });
    return faults;
}

/// The board, all counters and the next random number after each cycle of a level.
std::string historyOf(const DataSources& data, float frame) {
    TestLevel level(data);
    std::string history;
    const auto note = [&](events::Event&) {
        MathRandomStone next = level.field().random()->seedRandom;
        history += fmt::format("{}{}{}\n", testing::PrintToString(level.rows()), level.field().getCounter()->toString(),
                               next.nextInt(1000));
    };
    level.get<events::EventDispatcher>().addEventListener("CASCADE_COMPLETE",
                                                          events::Listener::closure(&level.field(), note));
    const auto player = make<LevelPlayer>(level, LevelPlayer::Style::RANDOM, 7);
    player->frame = frame;
    return history + player->play();
}

}  // namespace

TEST(WholeLevels, areTheSameHoweverOftenTheScreenIsDrawn) {
    const test::LogLines log;
    for (const size_t index : {0, 10, 13}) {
        const DataSources data = readLevel(sampleLevels()[index]);
        EXPECT_EQ(historyOf(data, 0.25f), historyOf(readLevel(sampleLevels()[index]), 1 / 60.0f))
            << sampleLevels()[index];
    }
}

TEST(WholeLevels, comeToAnEnd) {
    const test::LogLines log;
    for (const auto& file : sampleLevels()) {
        const DataSources data = readLevel(file);
        for (unsigned game = 1; game <= games(); ++game) {
            for (const auto style : {LevelPlayer::Style::RANDOM, LevelPlayer::Style::GREEDY}) {
                SCOPED_TRACE(
                    fmt::format("{}, seed {}, style {}", file.filename().string(), game, static_cast<int>(style)));
                TestLevel level(data, static_cast<int32_t>(game));
                std::string faults;
                const auto look = [&](events::Event&) { faults += faultsOf(level.table()); };
                level.get<events::EventDispatcher>().addEventListener("CASCADE_COMPLETE",
                                                                      events::Listener::closure(&level.field(), look));
                const auto player = make<LevelPlayer>(level, style, game);
                EXPECT_NE(player->play(), "") << "after " << player->movesMade << " moves\n"
                                              << testing::PrintToString(level.rows());
                EXPECT_EQ(faults, "");
            }
        }
    }
}

}  // namespace game::match3
