#include <gmock/gmock.h>

#include "match3/board/M3GameEvent.h"
#include "match3/commands/LevelHost.h"
#include "match3/generation/StoneGenerator.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/mechanics/swipe/SwipeController.h"
#include "match3/replay/ReplayPlayer.h"
#include "match3/replay/ReplayRecorder.h"
#include "platform/base/Json.h"
#include "platform/util/Console.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/sampleBatches.h"
#include "tests/match3/shippedLevels.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

// Settings of the game that a record contains.
constexpr int EASES_FREEZING = 3;
constexpr int CHURN_MOVES = 4;

/// Notes the board, the counters and the next random numbers at the end of each cycle.
class Witness : public Object {
public:
    explicit Witness(TestLevel& level) : _level(level) {}
    void construct() override {
        _level.get<events::EventDispatcher>().addEventListener(M3GameEvent::CASCADE_COMPLETE,
                                                               {this, &Witness::onCycleOver});
    }

    std::vector<std::string> notes;

private:
    void onCycleOver(events::Event&) {
        const RandomGenerator& random = _level.get<RandomGenerator>();
        std::string note;
        for (const std::string& row : _level.rows()) {
            note += row + "\n";
        }
        notes.push_back(note + _level.get<LevelCounter>().toString() +
                        fmt::format("{} {}", MathRandomStone(random.seedRandom).nextInt(1'000'000),
                                    MathRandomStone(random.seedStonesRandom).nextInt(1'000'000)));
    }

    TestLevel& _level;
};

/// A level that is played from a record.
struct Replayed {
    Replayed(const DataSources& data, const std::string& record, const TestBoard::Mappings& mappings = {})
        : level(builderFor(data, PlayReplayParams(record)), mappings) {
        level.get<context::Injector>().injectInto(*player);
        player->initialize(PlayReplayParams(record));
    }

    static Ref<FieldBuilderDO> builderFor(const DataSources& data, const PlayReplayParams& replay) {
        const Ref<FieldBuilderDO> builderDO = TestLevel::builderFor(data);
        builderDO->easesFreezingCount = EASES_FREEZING;
        builderDO->churnBonusMoves = 99;  // the player's present moves must not matter
        replay.applyTo(*builderDO, CHURN_MOVES);
        return builderDO;
    }

    void start() {
        make<LevelPlayer>(level, LevelPlayer::Style::RANDOM, 0)->start();
        player->start();
    }

    void advance(float seconds) {
        timeline.advanceTime(seconds);
        tween::Tweens::advance(seconds);
    }

    TestLevel level;
    GameTimeline& timeline = level.get<GameTimeline>();
    LevelCounter& counter = level.get<LevelCounter>();
    ReplayRecorder& recorder = level.get<ReplayRecorder>();
    Ref<Witness> witness = make<Witness>(level);
    Ref<ReplayPlayer> player = make<ReplayPlayer>();
};

class ReplayPlayerTest : public testing::Test {
protected:
    /// Records a level that is played at 60 frames a second. If it is lost, the player buys moves and goes on.
    void record(const Ref<FieldBuilderDO>& builderDO, LevelPlayer::Style style = LevelPlayer::Style::RANDOM,
                int boughtMoves = 0) {
        builderDO->easesFreezingCount = EASES_FREEZING;
        TestLevel level(builderDO);
        const auto witness = make<Witness>(level);
        const auto player = make<LevelPlayer>(level, style, 5);
        player->frame = 1 / 60.0f;
        if (player->play() == M3GameEvent::LEVEL_FAIL && boughtMoves > 0) {
            level.get<ReplayRecorder>().boosterCustomMovesStart("bonusMoves", boughtMoves);
            level.get<LevelCounter>().addCounterValue("has_moves", boughtMoves);
            level.get<events::EventDispatcher>().dispatchEvent(events::Event(M3GameEvent::CONTINUE_GAME));
            level.get<events::EventDispatcher>().dispatchEvent(
                events::Event(M3GameEvent::APPLY_BOOSTER, false, false, "bonusMoves"));
            player->playOn();
        }
        movesMade = level.get<LevelCounter>().getValue("move_count");
        notes = witness->notes;
        text = level.get<ReplayRecorder>().record();
    }

    /// Replays the record until there are as many notes, and compares them.
    void expectTheSame(Replayed& again, float frame) const {
        again.start();
        for (float time = 0; again.witness->notes.size() < notes.size() && time < 600; time += frame) {
            again.advance(frame);
        }
        EXPECT_EQ(again.witness->notes, notes);
        EXPECT_EQ(again.recorder.record(), text);
    }

    test::LogLines log;
    std::vector<std::string> notes;
    std::string text;
    int movesMade = 0;
};

class ReplayOfASample : public ReplayPlayerTest, public testing::WithParamInterface<SampleBatch> {};

