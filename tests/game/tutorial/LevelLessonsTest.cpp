/*
 * Plays the lessons that run inside a level and checks that they can be passed, skipped or
 * disturbed without leaving the player stuck. LessonGame brings the game to its main menu and
 * opens levels through its LevelPlayer; a Pupil then waits for a step of the running lesson and
 * does what it asks. When a lesson is over, expectFreePlay checks that its view is gone and makes
 * a move. Some tests take the shipped lessons, others put a small JSON record in their place with
 * useLesson, which has to come before the level is opened. The helpers read the player, the lesson
 * and the level through global access points, so they need a started game.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <cstdlib>

#include "flow/StateManager.h"
#include "flow/tutorial/TutorialConstructor.h"
#include "game/AppBase.h"
#include "match3/ai/HintsManager.h"
#include "match3/board/GameField.h"
#include "match3/board/M3GameEvent.h"
#include "match3/boosters/BoosterController.h"
#include "match3/boosters/BoosterNames.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/base/Json.h"
#include "player/config/M3GameConfig.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/user/M3User.h"
#include "screens/level/hud/GameFieldUI.h"
#include "services/device/InternetExtension.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/tutorial/Pupil.h"
#include "tests/player/analytics/SdkCalls.h"

namespace game::test {
namespace {

using flow::TutorialView;
using match3::StoneEffect;
using player::M3User;
using shell::ITutorialGate;
using testing::HasSubstr;

/// The game at its main menu, with lessons.
struct LessonGame : RunningGame {
    // A tall window is 540 by 960, a wide one 1152 by 720. Waiting for the play button here lets a
    // test open a level as its next statement.
    explicit LessonGame(bool isTall = false)
        : RunningGame(&make<app::AppBase>, {.width = isTall ? 540 : 1152, .height = isTall ? 960 : 720}) {
        enableLessons();
        waitFor("ButtonPlay");
    }

    /// Replaces the shipped lessons by one with these actions, and these further keys of its data.
    void useLesson(int number, std::string_view actions, std::string_view more = {}) {
        // Doubled braces come out as single ones, and {0} puts the level number in two places. The
        // further keys are pasted in front of "actions" as they are, so unless they are empty they
        // must end with a comma, as in "startImmediately": true, further down.
        const std::string record = fmt::format(
            R"([{{"enable": 1, "level": {0}, "data": {{"tutorialType": "level", "level": {0}, "skip": true, {2}
                "actions": {1}}}}}])",
            number, actions, more);
        // The constructor is started after the parse, so that its start finds the new record.
        context::AppContext::get<player::M3GameConfig>().tutorialConfig.parse(readJson(record).value());
        flow::TutorialConstructor::getInstance().start();
    }

    /// Opens the level, with the booster that the level before it unlocks.
    void begin(int number) {
        // To open level 6, level 5 is first recorded as completed with one star, then 6 gets a
        // bare record. Level 1 has no level before it and needs neither.
        if (number > 1) {
            M3User::instance().updateLevel(Value::map({{"level", number - 1}, {"completed", 1}, {"star", 1}}));
            M3User::instance().updateLevel(Value::map({{"level", number}}));
        }
        level.request(number);
        level.passOpening();
    }

    // Initialised after the RunningGame base but before the constructor's body, so it is handed a
    // game that hasn't reached its menu yet.
    LevelPlayer level{*this};
};

// Reads the config of the running game, so the game must be built first, and useLesson must not
// have replaced the records.
std::vector<Ref<const player::TutorialData>> shippedLevelLessons() {
    auto lessons = player::M3GameConfig::instance().tutorialConfig.listData();
    std::erase_if(lessons, [](const auto& lesson) { return lesson->stepData.tutorialType != "level"; });
    // Setting LEVEL=19 in the environment leaves just the lessons of level 19, to repeat one
    // failure quickly. Text that isn't a number counts as 0 in atoi.
    if (const char* const only = std::getenv("LEVEL")) {
        std::erase_if(lessons, [only](const auto& lesson) { return lesson->level != std::atoi(only); });
    }
    return lessons;
}

// Needs an open level, as the state is dereferenced unchecked. A cell without a stone counts as 0:
// the && stops before the test would dereference it.
template <class Test>
int countStones(Test test) {
    const match3::GameField& field = *LevelPlayer::state()->field();
    int count = 0;
    for (int x = 0; x < field.width(); ++x) {
        for (int y = 0; y < field.height(); ++y) {
            count += field.getStone(x, y) && test(*field.getStone(x, y));
        }
    }
    return count;
}

/// Nothing of the lesson is left, and the player can make a move of his own.
void expectFreePlay(LessonGame& game) {
    const TutorialView& view = TutorialView::getInstance();
    // These are joined into one condition, so a failure says that something of the lesson is left,
    // but not which part.
    EXPECT_FALSE(ITutorialGate::isLessonRunning() || view.viewBlocker().isDrawn() || view.message().showed() ||
                 view.hand() || game.find("TutorialSkip") || game.find("TutorialArrow"));
    // A lesson can bar single stones from being swapped. One that stays barred would be hard to
    // notice in play, so the whole board is searched.
    EXPECT_EQ(countStones([](const match3::GameStone& stone) { return !stone.allowedSwap; }), 0);
    EXPECT_FALSE(LevelPlayer::get<match3::BoosterController>().isHandler());
    // Read before the move, since moves made during the lesson may have raised it already; what
    // counts is that it grows from there.
    const int moves = LevelPlayer::counter("move_count");
    game.level.move();
    game.waitUntil("the move counts", [&] { return LevelPlayer::counter("move_count") > moves; });
}

// The parameter tells whether the window is tall.
class LevelLessonsShown : public testing::TestWithParam<bool> {};

TEST_P(LevelLessonsShown, eachIsPassedByDoingWhatItShows) {
    // Steps with these analytics keys ask for a bonus, and a stone with the paired effect has to
    // appear on the board. A step with another key or none is passed without this check.
    const std::map<std::string, const StoneEffect*> promisedBonuses{{"MakeLine", StoneEffect::VERTICAL},
                                                                    {"MakeBomb", StoneEffect::BOMB},
                                                                    {"MakeSquare", StoneEffect::SQUARE},
                                                                    {"MakeSuper", StoneEffect::SUPER},
                                                                    {"MakeDiagonal", StoneEffect::DIAGONAL}};
    // One game serves all lessons, so what a lesson changes about the player is still there for
    // the next one.
    LessonGame game(GetParam());
    for (const auto& lesson : shippedLevelLessons()) {
        SCOPED_TRACE(lesson->level);
        Pupil pupil(game, fmt::format("{}-{:02}", GetParam() ? "tall" : "wide", lesson->level));
        // Lessons may use up boosters or need one in stock, so the same two of each are put back
        // before every lesson.
        for (const std::string_view booster : match3::BoosterNames::BOOSTERS_LIST) {
            M3User::instance().boosters().setCount(std::string(booster), 2);
            player::M3LocalUserModule::instance().getBoosters().set(booster, 2);  // replies give the record's stock
        }
        // Taken once the stock is set and compared after the lesson: being taught must not cost or
        // give the player anything, even where he uses a booster.
        const auto belongings = Pupil::belongings();
        game.begin(lesson->level);
        for (const player::TutorialActionsData& action : lesson->stepData.actions) {
            SCOPED_TRACE(action.actionId);
            ASSERT_TRUE(pupil.waitForStep());
            // Compares addresses, not contents: the running action must be the very element the
            // loop has reached, so a step that is left out or repeated is noticed even if two
            // steps look alike.
            ASSERT_EQ(Pupil::currentAction(), &action);
            pupil.expectNothingCovered();
            const auto promise = promisedBonuses.find(action.analyticsKey.value_or(""));
            const auto isPromised = [&](const match3::GameStone& stone) {
                return promise != promisedBonuses.end() && stone.effect() == promise->second;
            };
            // Counted before acting, because the board may hold such a bonus already. If there was
            // one, only a second proves that this step has made its own.
            const int bonuses = countStones(isPromised);
            pupil.act();
            if (promise != promisedBonuses.end()) {
                game.waitUntil(
                    promise->first + " has made its bonus", [&] { return countStones(isPromised) > bonuses; }, 2);
            }
        }
        // After the last action no further step may come up. The assertion ends the test here, as
        // the next level can't be opened properly under a lesson that is still running.
        ASSERT_FALSE(pupil.waitForStep());
        expectFreePlay(game);
        EXPECT_EQ(Pupil::belongings(), belongings);
    }
}

// With the empty prefix the tests are listed with the endings /wide and /tall.
INSTANTIATE_TEST_SUITE_P(, LevelLessonsShown, testing::Bool(),
                         [](const auto& test) { return test.param ? "tall" : "wide"; });

// The trace prints the number of the value, so 0 in a failure means Skip and 4 means Restart.
enum class Disturbance { Skip, BackAndTurn, TurnDuringFade, Replay, Restart };

// Disturbs the step that is on show. The lesson may be over or still running afterwards, so the
// caller lets the pupil follow whatever is left. Only Restart uses the level number.
void disturb(LessonGame& game, Pupil& pupil, int level, Disturbance disturbance) {
    switch (disturbance) {
        case Disturbance::Skip:
            game.tap("TutorialSkip.ButtonSkip");
            break;
        case Disturbance::BackAndTurn:
            // Going back must not take the step away: after the turn to a tall window its parts
            // still have to be in view.
            game.player().press(engine::Key::Escape);
            game.resize(540, 960);
            game.player().seconds(0.5);
            pupil.expectNothingCovered();
            break;
        case Disturbance::TurnDuringFade:
            // No time is passed between the act and the turn, so the layout changes while the step
            // is still going away.
            pupil.act();
            game.resize(540, 960);
            break;
        case Disturbance::Replay:
            // Replaying starts the level afresh, and the lesson has to start with it.
            LevelPlayer::state()->replayState();
            game.level.passOpening();
            EXPECT_TRUE(ITutorialGate::isLessonRunning());
            break;
        case Disturbance::Restart:
            game.quitAndStartAgain();
            game.waitFor("ButtonPlay");
            game.begin(level);
            break;
    }
}

/// The second step of the free swap's lesson; with EVERY_STEP=1 all steps of all lessons.
TEST(LevelLessons, noDisturbanceLeavesThePlayerStuck) {
    using enum Disturbance;
    LessonGame game;
    for (const auto& lesson : shippedLevelLessons()) {
        for (size_t step = 0; step < lesson->stepData.actions.size(); ++step) {
            // The step counts from 0, so 1 is the second one. The variable just has to be set; its
            // value isn't looked at.
            if (!std::getenv("EVERY_STEP") && (lesson->level != 19 || step != 1)) {
                continue;
            }
            for (const Disturbance disturbance : {Skip, BackAndTurn, TurnDuringFade, Replay, Restart}) {
                SCOPED_TRACE(fmt::format("level {}, step {}, disturbance {}", lesson->level, step,
                                         static_cast<int>(disturbance)));
                Pupil pupil(game);
                // Two of the disturbances leave the window tall, so each round makes it wide again
                // first.
                game.resize(1152, 720);
                game.begin(lesson->level);
                // Passes the steps before the chosen one and stops with that one on show, not yet
                // acted on. For step 1 it waits, acts, waits again, and ends because done is 1.
                // The wait has to come first in the condition, or the last step wouldn't be waited
                // for.
                for (size_t done = 0; pupil.waitForStep() && done < step; ++done) {
                    pupil.act();
                }
                disturb(game, pupil, lesson->level, disturbance);
                pupil.followLesson();
                expectFreePlay(game);
            }
        }
    }
}

constexpr const char* THREE_MESSAGES = R"([
    {"actionId": 1, "actionType": "actionShowDialog", "analyticsKey": "A",
     "dialogData": {"show": true, "buttonCallback": "closeDialog"}},
    {"actionId": 2, "actionType": "actionShowRequirement", "analyticsKey": "B", "requirement": {"slotId": 1},
     "common": {"hidePanels": true}, "dialogData": {"show": true, "buttonCallback": "closeDialog"}},
    {"actionId": 3, "actionType": "actionShowDialog", "analyticsKey": "C"}])";

TEST(LevelLessons, aSkipIsReportedWithTheNumberOfActionsLeft) {
    LessonGame game;
    services::InternetExtension::getInstance()->manualMode = true;  // offline, events are only stored
    services::InternetExtension::getInstance()->manualAvaliable = true;
    game.useLesson(1, THREE_MESSAGES);
    game.begin(1);
    Pupil pupil(game);
    ASSERT_TRUE(pupil.waitForStep());
    pupil.act();
    ASSERT_TRUE(pupil.waitForStep());
    // The second action has hidePanels, so the level's panels are away while it is on show. The
    // skip must bring them back, which is checked below.
    EXPECT_FALSE(LevelPlayer::state()->getUI()->visible());

    game.tap("TutorialSkip.ButtonSkip");
    std::vector<std::string> reported;
    for (const Value& event : SdkCalls::namedEvents("Tutorial")) {
        reported.push_back(event["Action"].asString());
    }
    // The first action was begun and done, the second only begun, and the third doesn't appear.
    // ElementsAre also fails on an extra event or another order.
    EXPECT_THAT(reported, testing::ElementsAre("01_A", "01_A_Done", "02_B", "00_LevelSkip"));
    EXPECT_TRUE(LevelPlayer::state()->getUI()->visible());
    expectFreePlay(game);
}

TEST(LevelLessons, aMessageStaysForItsMoves) {
    LessonGame game;
    game.useLesson(4, R"([{"actionType": "actionShowDialog", "dialogData": {"show": true, "moves": 2}}])");
    game.begin(4);
    // The message is set to last for 2 moves: after the first it must still be there, after the
    // second both it and the lesson are gone.
    for (const bool staysAfterwards : {true, false}) {
        const match3::Combination* hint = nullptr;
        game.waitUntil("there is a hint",
                       [&] { return (hint = LevelPlayer::get<match3::HintsManager>().getBestCombination()); });
        game.level.make(*hint);
        // Gives the move time to get going. Otherwise the cycle might not have started yet, and
        // the wait below would end too early.
        game.player().seconds(0.5);
        game.waitUntil("the move has ended", [] { return !LevelPlayer::state()->timeline()->cycleStarted(); });
        EXPECT_EQ(TutorialView::getInstance().message().showed(), staysAfterwards);
        EXPECT_EQ(ITutorialGate::isLessonRunning(), staysAfterwards);
    }
}

TEST(LevelLessons, aPlayerWithoutTheBoosterIsLentOne) {
    LessonGame game;
    game.begin(6);
    game.tap("TutorialSkip.ButtonSkip");
    // The level is requested by hand here, not through begin, because the stock has to be emptied
    // between loading and the opening, before the lesson's first step.
    game.level.request(6);
    game.waitUntil("the level is loaded", [] { return LevelPlayer::state(); });
    M3User::instance().boosters().setCount("paw", 0);
    game.level.passOpening();
    Pupil pupil(game);
    ASSERT_TRUE(pupil.waitForStep());
    EXPECT_EQ(LevelPlayer::get<match3::BoosterController>().testBooster(), "paw");

    EXPECT_EQ(pupil.followLesson(), 2);
    game.waitUntil("the paw has scored", [] { return LevelPlayer::counter("scores") > 0; });
    // The lent paw is neither added to the player's stock nor taken from it, and once it is used
    // the loan is over.
    EXPECT_EQ(M3User::instance().boosters().getCount("paw"), 0);
    EXPECT_EQ(LevelPlayer::get<match3::BoosterController>().testBooster(), "");
}

TEST(LevelLessons, aBoosterThatTheServerRefusesEndsTheLesson) {
    LessonGame game;
    game.begin(6);
    Pupil pupil(game);
    ASSERT_TRUE(pupil.waitForStep());
    pupil.act();
    ASSERT_TRUE(pupil.waitForStep());
    // The refusal is played by hand at the second step: the booster is cancelled first, then the
    // event is raised. The lesson must end on it and not wait for a hit that can't come.
    LevelPlayer::get<match3::BoosterController>().useCancel();
    LevelPlayer::get<events::EventDispatcher>().dispatchEvent(events::Event(match3::M3GameEvent::BOOSTER_REFUSED));
    EXPECT_FALSE(pupil.waitForStep());
    expectFreePlay(game);
}

TEST(LevelLessons, brokenDataIsLeftOutWithALogLine) {
    // Pairs the actions of a lesson for level 1 with a text that the logged errors must contain.
    const struct {
        const char* actions;
        const char* error;
    } cases[] = {
        {R"([{"actionType": "actionBoosterWandSelect", "booster": "spoon"}])", "names no booster"},
        {R"([{"actionType": "actionBoosterWandSelect", "booster": "wand"}])", "can't be done"},  // still locked
        {R"([{"actionType": "actionSwipe"}])", "has no helpData"},
        {R"([{"actionType": "actionCombination", "tutorialPoints": [{"x": 40, "unlocked": true}]}])", "can't be done"},
        // These are only warned of.
        {R"([{"actionType": "actionDance"}])", ""},
        {R"([{"actionType": "actionShowRequirement", "requirement": {"slotId": 5}},
             {"actionType": "actionBossProgress"}, {"actionType": "actionBossRequirement"}])",
         ""},
    };
    LessonGame game;
    for (const auto& [actions, error] : cases) {
        SCOPED_TRACE(actions);
        game.useLesson(1, actions);
        game.begin(1);
        game.player().seconds(0.2);
        EXPECT_THAT(game.log.takeErrors(), HasSubstr(error));
        // Includes a move of the player's own, so a lesson that can't run is shown not to block
        // its level either.
        expectFreePlay(game);
    }
}

TEST(LevelLessons, oneThatStartsImmediatelyFollowsTheLevelBeforeIt) {
    LessonGame game;
    game.useLesson(2, THREE_MESSAGES, R"("startImmediately": true,)");
    // With one attempt recorded, level 2 isn't new, and finishing level 1 leads to the map. With
    // none, the game goes straight on to level 2. That round comes last because the test carries
    // on from there.
    for (const int attempts : {1, 0}) {
        game.level.open(1);
        M3User::instance().updateLevel(Value::map({{"level", 1}, {"completed", 1}, {"star", 1}}));
        M3User::instance().updateLevel(Value::map({{"level", 2}, {"attempts", attempts}}));
        LevelPlayer::state()->finishState();
        EXPECT_EQ(flow::StateManager::getInstance().currentState()->stateName(),
                  attempts == 0 ? shell::StateIds::TUTORIAL_LEVEL : shell::StateIds::MAP);
    }
    game.level.passOpening();
    EXPECT_EQ(LevelPlayer::state()->getLevel(), 2);

    // The lesson of level 2 hasn't been followed to its end here, so leaving the level has to take
    // it and its message away.
    LevelPlayer::state()->finishState();
    EXPECT_FALSE(ITutorialGate::isLessonRunning() || TutorialView::getInstance().message().showed());
}

}  // namespace
}  // namespace game::test
