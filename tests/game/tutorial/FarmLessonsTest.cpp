/*
 * Plays the farm's tutorial lessons the way a new player would and checks that they come at the
 * right moment, point at something that can be tapped and do not leave the player stuck. FarmStory
 * drives many of the tests: it walks through the lessons in a fixed order and asks a callback
 * before each step, and a refusal unwinds the story with that step still on show. The test then
 * disturbs or inspects the game from there. The other tests prepare the farm or the map by hand.
 * Lessons, dialogs and states are read through global instances.
 */
#include <gmock/gmock.h>

#include <cstdlib>

#include "farm/field/farmStateDialogs.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "flow/StateManager.h"
#include "flow/tutorial/TutorialConstructor.h"
#include "flow/tutorial/TutorialEvent.h"
#include "net/ApiConnector.h"
#include "platform/base/Json.h"
#include "player/M3Repository.h"
#include "player/dialogs/mapDialogs.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "screens/map/StateDialogsHelper.h"
#include "screens/map/menu/MapMenu.h"
#include "services/device/InternetExtension.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/game/map/MapGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/game/tutorial/Pupil.h"
#include "tests/player/analytics/SdkCalls.h"

namespace game::test {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// The type of the lesson that runs; empty without one.
std::string runningFarmLesson() {
    for (const auto& lesson : flow::TutorialConstructor::getInstance().steps()) {
        // The first prepared lesson in the list is taken for the running one.
        if (lesson->prepared()) {
            return lesson->stepData().tutorialType;
        }
    }
    return {};
}

/// The object on the field that gets a tap at this point of the stage; null where none does.
Ref<farm::BuilderObjectBase> takerOfTap(Point point) {
    const farm::BuilderField& field = FarmGame::field();
    const display::DisplayObject* element = display::Scenery::current->stage()->hitTest(point, true);
    // Climbs from the element that was hit towards the field. If it runs out of parents, the tap
    // went to something outside the field, or to nothing, and the result is null.
    for (; element && element != &field; element = element->parent()) {
        // An element in this layer belongs to the controls of a building and may be drawn over
        // another one, so the owner is found by whose controls contain it and not by the place on
        // the ground.
        if (field.uiLayer().containsElement(*element)) {
            return field.getObject([element](const farm::BuilderObjectBase& object) {
                const auto* const building = dynamic_cast<const farm::BuildingBase*>(&object);
                return building && building->getUI() && building->getUI()->contains(*element);
            });
        }
    }
    // The hit is on the field but not on a control, so the place decides: the stage point is
    // turned into the building layer's coordinates and then into isometric ones.
    return element ? field.getObjectForTap(farm::IsoField::localToIso(field.getBuildingLayer().globalToLocal(point)))
                   : nullptr;
}

/// Fails the test if the lesson points at a building, but a tap where the arrow points, or in a part of the hole,
/// reaches another one.
void expectTapsToReachTheBuilding() {
    constexpr int STEPS = 20;
    const flow::TutorialView& view = flow::TutorialView::getInstance();
    for (const Ref<flow::TutorialArrow>& arrow : view.arrows()) {
        const Ref<farm::BuildingBase> building = refTo(dynamic_cast<farm::BuildingBase*>(arrow->target()));
        // Arrows that point at buttons or other things are not the concern of this check.
        if (!building) {
            continue;
        }
        // The arrow's own origin counts as its tip.
        EXPECT_TRUE(takerOfTap(arrow->localToGlobal({})) == building) << "The arrow points beside the hole";
        // The hole is given in the blocker's coordinates, which is why each sample below is
        // converted to the stage before it is tested.
        const Rectangle hole = view.viewBlocker().targets().front();
        for (int i = 0; i < STEPS * STEPS; ++i) {
            // Takes the centres of a grid of 20 by 20 cells. With i = 0 both shares are 0.025,
            // with i = 21 both are 0.075, and with i = 399 both are 0.975, so the very edge of the
            // hole is not tested.
            const Point share{(static_cast<float>(i % STEPS) + 0.5F) / STEPS,
                              (static_cast<float>(i / STEPS) + 0.5F) / STEPS};
            const Point inHole{hole.x + share.x * hole.width, hole.y + share.y * hole.height};
            const Ref<farm::BuilderObjectBase> taker = takerOfTap(view.viewBlocker().localToGlobal(inHole));
            // The assertion leaves the function at the first bad point, so one bad hole does not
            // bring hundreds of messages.
            ASSERT_TRUE(taker == building) << (taker ? taker->info().name : "nothing") << " takes a tap in the hole";
        }
    }
}

/// A new player on the farm, with the game's own lessons and speeches. Between the lessons he does what brings the
/// next one on.
class FarmStory {
public:
    // The sum of the step counts given to learn: 12 in firstBed and 14 in laterLessons. It has to
    // change together with them, as the first test compares it with the steps it saw and
    // upsetFarmSteps counts up to it.
    static constexpr int STEPS = 26;

