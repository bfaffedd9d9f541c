/*
 * Compares what the trackers send to the analytics SDKs with what happened in a level. Each
 * TestLevel gets the player's application context, so events raised on the level's dispatcher
 * reach the trackers of the running game. Some tests play a board to its end, others set the
 * counters by hand and raise a single event. The SDK calls gather in `calls`, and taking them
 * empties the list, so a check sees just what came since the last one. The closing test measures
 * instead what the trackers cost in memory allocations.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "match3/board/M3GameEvent.h"
#include "match3/levels/BoardShuffle.h"
#include "match3/levels/LocationManager.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/statistics/ILevelAnalytics.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/level/AmplitudeLevelStatistic.h"
#include "player/analytics/level/trackLoseReasons.h"
#include "player/analytics/session/SessionManager.h"
#include "player/analytics/vocabulary/CategoryCommon.h"
#include "player/analytics/vocabulary/CategoryTutorial.h"
#include "player/quests/UserQuest.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "shell/DisplayState.h"
#include "shell/FPSCounter.h"
#include "shell/config/PlatformInfo.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/sampleLevels.h"
#include "tests/player/analytics/TrackedPlayer.h"
#include "tests/support/heap.h"

namespace game::player {

namespace {

using match3::CategoryLevels;
using match3::LevelPlayer;
using match3::M3GameEvent;
using match3::TestLevel;
using test::json;
using test::Lines;
using test::SdkCalls;

/// The first level's board under the given number.
Ref<match3::FieldBuilderDO> firstBoardAs(int level) {
    const auto builderDO = TestLevel::builderFor(match3::readLevel(match3::sampleLevels().front()));
    // The number goes both into the board and into the repository, so building a board also
    // changes the game's current level.
    builderDO->level = M3Repository::getInstance().currentLevel = level;
    return builderDO;
}

// Raises the event directly, without the play that would normally lead to it. Counters that a
// report needs must be set beforehand.
void tellLevel(TestLevel& level, const char* event, const Value& data = {}) {
    level.get<events::EventDispatcher>().dispatchEvent(events::Event(event, false, false, data));
}

// The amounts of coins and boosters all differ, so a report that mixes up two of them fails. The
// game's name comes back as "AppCode" in the reports.
struct LevelReportsTest : testing::Test, test::TrackedPlayer {
    LevelReportsTest()
        : TrackedPlayer({.user = R"({"currency": {"coins": 70}, "boosters": {"wand": 1, "paw": 2, "makeSuper": 3}})"}) {
        shell::PlatformInfo::getInstance().game = "DOVIZUDIV";
    }

    /// The events for GameAnalytics, each of which must end with the level's area, without that area.
    Lines reported(const std::string& area) {
        // With the area "Group0:Level_001", the line "design Levels:Start 1 Group0:Level_001"
        // becomes "design Levels:Start 1". Progression and tutorial lines do not end with the area
        // and stay whole. The cut is made at the last blank, so an area must not contain one.
        Lines lines = calls.take("GameAnalytics.");
        for (std::string& line : lines) {
            if (!line.starts_with("progression") && !line.starts_with("design Tutorial")) {
                EXPECT_THAT(line, testing::EndsWith(" " + area));
                line.resize(line.rfind(' '));
            }
        }
        return lines;
    }

    // Initialised after the base classes, so the game is already running when its context is
    // taken.
    context::Context* application = &game.player().context();
};

TEST_F(LevelReportsTest, ALevelThatIsPlayedAndWon) {
    // The start counts as an attempt of its own: 4 earlier ones make "Attempt" 5. In the same way
    // a losing streak of 2 is reported as 3 when the level is won.
    M3User::instance().updateLevel(json(R"({"level": 1, "attempts": 4, "loseStreak": 2})"));
    // The 1.2 seconds since then are reported as a "LoadingTime" of 2.
    CategoryCommon::getInstance().loaderStartTime = TimeUtil::localTimeSeconds() - 1.2;
    TestLevel level(firstBoardAs(1), {}, application);
    tellLevel(level, M3GameEvent::START_LEVEL);
    EXPECT_EQ(reported("Group0:Level_001"), (Lines{R"(progression Start ["Location_001","Group0:Level_001"] 0 0)",
                                                   "design Levels:Start 1", "resource Sink Virtual Life Life 1"}));
    // Compared as text, which keeps a number apart from the same number in quotes: "Lives" is the
    // text "5", while the other amounts are numbers.
    EXPECT_EQ(SdkCalls::namedEvents("LevelStart").at(0).toText(), json(R"({
        "Level": 1, "Location": 1, "Attempt": 5, "FirstComplete": true, "PlayerProfile": 1, "LoadingTime": 2,
        "LevelVersion": 0, "AvgMapFps": 60, "Coins": 70, "Wands": 1, "Paws": 2, "Move": 0, "Lollipop": 0,
        "ExplodeSquare": 0, "MakeSuper": 3, "MakeIceCream": 0, "Lives": "5"})")
                                                                      .toText());
    EXPECT_EQ(Analytics::getInstance().sessionProgress.currentAttempt, 5);

    // With this flag the win also yields the two "Tutorial:" lines expected below.
    CategoryTutorial::getInstance().started = true;
    const auto gamer = make<LevelPlayer>(level, LevelPlayer::Style::GREEDY, 1);
    // Everything below describes a win, so the test stops here if the level ends in another way.
    ASSERT_EQ(gamer->play(), "levelComplete");
    shell::FPSCounter::getInstance().advanceTime(2);
    EXPECT_EQ(shell::FPSCounter::getInstance().autoPlaySeconds(), 3) << "the bonus at the end plays by itself";

    // What the board has counted has tests of its own; here it has to arrive under the right names.
    const CategoryLevels& counted = level.get<CategoryLevels>();
    const int moves = gamer->movesMade;
    const int score = level.field().getCounter()->getValue("scores");
    // Adds up one star for each threshold reached: a score of 18000 passes 9000 and 17000 but not
    // 22000, which gives 2.
    const int stars = (score >= 9000) + (score >= 17000) + (score >= 22000);
    Lines expected{fmt::format("design Tutorial:Level01_98_LevelComplete {} null",
                               level.field().getCounter()->getValue("move_count")),
                   fmt::format("design Levels:StarsCount {}", stars),
                   "design Levels:Over:FirstTime 3",
                   "design Levels:Time:Complete:Manual 1",
                   "design Levels:Time:Complete:Auto 1",
                   "design Levels:LoseStreak 3",
                   "design FPS_AVG:Levels 60",
                   "design FPS_AVG:Levels_Auto 60",
                   "design Levels:FullscreenPlaying 1",
                   "design Levels:Moves:NotEffective 0",
                   fmt::format("design Levels:Moves:Effective {}", moves),
                   fmt::format("design Levels:Results:Win {}", score),
                   fmt::format(R"(progression Complete ["Location_001","Group0:Level_001"] {} 3)", score),
                   "design Levels:Over:Win:WithoutBoosters 3",
                   "design Levels:Over:Win:WithoutPayment 3",
                   "design Tutorial:Level01_99_LevelEnd 1 null"};
    // The lines are compared in order. The combinations come last, the automatic ones before the
    // manual ones, each group in the order of its own container.
    for (const auto& [kind, counts] :
         {std::pair{"Auto", counted.superComboAuto}, {"Manual", counted.superComboManual}}) {
        for (const auto& [bonus, count] : counts) {
            expected.push_back(fmt::format("design Levels:CoolDiamonds:{}:{} {}", kind, bonus, count));
        }
    }
    // Without a manual combination the loop would add no such line, and the comparison would prove
    // nothing about them.
    EXPECT_FALSE(counted.superComboManual.empty());
    EXPECT_EQ(reported("Group0:Level_001"), expected);

    const Value end = SdkCalls::namedEvents("LevelEnd").at(0);
    // The two empty values are nulls: a win has neither a "FuuFactor" nor missed requirements.
    const Value values = Value::map({{"Result", "win"},
                                     {"Goal", 1},
                                     {"Stars", stars},
                                     {"Score", score},
                                     {"NoMoves", false},
                                     {"SimpleCombQuantity", counted.simpleCombBonus},
                                     {"LivesLeft", 5},
                                     {"FirstLifeLost", false},
                                     {"AvgAutoFps", 60},
                                     {"FuuFactor", {}},
                                     {"RequirementsMissed", {}},
                                     {"Replay_1", level.get<match3::ReplayRecorder>().record()}});
    for (const auto& [name, value] : values.entries()) {
        EXPECT_EQ(end[name], value) << name;
    }
    // One entry for each move that was made.
    EXPECT_EQ(end["AvailableMovesList"].size(), moves);
    EXPECT_EQ(SessionManager::getEndParam("CompletedMaxLevel"), 1);
    EXPECT_EQ(SessionManager::getEndParam("LifeCount"), 5);
    // A win ends the count of attempts, so it falls from 5 to 0. After a loss it stays, as the
    // next test shows.
    EXPECT_EQ(Analytics::getInstance().sessionProgress.currentAttempt, 0);
    EXPECT_EQ(M3Repository::getInstance().replay, level.get<match3::ReplayRecorder>().record());
}

// Sets nearly every input of the "LevelEnd" report by hand, each to a value of its own where
// possible, so that a field filled from the wrong source is noticed.
TEST_F(LevelReportsTest, ALostLevelWithEverythingThatCanHappenInIt) {
    M3User::instance().updateLevel(json(R"({"level": 12, "attempts": 6, "loseStreak": 1, "star": 2})"));
    // The progress is given in whole percent: 10 of 12 is 83. The second task needs 0 and counts
    // as 100, which also covers the division by zero.
    M3User::instance().quest()->parse(json(R"({"tasks": [{"id": 1, "type": "LevelQuest", "count": 10, "need": 12},
                                                         {"id": 2, "type": "Stars", "count": 0, "need": 0}]})"));
    // One booster of each origin, bought or owned, for a video, and as a simplification. Each has
    // to turn up in its own group of fields and leave the other two at 0.
    M3Repository::getInstance().selectedStartBoosters = {{"makeSuper", true}, {"explodeSquare_video", true}};
    M3Repository::getInstance().startBoostersSimplification = {{"makeIceCream", true}};
    TestLevel level(firstBoardAs(12), {}, application);
    tellLevel(level, M3GameEvent::START_LEVEL);
    // Drops the reports of the start, so that the next check sees the booster alone.
    calls.take();

    CategoryLevels& counted = level.get<CategoryLevels>();
    AmplitudeLevelStatistic& amplitude = level.get<AmplitudeLevelStatistic>();
    // Reported as 0.45, so the digits after the second are cut off and not rounded. The booster
    // used later at 0.9 leaves "FirstBoost_goal" as it is.
    counted.progress = 0.4567;
    tellLevel(level, M3GameEvent::BOOSTER_USE, "wand");
    EXPECT_EQ(reported("Group0:Level_012"), (Lines{"design Boost:Use:wand 1", "resource Sink Virtual Boost wand 1"}));
    counted.progress = 0.9;
    tellLevel(level, M3GameEvent::BOOSTER_USE, "bonusMoves");
    // The amounts add up to "Payed" 100, while "FirstPayment_goal" keeps the 0.25 of the first
    // purchase.
    amplitude.boosterBuy(90, 0.25F);
    amplitude.boosterBuy(10, 0.5F);
    amplitude.setVideoShow("lot2");
    counted.addBuyedBooster("paw", true);
    // Cut to 1.99 in the report, where rounding would give 2.
    counted.addRealSpent(1.999F);
    counted.setVideoAdsGenerated("lot2");
    counted.videoAdsClick = 3;
    counted.boosterUsed = counted.isBossAI = true;
    counted.bossAIProgress = 0.5;
    // The -1 stays in the reported list but not in the average: (3 + 6) / 2 is 4.5.
    counted.availableMovesList = {3, -1, 6};
    counted.superComboAuto = {{"line", 2}};
    int number = 100;
    // Hands out 101 to 115 in the order of this list, so the expected numbers below depend on it:
    // `shuffles` is the fifth and gets 105. The current camera gets 108 and is reported as
    // "ScreenNum" 109, one higher.
    for (int* count :
         {&counted.simpleCombBonus, &counted.combineBonusCount, &counted.failGoalMissed, &counted.countCombMissed,
          &counted.shuffles, &counted.movesBeforeGoal, &counted.squaresCount, &counted.currentCamera,
          &counted.camerasCount, &counted.levelVersion, &counted.createdSwipesCount, &counted.activatedSwipesCount,
          &counted.swipedSwipesCount, &counted.moveFail, &counted.moveOk}) {
        *count = ++number;
    }
    // 28 moves less the 25 made leave "MovesLeft" 3. The 20 red ones are 6 short of the goal,
    // which gives the "RequirementsMissed" entry.
    for (const auto& [name, value] : {std::pair{"has_moves", 28}, {"moves_made", 25}, {"scores", 17000}, {"red", 20}}) {
        level.field().getCounter()->setCounterValue(name, value);
    }
    calls.take();
    tellLevel(level, M3GameEvent::FAIL_LEVEL, true);

    const int location = match3::LocationManager::getInstance().getLocationFromLevel(12)->location;
    EXPECT_EQ(
        reported("Group0:Level_012"),
        (Lines{fmt::format(R"(progression Fail ["Location_{:03}","Group0:Level_012"] 17000 0)", location),
               "design FPS_AVG:Levels 60", "design FPS_AVG:Levels_Auto 60", "design Levels:Moves:NotEffective 114",
               "design Levels:Moves:Effective 115", "design Levels:Results:Lose 17000", "design Energy:LoseOne 1",
               "design Levels:Over:Lose:WithBoosters 1", "design Levels:Over:Lose:WithoutPayment 2",
               "design Levels:FullscreenPlaying 1", "design Levels:NearlyWon:80 1", "design Levels:Replays:Fail 2",
               "design Levels:Time:Complete:Manual 1", "design Levels:CoolDiamonds:Auto:line 2"}));
    Value expected = json(R"({
        "AppCode": "DOVIZUDIV", "PlatformCode": "GP", "AppRuntimePlatform": "ANDROID", "RealSpent": 1.99,
        "SimpleCombQuantity": 101, "CombineBonusQuantity": 102, "FailGoalMissed": 103, "FailCombMissed": 104,
        "Level": 12, "Goal": 0.9, "Result": "loss", "Stars": 2, "MovesLeft": 3, "NoMoves": false, "LengthAttempt": 1,
        "FirstLifeLost": true, "FirstAllLivesLost": false, "FirstTotalDie": false, "LivesLeft": 4,
        "FirstComplete": true, "Attempt": 7, "PaymentUse": false, "BoostUse": true, "Wand": 1, "Paw": 0, "Move": 0,
        "Lollipop": 0, "Bonus_moves3": 0, "Bonus_moves5": 1, "FirstBoost_goal": 0.45, "FirstPayment_goal": 0.25,
        "Payed": 100, "Location": null, "Shuffles": 105, "BoostStreak": 2, "MovesBeforeGoal": 106, "SetMoves": 28,
        "ActivatedZuriv": 107, "Score": 17000, "PlayerProfile": 1, "ScreenNum": 109, "ScreenCount": 109,
        "AvailableMovesList": [3, -1, 6], "AvailableMovesAvg": 4.5, "LevelVersion": 110, "AvgLevelFps": 60,
        "RequirementsMissed": "{\"red\":6}", "SwipesCreated": 111, "SwipesActivated": 112, "SwipesSwiped": 113,
        "BossGoal": 0.5, "FuuFactor": true, "VideoAds": "lot2", "Replay_1": null, "VideoAdsGenerated": 1,
        "VideoAdsClick": 3, "VideoAdsViewed": 0, "VideoAdsName": "lot2, ",
        "ExplodeSquare": 0, "MakeSuper": 1, "MakeIceCream": 0,
        "ExplodeSquareVideo": 1, "MakeSuperVideo": 0, "MakeIceCreamVideo": 0,
        "ExplodeSquareSimplification": 0, "MakeSuperSimplification": 0, "MakeIceCreamSimplification": 1,
        "fuuu_paw_1": true, "goals_paw_1": 0.9, "QuestProgress": [83, 100], "QuestTasks": ["LevelQuest", "Stars"]})");
    // The location and the replay are known only at run time; they replace the nulls that hold
    // their keys in the text above.
    expected.set("Location", location);
    expected.set("Replay_1", level.get<match3::ReplayRecorder>().record());
    EXPECT_EQ(SdkCalls::namedEvents("LevelEnd").at(0).toText(), expected.toText());
    // The loss took a life, and the level where that first happened is remembered.
    EXPECT_EQ(M3User::instance().levelFirstLifeLost, 12);
    EXPECT_EQ(SessionManager::getEndParam("ReplayAttempts"), 1);
    EXPECT_EQ(Analytics::getInstance().sessionProgress.currentAttempt, 7);
}

// Leaving before a move costs no life: 5 are left and no level is noted for the first loss,
// although the "Energy:LoseOne" line is still sent. A "FirstBoost_goal" of -1 stands for no
// booster used, and without a quest the report has no "QuestTasks" at all.
TEST_F(LevelReportsTest, AFreeLevelThatIsLeftBeforeTheFirstMove) {
    TestLevel level(firstBoardAs(1), {}, application);
    tellLevel(level, M3GameEvent::CLOSE_LEVEL, false);
    EXPECT_EQ(reported("Group0:Level_001"), (Lines{"design Energy:LoseOne 1", "design Levels:Over:Exit 1",
                                                   R"(progression Fail ["Location_001","Group0:Level_001"] 0 0)"}));
    const Value end = SdkCalls::namedEvents("LevelEnd").at(0);
    EXPECT_TRUE(end["Result"] == "quit" && end["NoMoves"] == true && end["LivesLeft"] == 5 &&
                end["FirstBoost_goal"] == -1 && end["FuuFactor"] == false && !end.has("QuestTasks"))
        << end.toText();
    EXPECT_EQ(M3User::instance().levelFirstLifeLost, 0);
}

// The quest's own count still says 10 when the report is made. Winning level 12 nevertheless gives
// 100 percent; merely adding one to the count would give 11 of 12, or 91. The number of days
// depends on the driven clock as well as on the quest's "added" time.
TEST_F(LevelReportsTest, AWinCountsForTheQuestThatHasNotHeardOfItYet) {
    M3User::instance().quest()->parse(json(
        R"({"added": "2021-03-02 00:00:00", "tasks": [{"id": 1, "type": "LevelQuest", "count": 10, "need": 12}]})"));
    TestLevel level(firstBoardAs(12), {}, application);
    tellLevel(level, M3GameEvent::LEVEL_COMPLETE);
    const Value end = SdkCalls::namedEvents("LevelEnd").at(0);
    EXPECT_EQ(end["QuestProgress"], json("[100]"));
    EXPECT_EQ(end["QuestCompleteDays"], 3);
}

TEST_F(LevelReportsTest, ReportsTheAutomaticPlayOnlyInTheFirstTenLevels) {
    // The last level that is reported and the first that is not.
    for (const int number : {10, 11}) {
        TestLevel level(firstBoardAs(number), {}, application);
        tellLevel(level, M3GameEvent::BONUS_STATE_START);
    }
    EXPECT_EQ(calls.take("Amplitude.logEvent"), Lines{R"(Autogame {"Level":10})"});
}

// Ice at 5 of 6 is reported as 1, and mark at 2 of 2 still gets a line with 0. Water at 4 of 3
// gives 1 and not a negative number. Scores and moves have no counter here and yield no line.
TEST_F(LevelReportsTest, ExplainsALossByTheGoalsThatWereBegun) {
    const auto counter = make<match3::LevelCounter>();
    for (const auto& [name, value] : {std::pair{"ice", 5}, {"mark", 2}, {"water", 4}}) {
        counter->setCounterValue(name, value);
    }
    const Value goals = json(R"([{"type": "water", "count": 3}, {"type": "mark", "count": 2},
        {"type": "ice", "count": 6}, {"type": "scores", "count": 100}, {"type": "moves", "count": 9}])");
    trackLoseReasons(*counter, match3::parseRequirements(goals.items()), "area");
    EXPECT_EQ(reported("area"), (Lines{"design Levels:LoseReason:IceField 1", "design Levels:LoseReason:Mark 0",
                                       "design Levels:LoseReason:Water 1"}));
}

TEST_F(LevelReportsTest, CountsALevelInAWebBuildAsFullScreenOnlyWhileItFillsTheScreen) {
    shell::PlatformInfo::setGameRunType(shell::PlatformInfo::CANVAS);
    TestLevel level(firstBoardAs(1), {}, application);
    for (const auto& [state, reports] :
         {std::pair{shell::DisplayState::FULL_SCREEN, 1}, {shell::DisplayState::NORMAL, 0}}) {
        // The display state goes to the repository and has to arrive before the level fails. The
        // same level fails twice; reported() empties the list in between, so the second count
        // starts from nothing.
        M3Repository::getInstance().dispatchEvent(events::Event(state));
        tellLevel(level, M3GameEvent::FAIL_LEVEL, false);
        EXPECT_EQ(std::ranges::count(reported("Group0:Level_001"), "design Levels:FullscreenPlaying 1"), reports);
    }
}

// With every stone red, no arrangement is free of matches. The shuffle has to give up in the end
// and say so exactly once.
TEST_F(LevelReportsTest, ReportsABoardThatShufflingCannotRidOfItsMatches) {
    TestLevel level(firstBoardAs(3), {}, application);
    for (match3::GameStone* stone : level.table().selectStones(match3::selectors::ALL)) {
        level.field().replaceStoneType(stone, match3::StoneType::RED);
    }
    match3::BoardShuffle::fillFieldAndRemoveCombinations(level.field(), match3::selectors::ALL,
                                                         level.get<events::EventDispatcher>());
    EXPECT_EQ(reported("Group0:Level_003"), Lines{"design Levels:GenAttempsEnd:ReadyCombinations 1"});
}

// Plays the same five moves three times and compares the number of allocations, with the analytics
// and without.
TEST(LevelAnalyticsCostTest, AMoveCostsTheSameWithTheAnalyticsAsWithout) {
    test::HeadlessPlayer game;
    game.player().context().add<shell::FPSCounter>();
    const auto allocationsOfFiveMoves = [&game](context::Context* application) {
        TestLevel level(firstBoardAs(1), {}, application);
        tellLevel(level, M3GameEvent::START_LEVEL);
        game.player().seconds(10);  // the trackers store the start's events a little later
        SessionManager::sendReplayForSessionEnd(std::string(1000, ' '));  // its buffer grows only now and then
        const auto gamer = make<LevelPlayer>(level, LevelPlayer::Style::GREEDY, 1);
        gamer->start();
        // Created before the counting starts and read only after it has ended, so that the test's
        // own bookkeeping is not counted.
        SdkCalls calls;
        const size_t before = test::allocationCount();
        while (gamer->waitForTurn() && gamer->movesMade < 5) {
            gamer->move();
        }
        const size_t allocations = test::allocationCount() - before;
        EXPECT_EQ(gamer->movesMade, 5);
        // None of the five moves may send anything to an SDK; the reports belong to the start and
        // the end of a level.
        EXPECT_EQ(calls.take(), Lines{});
        return allocations;
    };
    context::Context& application = game.player().context();
    allocationsOfFiveMoves(&application);  // fills the caches
    const size_t withAnalytics = allocationsOfFiveMoves(&application);
    // Removed only after the run with analytics has been measured, since nothing maps them again.
    // The last run, inside the comparison, then has neither the analytics nor the replay keeper.
    application.injector().unmap<match3::ILevelAnalytics>();
    application.injector().unmap<match3::IReplayKeeper>();
    // Shared containers grow now and then; a cost in every move would add five.
    EXPECT_LT(withAnalytics, allocationsOfFiveMoves(&application) + 5);
}

}  // namespace

}  // namespace game::player