/// A level without goals.
DataSources plainLevel() {
    DataSources data;
    data.levelSize = {7, 7, 7, 7};
    return data;
}

/// A level that is lost after six moves. After two lost attempts it gives two more moves and a booster.
DataSources hopelessLevel() {
    DataSources data = readLevel(sampleLevels().front());
    data.requirements = parseRequirements(
        readJson(R"([{"type": "moves", "count": 6}, {"type": "stone", "stone": "pink", "count": 999}])")->items());
    data.simplification = SimplificationDataSource(*readJson(R"({"items": [
        {"easeAttempts": 2, "boosters": ["makeBomb"], "requirements": [{"type": "moves", "count": 2}]}]})"));
    return data;
}

class Server : public LevelHost {
public:
    void endLevel(const Value&, const Answer&) override { ++results; }
    int results = 0;
};

class Finger : public SwipeController {
public:
    void startSwipe(GameStone* stone) override { note("start", stone); }
    void nextSwipe(GameStone* stone) override { note("next", stone); }
    void endSwipe() override { done += fmt::format("end@{} ", timeline->currentFrame()); }

    const GameTimeline* timeline = nullptr;
    std::string done;

private:
    void note(const char* what, const GameStone* stone) {
        done += fmt::format("{} {},{}@{} ", what, stone->posX(), stone->posY(), timeline->currentFrame());
    }
};

}  // namespace

TEST_P(ReplayOfASample, comesOutTheSameHoweverItsFramesAreCut) {
    forEachSample(GetParam(), [&](const std::filesystem::path& file) {
        using enum LevelPlayer::Style;
        const std::vector<std::pair<LevelPlayer::Style, float>> cases{
            {RANDOM, 0.25f}, {GREEDY, 0.1f}, {HASTY, 1.0f}, {HINTED, 0.5f}};
        for (const auto& [style, frame] : shareOfCases(file, 4, cases)) {
            SCOPED_TRACE(fmt::format("style {}", static_cast<int>(style)));
            record(TestLevel::builderFor(readLevel(file), 321), style);
            Replayed again(readLevel(file), text);
            expectTheSame(again, frame);
        }
    });
}

INSTANTIATE_TEST_SUITE_P(, ReplayOfASample, sampleBatches());

TEST_F(ReplayPlayerTest, canLeaveOutTheTimeInWhichNothingHappens) {
    const DataSources data = readLevel(sampleLevels().front());
    record(TestLevel::builderFor(data, 321));
    Replayed again(data, text);
    again.player->skipDelays = true;
    expectTheSame(again, 0.1f);

    Replayed waiting(plainLevel(), "1,0,5;5,0,0,300,0");
    waiting.player->skipDelays = true;
    waiting.start();
    EXPECT_EQ(waiting.timeline.currentFrame(), 300);
    Replayed buying(plainLevel(), "1,0,5;3,5,7,1000,0");
    buying.player->skipDelays = true;
    buying.start();
    EXPECT_NEAR(buying.timeline.currentFrame(), 949, 1) << "the offer needs its time";
}

TEST_F(ReplayPlayerTest, keepsTheMovesThatCameWithLosses) {
    struct Case {
        int loseAttempts;
        std::optional<int> churnMoves;
        int bought;
        int moves;
    };
    for (const Case& test : {Case{2, {}, 0, 8}, Case{0, CHURN_MOVES, 0, 12}, Case{0, {}, 3, 9}}) {
        SCOPED_TRACE(test.moves);
        const Ref<FieldBuilderDO> builderDO = TestLevel::builderFor(hopelessLevel(), 321);
        builderDO->loseAttempts = test.loseAttempts;
        builderDO->churnBonusMoves = test.churnMoves;
        record(builderDO, LevelPlayer::Style::RANDOM, test.bought);
        EXPECT_EQ(movesMade, test.moves);
        EXPECT_EQ(PlayReplayParams(text).startBoosters.size(), test.bought ? 0u : 1u) << "the gift of this attempt";
        Replayed again(hopelessLevel(), text);
        expectTheSame(again, 0.25f);
    }
}

TEST_F(ReplayPlayerTest, keepsAllHelpOfAShippedLevel) {
    for (const char* name : {"1-sunny-meadow/13-snowflake", "5-starry-hills/75-last-stand"}) {
        SCOPED_TRACE(name);
        const std::filesystem::path source = shippedContent() / fmt::format("levels/{}.level", name);
        const Ref<FieldBuilderDO> builderDO = TestLevel::builderFor(readShippedLevel(source), 321);
        builderDO->loseAttempts = 10;
        record(builderDO, LevelPlayer::Style::HINTED);
        Replayed again(readShippedLevel(source), text);
        EXPECT_TRUE(again.level.get<StoneGenerator>().ease());
        expectTheSame(again, 0.25f);
    }
}