    // The farm is entered only in play, so a test can still change the player's data between the
    // constructor and play.
    explicit FarmStory(const std::string& server, std::string pictureName = {})
        : game(FarmGame::Outside, server), _pupil(game, std::move(pictureName)) {
        game.enableLessons();
        game.allowSpeeches();
        game.give("farmStars", 8);
    }

    /// `beforeStep` gets the number of each step that is shown, from 1, and returns whether the story goes on.
    void play(std::function<bool(int step)> beforeStep) {
        _beforeStep = std::move(beforeStep);
        try {
            firstBed();
            // An interruption is a regular end. The game stays as it was when the callback
            // refused, and the test carries on from there.
            laterLessons();
        } catch (const Interrupted&) {
        }
    }

    /// Follows the lessons, skips speeches and closes dialogs, until the menu has been free for two seconds.
    void getFree() {
        // Counts the free frames in a row.
        int freeFrames = 0;
        waitClosingDialogs("the player is free", [&] {
            // The condition also does work: when a lesson asks for something, the step is carried
            // out right here. Such steps do not reach the callback and are not counted in _step.
            if (Pupil::isAsked() && _pupil.waitForStep()) {
                _pupil.act();
            }
            // Null once the last lesson has led to the levels.
            const farm::BuilderState* const farm = farm::BuilderState::instance();
            const bool isFree = runningFarmLesson().empty() && !game.dialogs().currentWindow() &&
                                !game.dialogs().isWaitViewVisible() && !game.dialogs().lockedShow() &&
                                (!farm || farm->animations().isEmptyScenario());
            // A single busy frame starts the count again, so a short gap between two lessons or
            // dialogs does not pass for freedom.
            freeFrames = isFree ? freeFrames + 1 : 0;
            return freeFrames == 120;
        });
    }

    FarmGame game;

private:
    // Thrown by learn to get out of any depth of the story, and caught in play.
    struct Interrupted {};

    void firstBed() {
        game.enter();
        learn("metaTaskDialog1", 2);
        learn("metaFinishTask1", 1);
        learn("metaTaskDialog2", 1);
        // Digging takes time, and the tap on the bed is meant for the finished job.
        game.waitUntil("the bed is dug", [] { return FarmGame::object("crop1")->isJobFinished(); });
        game.tapObject("crop1");
        learn("metaTaskDialog2", 1);
        // Noted before the two contract lessons and compared after them, so the check covers just
        // these: they bring two wheat and must leave the coins as they were.
        const int coins = player::User::instance().currency().coins;
        learn("metaContractCrop", 5);
        learn("metaContractCropFinish", 2);
        EXPECT_EQ(FarmGame::user().inventory().getCountName("wheat"), 2);
        EXPECT_EQ(player::User::instance().currency().coins, coins);
    }

    // Each block brings about what the next lesson waits for. Buildings and levels that should be
    // there from the start are added while the player is away from the farm, and entering it again
    // then brings the lesson.
    void laterLessons() {
        getFree();
        game.build("main_house");
        learn("metaTaskDialog2", 1, true);
        game.startBuilding("crop2");

        game.leave();
        game.build("well");
        game.skipTime(60);
        game.enter();
        getFree();
        game.tapObject("well");
        learn("metaBoostWell", 4, /*closesDialogs=*/true);
        game.reachLevel(2);
        learn("metaFarmLevel2", 1, true);

        getFree();
        game.startBuilding("bench");
        game.skipTime(60);
        game.tapObject("bench");
        learn("metaDecorStyle", 2);

        game.leave();
        game.build("barn");
        game.reachLevel(3);
        game.give("farmMoney", 100);
        game.enter();
        learn("metaUpgrade", 3, true);
        const auto boosters = [] { return FarmGame::user().inventory().getCountName("build_booster_4_hours"); };
        // Counted before the boost lesson and compared after it. With none of his own, an
        // unchanged count could not show that his were spared.
        const int ownBoosters = boosters();
        EXPECT_GT(ownBoosters, 0);
        learn("metaBoostBuild", 2);
        EXPECT_TRUE(FarmGame::object("barn")->isJobFinished());
        EXPECT_EQ(boosters(), ownBoosters) << "the lesson lends one";

        game.reachLevel(5);
        getFree();
        // Takes away exactly as many stars as he has, so the purchase below finds none.
        game.give("farmStars", -FarmGame::user().farmStars());
        game.tapObject("arch");
        game.tap("PopupBuildBuy.ButtonBuild");
        learn("metaNotEnoughFarmstars", 1);
    }

