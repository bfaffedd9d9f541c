#include <gtest/gtest.h>

#include "match3/replay/ReplayPlayer.h"
#include "match3/replay/ReplayRecorder.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/SampleLevels.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

/// Notes the board, the counters and the next random numbers at the end of each cycle.
class Witness : public Object {
public:
    explicit Witness(TestLevel& level) : _level(level) {}
    void construct() override {
        _level.get<events::EventDispatcher>().addEventListener("CASCADE_COMPLETE", {this, &Witness::onCycleOver});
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
    Replayed(const DataSources& data, const std::string& record) : level(builderFor(data, PlayReplayParams(record))) {
        level.get<context::Injector>().injectInto(*player);
        player->initialize(PlayReplayParams(record));
    }

    static Ref<FieldBuilderDO> builderFor(const DataSources& data, const PlayReplayParams& replay) {
        const Ref<FieldBuilderDO> builderDO = TestLevel::builderFor(data);
        replay.applyTo(*builderDO);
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
    /// Somebody plays the level.
    void record(const DataSources& data) {
        TestLevel level(data, 321);
        const auto witness = make<Witness>(level);
        make<LevelPlayer>(level, LevelPlayer::Style::RANDOM, 5)->play();
        notes = witness->notes;
        text = level.get<ReplayRecorder>().record();
    }

    /// Plays it again until as much has happened.
    void expectTheSame(Replayed& again, float frame) const {
        again.start();
        for (float time = 0; again.witness->notes.size() < notes.size() && time < 600; time += frame) {
            again.advance(frame);
        }
        EXPECT_EQ(again.witness->notes, notes);
    }

    test::LogLines log;
    std::vector<std::string> notes;
    std::string text;
};

/// A level without goals.
DataSources plainLevel() {
    DataSources data;
    data.levelSize = {7, 7, 7, 7};
    return data;
}

}  // namespace

TEST_F(ReplayPlayerTest, aPlayedLevelComesOutTheSameHoweverItsFramesAreCut) {
    for (const auto& file : sampleLevels()) {
        SCOPED_TRACE(file.filename().string());
        record(readLevel(file));
        for (const float frame : {1.0f, 0.016f}) {
            Replayed again(readLevel(file), text);
            expectTheSame(again, frame);
            EXPECT_EQ(again.recorder.record(), text);
        }
    }
}

TEST_F(ReplayPlayerTest, canLeaveOutTheTimeInWhichNothingHappens) {
    const DataSources data = readLevel(sampleLevels().front());
    record(data);
    Replayed again(data, text);
    again.player->skipDelays = true;
    expectTheSame(again, 0.1f);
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
}

}  // namespace game::match3