TEST_F(ReplayPlayerTest, onlyABoughtStartBoosterMakesTheRestOfTheLevelEasier) {
    const auto withRepository = [](context::Injector& injector) {
        injector.map<events::EventDispatcher>("M3Repository").toValue(make<events::EventDispatcher>());
    };
    for (const auto& [booster, isBought] : {std::pair("1,0,0,0,0,0", true), std::pair("0,0,0,1,0,0", false)}) {
        Replayed again(readShippedLevel(shippedLevels()[12]), fmt::format("13,0,5,0,0,{},0,-1", booster),
                       withRepository);
        again.start();
        again.advance(10);
        EXPECT_EQ(again.level.table().selectStones(selectors::BY_STONE_EFFECT(StoneEffect::SUPER)).size(), 1u);
        again.timeline.startCycle(CycleMode::USER_MOVE);
        again.advance(10);
        EXPECT_EQ(again.level.get<StoneGenerator>().ease() != nullptr, isBought);
    }
}

TEST_F(ReplayPlayerTest, aLostReplayIsNotToldToTheServer) {
    Replayed again(plainLevel(), "1,0,5",
                   [](context::Injector& injector) { injector.map<LevelHost>().toSingleton<Server>(); });
    events::EventDispatcher& ed = again.level.get<events::EventDispatcher>();
    bool isShown = false;
    ed.addEventListener(M3GameEvent::LOSE_COMMAND_COMPLETE,
                        events::Listener::closure(&again.timeline, [&](events::Event&) { isShown = true; }));
    ed.dispatchEvent(events::Event(M3GameEvent::CHANGE_STATE));
    EXPECT_TRUE(isShown);
    EXPECT_EQ(static_cast<Server&>(again.level.get<LevelHost>()).results, 0);
}

TEST_F(ReplayPlayerTest, drawsASwipeInTheTimeThatItTook) {
    Replayed again(plainLevel(), "1,0,5;2,1,2,2,3,2,4,2,160,100,2;2,1,2,2,99,2,260,200,2",
                   [](context::Injector& injector) { injector.map<SwipeController>().toSingleton<Finger>(); });
    Finger& finger = static_cast<Finger&>(again.level.get<SwipeController>());
    finger.timeline = &again.timeline;
    again.start();
    again.advance(3);
    EXPECT_EQ(finger.done, "start 2,2@100 next 3,2@125 next 4,2@142 end@160 ") << "the second leaves the board";
}

TEST_F(ReplayPlayerTest, canBePlayedStepByStep) {
    Replayed again(plainLevel(), "1,0,5;5,0,0,100,0;6,0,0,200,0;6,0,0,300,0");
    const GameStone* stone = again.level.field().getStone(0, 0);
    again.player->pauseBeforeNext();
    again.start();
    again.advance(1000);
    EXPECT_EQ(again.timeline.currentFrame(), 100);
    EXPECT_EQ(stone->effect(), StoneEffect::NONE);
    again.player->playOneStep();
    again.advance(1000);
    EXPECT_EQ(again.timeline.currentFrame(), 200);
    EXPECT_EQ(stone->effect(), StoneEffect::SUPER);

    again.player->resume();
    again.player->stop();
    again.advance(1000);
    EXPECT_EQ(again.timeline.currentFrame(), 200);
}

TEST_F(ReplayPlayerTest, movesThatWereBoughtComeAgain) {
    Replayed again(plainLevel(), "1,0,5;3,5,7,100,0;3,7,150,0;8,3,160,0;7,200,0");
    again.player->bonusAskedMoves = 2;
    again.start();
    again.level.field().gameEnded = true;
    const int before = again.counter.getValue("has_moves");
    EXPECT_TRUE(again.level.field().replay);
    again.advance(3);
    EXPECT_EQ(again.counter.getValue("has_moves"), before + 12);
    EXPECT_EQ(again.counter.getValue("move_count"), before + 11);
    EXPECT_FALSE(again.level.field().gameEnded);
    EXPECT_FALSE(again.level.field().replay);
    EXPECT_TRUE(again.recorder.record().ends_with(";3,5,7,100,0;3,7,150,0;8,3,160,0;7,200,0"));
}

TEST_F(ReplayPlayerTest, whatCantBeDoneIsLeftOut) {
    Replayed again(plainLevel(),
                   "1,0,5;1,99,0,1,1,10,0;1,0,0,9,1,20,0;1,0,0,TOP_LEFT,1,20,0;5,-1,0,30,0;3,77,40,0;4,0,0,50,0"
                   ";2,1,99,99,98,98,70,60,0");
    again.start();
    const Rows rows = again.level.rows();
    again.advance(3);
    EXPECT_EQ(again.level.rows(), rows);
    EXPECT_THAT(Console::instance().lines(),
                testing::Contains(testing::Field(&Console::Line::text,
                                                 "ReplayPlayer leaves out step 2: there is no stone at -1,0 ")));
}

}  // namespace game::match3