    // Waits for the lesson of this type and does its steps one by one. The number in _step runs on
    // across lessons: metaFinishTask1 has step 3, the first metaTaskDialog2 step 4, and
    // metaContractCrop steps 6 to 10. A failed assertion leaves only this method, and the story
    // goes on with the next lesson.
    void learn(const std::string& type, int steps, bool closesDialogs = false) {
        SCOPED_TRACE(type);
        const auto hasStarted = [&] { return !runningFarmLesson().empty(); };
        if (closesDialogs) {
            waitClosingDialogs(type, hasStarted);
        } else {
            // The comma drops the result of the tap and yields false, so speeches are skipped
            // while the wait continues.
            game.waitUntil(type, [&] { return hasStarted() || (skipSpeech(), false); });
        }
        ASSERT_EQ(runningFarmLesson(), type);
        for (int step = 0; step < steps; ++step) {
            ASSERT_TRUE(_pupil.waitForStep());
            game.player().seconds(0.2);  // the message comes last
            // The question comes before the step is done, so a refusal at step 7 leaves steps 1 to
            // 6 done and step 7 on the screen.
            if (!_beforeStep(++_step)) {
                throw Interrupted();
            }
            SCOPED_TRACE(_step);
            EXPECT_TRUE(flow::TutorialView::getInstance().message().showed());
            _pupil.expectNothingCovered();
            // Compared by address, so two steps in a row with equal data still count as different
            // ones.
            const player::TutorialActionsData* const action = Pupil::currentAction();
            _pupil.act();
            game.waitUntil(type + " goes on", [&] { return Pupil::currentAction() != action; }, 5);
        }
        // Another lesson may already run here, but not this one.
        EXPECT_NE(runningFarmLesson(), type);
    }

    bool skipSpeech() { return game.tapIfPossible("MetaSpeak.ButtonSkip"); }

    // Waits for the condition and meanwhile clears away dialogs that no lesson is using. The
    // condition is asked first, so nothing is tapped once it holds.
    void waitClosingDialogs(std::string_view what, const std::function<bool()>& condition) {
        int frame = 0;
        game.waitUntil(
            what,
            [&] {
                if (condition()) {
                    return true;
                }
                // Counts only while a window is open and no lesson runs, and falls back to zero
                // otherwise, so each new window stays for a while before it is tapped.
                frame = game.dialogs().currentWindow() && runningFarmLesson().empty() ? frame + 1 : 0;
                // True at counts 59, 119 and so on. The attempts go from the particular to the
                // general, and each is made only if the one before it found nothing to tap.
                if (frame % 60 == 59 && !skipSpeech() && !game.tapIfPossible("ButtonClose")) {
                    game.tapAt({5, 5});  // a new level goes with a tap anywhere
                }
                return false;
            },
            60);
    }

