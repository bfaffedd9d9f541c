#include <gmock/gmock.h>

#include "match3/ai/BossFightController.h"
#include "match3/board/DropData.h"
#include "match3/board/InputEvents.h"
#include "match3/boosters/BoosterController.h"
#include "match3/boosters/BoosterNames.h"
#include "match3/levels/BoardShuffle.h"
#include "match3/levels/LocationManager.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/states/FieldStates.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/faultsOf.h"
#include "tests/match3/shippedLevels.h"
#include "tests/support/LogLines.h"
#include "tests/support/numberFromEnvironment.h"

namespace game::match3 {

namespace {

Value configuredLocations() {
    return readShippedConfig("locations.json", "locations");
}

std::vector<std::filesystem::path> sourcesOf(const Value& location) {
    std::vector<std::filesystem::path> sources = shippedLevels();
    std::erase_if(sources, [&](const std::filesystem::path& source) {
        const int number = tools::levelNumber(source);
        return number < location["levelBegin"].asInt() || number > location["levelEnd"].asInt();
    });
    return sources;
}

void expectFitsTheScreen(const DataSources& data) {
    constexpr int LARGEST_SIDE = 9;
    constexpr size_t MOST_GOALS = 4;
    EXPECT_LE(data.levelSize.activeWidth, LARGEST_SIDE);
    EXPECT_LE(data.levelSize.activeHeight, LARGEST_SIDE);
    EXPECT_TRUE(data.hasRequirement("moves"));
    EXPECT_THAT(data.requirements.size() - 1, testing::AllOf(testing::Ge(1U), testing::Le(MOST_GOALS)));
    EXPECT_GT(data.starsData.bronze, 0);
    EXPECT_GT(data.starsData.silver, data.starsData.bronze);
    EXPECT_GT(data.starsData.gold, data.starsData.silver);
}

Ref<FieldBuilderDO> attempt(const DataSources& data, int32_t seed, int losses) {
    const Ref<FieldBuilderDO> builderDO = TestLevel::builderFor(data, seed);
    builderDO->loseStreak = losses;
    return builderDO;
}

void expectPlayedToItsEnd(const DataSources& data, int32_t seed, int losses) {
    TestLevel level(attempt(data, seed, losses));
    int goodMoves = 0;
    level.field().setRequirements(level.get<FieldBuilderDO>().requirements);
    const Hold counting = level.get<events::EventDispatcher>().listen(
        M3GameEvent::MOVE_END, events::Listener::closure(&level.field(), [&](events::Event&) {
            goodMoves += level.field().actionSuccess() ? 1 : 0;
        }));
    EXPECT_TRUE(BoardShuffle::havePossibleCombinations(level.field())) << testing::PrintToString(level.rows());
    EXPECT_FALSE(BoardShuffle::haveCombinations(level.field(), false)) << testing::PrintToString(level.rows());
    const std::string outcome = make<LevelPlayer>(level, LevelPlayer::Style::HINTED, seed)->play();
    EXPECT_NE(outcome, "");
    EXPECT_TRUE(goodMoves > 0 || outcome != M3GameEvent::LEVEL_COMPLETE) << "it was won without a good move";
    EXPECT_EQ(faultsOf(level.table()), "") << testing::PrintToString(level.rows());
}

struct WritingOff : BoosterController {
    void useStartBoosters() override { isDone = true; }
    bool isDone = false;
};

/// A player may choose all that the start dialog offers.
void expectChosenBoostersCome(const DataSources& data) {
    const Ref<FieldBuilderDO> builderDO = TestLevel::builderFor(data);
    for (const char* const booster : {"makeSuper", "makeIceCream", "explodeSquare"}) {
        if (builderDO->boosters.isAvailable(booster)) {
            builderDO->selectedStartBoosters.emplace_back(booster);
        }
    }
    if (builderDO->selectedStartBoosters.empty() || builderDO->boosters.firstMove > 0) {
        return;
    }
    TestLevel level(builderDO,
                    [](context::Injector& injector) { injector.map<BoosterController>().toSingleton<WritingOff>(); });
    const auto player = make<LevelPlayer>(level, LevelPlayer::Style::GREEDY, 1);
    player->start();
    EXPECT_TRUE(player->waitForTurn());
    level.get<GameTimeline>().startCycle(CycleMode::USER_MOVE);  // which writes them off
    EXPECT_TRUE(player->waitForTurn());
    EXPECT_TRUE(dynamic_cast<const WritingOff&>(level.get<BoosterController>()).isDone);
}

/// Has a booster hit the stone, which costs nothing in a replay.
void useBooster(TestLevel& level, const char* name, const GameStone& target) {
    auto& ed = level.get<events::EventDispatcher>();
    GameCell* cell = level.field().getCell(target.posX(), target.posY());
    ed.dispatchEvent(BoosterEvent(BoosterEvent::BOOSTER, name));
    ed.dispatchEvent(InteractiveStoneMouseEvent(InteractiveStoneMouseEvent::RAW_CLICK, {}, cell));
    level.get<GameTimeline>().playNextFrame();
}

class ShippedLevels : public testing::TestWithParam<size_t> {};

}  // namespace

TEST_P(ShippedLevels, areCompleteAndCanBePlayed) {
    const Value location = configuredLocations().edit(GetParam());
    const std::vector<std::filesystem::path> sources = sourcesOf(location);
    ASSERT_EQ(std::ssize(sources), location["levelEnd"].asInt() - location["levelBegin"].asInt() + 1);
    for (const std::filesystem::path& source : sources) {
        for (unsigned seed = 1; seed <= test::numberFromEnvironment("GAMES", 1); ++seed) {
            SCOPED_TRACE(fmt::format("{}, seed {}", source.filename().string(), seed));
            const test::LogLines log;
            expectFitsTheScreen(readShippedLevel(source));
            expectChosenBoostersCome(readShippedLevel(source));
            for (const int losses : {0, FieldBuilderDO::ALL_HELP}) {
                expectPlayedToItsEnd(readShippedLevel(source), static_cast<int32_t>(seed), losses);
            }
            // A chest logs when the planned cell can't take its bonus any more. It looks for another one, or keeps the
            // bonus for later.
            EXPECT_THAT(log.lines, testing::Each(testing::AnyOf(testing::StartsWith("Chest spawn target changed"),
                                                                "No suitable stones for chest found ")));
        }
    }
}

/// The level's panel counts down from there. In a game in turns it shows the whole goal, beside what is reached.
TEST(ShippedGoals, beginWithTheNumberThatTheStartDialogShows) {
    for (const std::filesystem::path& source : shippedLevels()) {
        const TestLevel level(readShippedLevel(source));
        const DataSources announced = readShippedLevel(source);
        const bool isInTurns = announced.hasRequirement("boss_ai");
        for (const Ref<LevelRequirement>& shown : announced.requirements) {
            const LevelRequirement* const goal =
                LevelRequirement::findSameRequirement(*shown, level.get<FieldBuilderDO>().requirements);
            ASSERT_TRUE(goal);
            const int reached = level.get<LevelCompleteController>().getCount(*goal, *level.field().getCounter());
            const int left = goal->isSpreading() ? reached : goal->getCount() - reached;
            EXPECT_EQ(shown->getStartCount(), isInTurns ? goal->getCount() : left)
                << source.stem().string() << " " << shown->getKey();
        }
    }
}

/// A rune that is taken by a booster counts for the goal, and makes room for the next one.
TEST(ShippedRunes, keepComingHoweverTheyAreTaken) {
    std::vector<std::filesystem::path> sources = shippedLevels();
    std::erase_if(sources,
                  [](const auto& source) { return readShippedLevel(source).balanceData.runes.runeOnField == 0; });
    EXPECT_FALSE(sources.empty());
    for (const std::filesystem::path& source : sources) {
        SCOPED_TRACE(source.stem().string());
        const test::LogLines log;
        TestLevel level(readShippedLevel(source));
        level.get<FieldStates>().setState("playState");
        const auto player = make<LevelPlayer>(level, LevelPlayer::Style::HINTED, 1);
        player->start();
        LevelCounter& counter = *level.field().getCounter();
        counter.setCounterValue("has_moves", 60);
        const int wanted = level.get<FieldBuilderDO>().getRequirementByType("rune")->getCount();
        while (counter.getValue("rune_paw") < wanted && player->waitForTurn()) {
            const std::vector<GameStone*> runes = level.table().selectStones(selectors::RUNE);
            if (runes.empty()) {
                player->move();
            } else {
                useBooster(level, BoosterNames::WAND, *runes.front());
            }
        }
        EXPECT_EQ(counter.getValue("rune_paw"), wanted);
    }
}

TEST(ShippedBosses, haveTheirWeakSpotsInAnOrderThatFollowsFromTheSeed) {
    const test::LogLines log;
    const auto orderOfTasks = [](int32_t seed) {
        const std::filesystem::path source = shippedContent() / "levels/5-starry-hills/75-last-stand.level";
        const TestLevel level(readShippedLevel(source), seed);
        std::map<int, std::string> tasks;
        for (const BossFightData& task : level.get<BossFightController>().active()) {
            tasks[task.movesToActive] = task.requirement->getKey();
        }
        return tasks;
    };
    EXPECT_EQ(orderOfTasks(1), orderOfTasks(1));
    std::set<std::map<int, std::string>> orders;
    for (int32_t seed = 1; seed <= 20; ++seed) {
        orders.insert(orderOfTasks(seed));
    }
    EXPECT_EQ(orders.size(), 6u) << "three tasks";
}

/// Also at the first attempt, which no help makes easier.
TEST(ShippedSprings, pourMostOfWhatTheyShow) {
    int checked = 0;
    for (const std::filesystem::path& source : shippedLevels()) {
        const TestLevel level(readShippedLevel(source));
        StoneGenerator& generator = level.get<StoneGenerator>();
        EXPECT_FALSE(generator.ease()) << source;
        for (const GameCell* cell : level.table().selectCells(nullptr)) {
            const bool showsColor = cell->dropData && !cell->dropData->getSpecialDropStones().empty() &&
                                    cell->dropData->getSpecialDropStones().front()->effect() == StoneEffect::NONE;
            if (!showsColor) {
                continue;
            }
            std::map<const StoneType*, int> poured;
            for (int i = 0; i < 500; ++i) {
                ++poured[generator.nextFallStone(cell->posX(), cell->posY(), false, true)->countsAs()];
            }
            const auto most = std::ranges::max_element(poured, {}, [](const auto& each) { return each.second; });
            EXPECT_EQ(most->first, cell->dropData->getSpecialDropStones().front()->countsAs()) << source;
            EXPECT_GT(most->second, 500 / 3) << source;
            ++checked;
        }
    }
    EXPECT_GT(checked, 0);
}

/// On hard levels whose goals ask for no colour.
TEST(HelpAfterLosses, wins) {
    constexpr int GAMES = 6;
    const auto winsAfter = [](int losses) {
        int wins = 0;
        for (const std::filesystem::path& source : shippedLevels()) {
            if (const int number = tools::levelNumber(source); number != 13 && number != 20 && number != 73) {
                continue;
            }
            for (int seed = 1; seed <= GAMES; ++seed) {
                const test::LogLines log;
                TestLevel level(attempt(readShippedLevel(source), seed, losses));
                wins +=
                    make<LevelPlayer>(level, LevelPlayer::Style::HINTED, seed)->play() == M3GameEvent::LEVEL_COMPLETE;
            }
        }
        return wins;
    };
    EXPECT_GT(winsAfter(FieldBuilderDO::ALL_HELP), winsAfter(0) + GAMES);
}

TEST(ShippedLevelsAndTheirRepetitions, haveNumbersOfTheirOwn) {
    M3LevelCycleConfig cycle;
    cycle.parse(readShippedConfig("locations.json", "levelCycle"));
    LocationManager locations;
    locations.parseLocations(configuredLocations().items(), cycle);
    int next = 1;
    for (const LocationManager::Location& location : locations.sortLocation()) {
        ASSERT_EQ(location->levelBegin(), next)
            << "location " << location->location << "; those that \"levelCycle\" repeats must have 15 levels";
        next = location->levelEnd() + 1;
    }
}

INSTANTIATE_TEST_SUITE_P(, ShippedLevels, testing::Range<size_t>(0, configuredLocations().size()),
                         [](const auto& index) {
                             return "location" + configuredLocations()[index.param]["location"].toText();
                         });

}  // namespace game::match3