    Pupil _pupil;
    std::function<bool(int)> _beforeStep;
    int _step = 0;
};

/// The steps that the analytics have got of lessons of this type. They get none offline.
std::vector<std::string> reportedFarmSteps(const std::string& type) {
    std::vector<std::string> steps;
    // With the whole prefix, metaContractCrop does not pick up the steps of
    // metaContractCropFinish. What remains of metaUpgrade_step_0_MetaStart is 0_MetaStart.
    const std::string prefix = type + "_step_";
    for (const Value& event : SdkCalls::namedEvents("Tutorial")) {
        if (const std::string step = event["TutorialType"].asString(); step.starts_with(prefix)) {
            steps.push_back(step.substr(prefix.size()));
        }
    }
    return steps;
}

/// With TALL=1 the game runs in portrait.
TEST(FarmLessons, leadFromTheFirstTaskToTheLastStarAndComeOnlyOnce) {
    // Only the presence of the variable counts, so TALL=0 means portrait too.
    const bool isTall = std::getenv("TALL");
    FarmStory story({}, isTall ? "farm-tall" : "farm-wide");
    if (isTall) {
        story.game.resize(384, 640);
    }
    int steps = 0;
    story.play([&](int step) {
        // Escape is pressed at every step, and the lesson must still be there to be followed
        // afterwards.
        story.game.player().press(engine::Key::Escape);
        steps = step;
        return true;
    });
    EXPECT_EQ(steps, FarmStory::STEPS);

    // The last one has sent him to the levels.
    story.game.waitUntil("the farm is left", [] {
        return flow::StateManager::getInstance().isStateStarted() && !farm::BuilderState::instance();
    });
    story.game.restart();
    // Looks after each second, so a lesson that comes with a delay is noticed as well.
    for (int second = 0; second < 3; ++second) {
        story.game.player().seconds(1);
        EXPECT_EQ(runningFarmLesson(), "");
    }
}

TEST(FarmLessons, followAWindowThatIsTurnedAtEveryStep) {
    FarmStory story({}, "farm-turned");
    story.play([&](int step) {
        // Odd steps go from wide to tall and even ones from tall to wide. Each step thus begins as
        // the last one ended, the window turns once while the step is shown, and the steps are
        // carried out in both shapes by turns.
        for (const bool isTall : {step % 2 == 0, step % 2 == 1}) {
            isTall ? story.game.resize(384, 640) : story.game.resize(950, 640);
            story.game.player().seconds(0.3);
            SCOPED_TRACE(testing::Message() << "step " << step << (isTall ? ", tall" : ", wide"));
            expectTapsToReachTheBuilding();
        }
        return true;
    });
}

/// With 30 stars another task is finished when the lesson begins, and its reward brings the next one into the list.
TEST(FarmLessons, theMessageFollowsItsTaskWhenTheListIsBuiltAnew) {
    FarmStory story("");
    player::LocalUserProcessor& stored = player::LocalUserProcessor::instance();
    stored.setStars(30);
    // The stars are first set in the stored data, and the resulting currency is then handed to the
    // live user, so that both agree.
    player::User::instance().updateData(Value::map({{"currency", stored.getCurrency()}}));
    // Does step 1 and stops with step 2 on show, whose message has to follow the task when the
    // list changes.
    story.play([](int step) { return step < 2; });
    story.game.waitUntil("the list has a new task",
                         [] { return player::User::instance().tasks().getTask("q_starry_sky") != nullptr; });
    story.game.player().seconds(1);
    // A fresh pupil does for this check, since the one in the story is private.
    Pupil(story.game).expectNothingCovered();
}

enum class Upset { Skip, Restart, Dialog, Ripening, Offline };

class FarmLessonsUpset : public testing::TestWithParam<std::tuple<int, Upset>> {};

/// The disturbances to test, each with the step at which it happens. With ALL_STEPS=1 all of them at every step.
std::vector<std::tuple<int, Upset>> upsetFarmSteps() {
    if (!std::getenv("ALL_STEPS")) {
        return {{7, Upset::Skip}, {2, Upset::Restart}, {3, Upset::Dialog}, {9, Upset::Ripening}};
    }
    // Gives 26 steps with 5 disturbances each, 130 cases in all.
    std::vector<std::tuple<int, Upset>> all;
    for (int step = 1; step <= FarmStory::STEPS; ++step) {
        for (const Upset upset : {Upset::Skip, Upset::Restart, Upset::Dialog, Upset::Ripening, Upset::Offline}) {
            all.emplace_back(step, upset);
        }
    }
    return all;
}

TEST_P(FarmLessonsUpset, thePlayerIsNotStuck) {
    const auto [upsetStep, upset] = GetParam();
    const StandInProcess server;
    FarmStory story(server.url());
    FarmGame& game = story.game;
    story.play([&, last = upsetStep](int step) { return step < last; });
    // Read before the disturbance, which may end the lesson.
    const std::string type = runningFarmLesson();
    // Where the step offers no skip button, none of the other branches applies either, and the
    // case goes on undisturbed.
    if (upset == Upset::Skip && game.tapIfPossible("TutorialSkip.ButtonSkip")) {
        EXPECT_THAT(reportedFarmSteps(type), testing::Contains("-1_MetaSkip"));
    } else if (upset == Upset::Offline) {
        services::InternetExtension::getInstance()->manualAvaliable = false;
    } else if (upset == Upset::Restart) {
        game.restart();
    } else if (upset == Upset::Dialog) {
        game.dialogs().createWindow(farm::FARM_LEVEL_DIALOG, {}, {.top = true});
        game.player().seconds(1);
    } else if (upset == Upset::Ripening) {
        game.skipTime(600);
        // Step 9 is the fourth of metaContractCrop, in which the player waits for the crop. The
        // time that is skipped ends the wait without a boost, so the report closes with the entry
        // for that instead of a plain Done.
        if (upsetStep == 9) {
            EXPECT_THAT(reportedFarmSteps(type),
                        ElementsAre("0_MetaStart", "1_EmptyBed", "1_EmptyBed_Done", "2_Sow", "2_Sow_Done",
                                    "3_GrowingBed", "3_GrowingBed_Done", "4_Timer", "4_Timer_no_boosted"));
        }
    }
    story.getFree();
    game.skipTime(600);  // for the lessons that follow what he has begun
    story.getFree();
    // Whatever the disturbance was, no part of a lesson may stay on the screen.
    EXPECT_FALSE(game.find("TutorialArrow") || game.find("TutorialMessage") || game.find("TutorialSkip"));
    if (farm::BuilderState::instance()) {  // the last lesson leads away from it
        game.lookAt("well");               // so that the drag begins on the grass
        // The place of the well on the stage tells whether the camera moves: if the drag has no
        // effect, both points are equal.
        const Point before = FarmGame::onStage("well");
        game.drag({330, 330}, {250, 280});
        EXPECT_NE(FarmGame::onStage("well"), before) << "The camera is still locked";
        // The way out must work too, so the tap on the button ends the test.
        game.tap("MetagameMenu.ButtonBack");
    }
}

INSTANTIATE_TEST_SUITE_P(Steps, FarmLessonsUpset, testing::ValuesIn(upsetFarmSteps()));

/// At these steps the next start would find the farm as the lesson, or the one before it, needs it.
TEST(FarmLessons, oneThatIsSkippedOrOverDoesNotComeAgain) {
    // Step 1 opens the very first lesson, and step 6 is the first of metaContractCrop.
    for (const int skippedStep : {1, 6}) {
        SCOPED_TRACE(skippedStep);
        FarmStory story({});
        story.play([=](int step) { return step < skippedStep; });
        story.game.tap("TutorialSkip.ButtonSkip");
        // Stands for a player who taps once more than needed; the extra tap must not reach
        // something that leads away.
        story.game.tapAgain();
        story.game.player().seconds(1);
        EXPECT_TRUE(farm::BuilderState::instance()) << "A tap too many leaves the farm";
        story.game.restart();
        for (int second = 0; second < 3; ++second) {
            story.game.player().seconds(1);
            EXPECT_EQ(runningFarmLesson(), "");
        }
    }
}

TEST(FarmLessons, aRecordWithoutItsDataIsLeftOut) {
    // The last checks read reported steps, and those exist only with a connection.
    const StandInProcess server;
    FarmGame game(FarmGame::Outside, server.url());
    game.enableLessons();
    // The first record has no actions, the second lacks contract data that can be used, and the
    // third names a building that ends up in the errors. The fourth is complete except for its
    // action type, so it begins and then has nothing to show.
    MapGame::config().tutorialConfig.parse(*readJson(R"([
        {"enable": 1, "data": {"tutorialType": "metaUpgrade"}},
        {"enable": 1, "data": {"tutorialType": "metaContractCrop", "actions": [
            {"contract": "gold", "buildingData": {"name": "crop1_2"}}]}},
        {"enable": 1, "data": {"tutorialType": "metaConversion", "actions": [{"buildingData": {"name": "castle"}}]}},
        {"enable": 1, "data": {"tutorialType": "metaTaskDialog1", "actions": [
            {"actionType": "actionUnknown", "task": "clear_bed"}]}}])"));
    flow::TutorialConstructor::getInstance().start();
    // Taken before the farm is entered, so the errors belong to the reading of the records.
    EXPECT_THAT(
        game.log.takeErrors(),
        testing::AllOf(HasSubstr("Building data not setted tutorialType: metaUpgrade"),
                       HasSubstr("Contract data not setted tutorialType: metaContractCrop"), HasSubstr("castle")));
    game.enter();
    game.player().seconds(2);
    // The start is reported but no step follows it, and the lesson does not stay as the running
    // one.
    EXPECT_THAT(reportedFarmSteps("metaTaskDialog1"), ElementsAre("0_MetaStart"));
    EXPECT_EQ(runningFarmLesson(), "");
}

TEST(FarmLessons, afterTheStyleLessonArrowsHelpAPlayerWhoHesitates) {
    FarmGame game(FarmGame::Outside);
    game.build("crop1");
    game.startBuilding("bench");
    game.skipTime(60);
    // Marked as completed before the lessons are switched on, so that neither comes in place of
    // the arrows.
    for (const char* const type : {"metaDecorStyle", "metaTaskDialog2"}) {
        player::User::instance().tutorial().params.updateCompleted(type, true);
    }
    game.enableLessons();
    game.enter();
    game.dialogs().closeAll();
    game.player().seconds(1);
    game.tapObject("bench");
    // Bound by reference, so the checks below see the list change: three arrows for the styles,
    // then one at the button, then none.
    const auto& arrows = flow::TutorialView::getInstance().arrows();
    game.waitUntil("each style has an arrow", [&] { return arrows.size() == 3; }, 10);
    // Choosing any of the styles should be enough to replace the three arrows with the one at the
    // button.
    game.tapAt(arrows[1]->target()->localToGlobal({50, 50}));
    ASSERT_EQ(arrows.size(), 1U);
    EXPECT_EQ(arrows[0]->target()->name(), "ButtonDone");
    game.tap("ButtonDone");
    EXPECT_TRUE(arrows.empty());
}

TEST(FarmLessons, theOneAboutTheNewLevelLetsThePlayerSowToTheEnd) {
    FarmGame game(FarmGame::Outside);
    game.build("crop1", 2);
    game.build("crop2");
    game.enableLessons();
    for (const auto& lesson : flow::TutorialConstructor::getInstance().steps()) {
        const std::string& type = lesson->stepData().tutorialType;
        // The comparison is false for metaFarmLevel2 alone, so every other lesson counts as
        // completed and cannot get in the way.
        player::User::instance().tutorial().params.updateCompleted(type, type != "metaFarmLevel2");
    }
    game.enter();
    game.dialogs().closeAll();
    game.player().seconds(1);
    game.tapObject("crop1");
    game.player().seconds(1);
    // The tile belongs to the panel that the tap on crop1 has opened, so this line has to come
    // after it.
    display::DisplayObject& seed = *farm::MetagameMenu::instance()->getFieldPanel().getContractTile("wheat");
    const auto moveTo = [&game](Point point) {
        game.player().moveMouse({point.x, point.y});
        game.player().seconds(0.5);
    };
    const Point from = seed.getBounds(seed.stage()).center();
    // From here to release the button stays down. The new level is reached in the middle of the
    // drag, and the lesson has to wait for its end.
    game.player().press({from.x, from.y});
    moveTo(game.onStage("crop1"));
    game.reachLevel(2);
    moveTo(game.onStage("crop2"));
    // The second bed was passed after the new level was reached, so its contract shows that the
    // sowing was not cut short.
    EXPECT_EQ(game.object<farm::FactoryBase>("crop2")->contracts().size(), 1U);
    EXPECT_EQ(runningFarmLesson(), "");
    game.player().release();
    game.waitUntil("the lesson comes", [&] {
        // Both are closed by id at every check, whichever of them is open and whenever it opens.
        for (const std::string_view id : {farm::FARM_LEVEL_UP_DIALOG.id, farm::FARM_LEVEL_REWARD_DIALOG.id}) {
            game.dialogs().closeWindow(id);
        }
        return runningFarmLesson() == "metaFarmLevel2";
    });
}

// The ways to the farm.

void waitForTheFarm(RunningGame& game) {
    // The map is a started state as well, so the farm's instance is asked for too; it alone would
    // not tell that the start is over.
    game.waitUntil("the farm has started",
                   [] { return flow::StateManager::getInstance().isStateStarted() && farm::BuilderState::instance(); });
}

TEST(FarmLessons, theMapPointsAtTheFarmAtFirstAndWhenThereAreStarsAgain) {
    for (const bool isTall : {false, true}) {
        MapGame game({}, {.width = isTall ? 540 : 950, .height = isTall ? 960 : 640});
        game.enableLessons();
        Pupil pupil(game, isTall ? "to-farm-tall" : "to-farm-wide");
        // Returns the lesson that comes in place of the level's dialog.
        const auto offerLevel = [&](int level) {
            {
                // As long as this object lives, no dialogs are added, and the map can settle
                // without them. The inner block ends its life before the dialogs are allowed
                // again.
                const Hold refused = game.dialogs().lockAddDialogs();
                game.enter(1);
                game.settle();
                game.player().seconds(1.5);
            }
            game.allowDialogs();
            screens::StateDialogsHelper::getInstance().levelStarter().openGameStartDialog(level, game.map().location());
            game.player().seconds(1.5);
            // Exactly one of the two appears: the dialog of the level or a lesson.
            EXPECT_EQ(game.find("PopupCanvas") != nullptr, runningFarmLesson().empty());
            return runningFarmLesson();
        };
        const auto follow = [&] {
            // A failed assertion leaves only this lambda, not the test.
            ASSERT_TRUE(pupil.waitForStep());
            pupil.expectNothingCovered();
            pupil.act();
            waitForTheFarm(game);
        };
        game.winLevels(1, 4);
        EXPECT_EQ(offerLevel(5), "");
        // After four levels the farm is not yet offered, and the menu has no button for it either.
        EXPECT_FALSE(game.map().menu().getMetaButton()->visible());
        game.winLevels(5, 5);
        ASSERT_EQ(offerLevel(6), "metaConversion");
        follow();

        // He spends all his stars, and the first task still needs one.
        game.leave();
        net::ApiConnector& connector = net::ApiConnector::getInstance();
        // The difference brings the stars to exactly one whatever he has: with 9 it adds -8.
        connector.call(make<farm::MethodUserAddResources>("farmStars", 1 - FarmGame::user().farmStars()));
        connector.call(
            make<farm::MethodBuildStart>(std::nullopt, *FarmGame::config().buildingInfo.getByTag("well", 0)));
        game.player().seconds(0.5);
        // Without stars the map does not send him to the farm; after one more win it does, with
        // another lesson than the first time.
        EXPECT_EQ(offerLevel(6), "");
        game.winLevels(6, 6);
        ASSERT_EQ(offerLevel(7), "metaComeback");
        follow();
        // Once followed, the second lesson does not come again for the same level.
        EXPECT_EQ(offerLevel(7), "");
    }
}

TEST(FarmLessons, theMapsMenuThatALessonWaitsForClosesByItsCross) {
    MapGame game;
    game.winLevels(1, 12);
    game.enter(1);
    game.settle();
    game.player().seconds(1.5);
    game.enableLessons();
    game.allowDialogs();
    game.dialogs().createWindow(player::MAP_MENU_DIALOG);
    game.player().seconds(0.6);
    // The event is sent by hand while the menu is still open, so the lesson becomes the running
    // one but has to wait for the menu to go.
    player::M3Repository::getInstance().eventDispatcher().dispatchEvent(
        flow::TutorialEvent(flow::TutorialEvent::DISABLE_SHOW_START_DIALOG));
    ASSERT_EQ(runningFarmLesson(), "metaConversion");
    game.tap("MAP_MENU_DIALOG.ButtonClose");
    game.waitUntilGone("MAP_MENU_DIALOG", 1);
    // The step shows up only now that nothing covers the map.
    EXPECT_TRUE(Pupil(game).waitForStep());
}

TEST(FarmLessons, onlineTheFarmFollowsTheFifthLevelOnce) {
    const StandInProcess server;
    MapGame game(server.url());
    game.winLevels(1, 5);
    game.enableLessons();
    // The same calls are made twice with a different outcome: the first time they lead to the
    // farm, the second time to the map.
    for (const char* const expected : {shell::StateIds::FARM, shell::StateIds::MAP}) {
        flow::StateManager& states = flow::StateManager::getInstance();
        LevelPlayer::request(5);
        game.waitUntil("the level has started", [&] { return states.isStateStarted(); });
        player::M3Repository::getInstance().gotoLastLocation();
        game.waitUntil("the next screen has started", [&] { return states.isStateStarted(); });
        EXPECT_EQ(states.currentState()->stateName(), expected);
    }
}

}  // namespace

}  // namespace game::test
