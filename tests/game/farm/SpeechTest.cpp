#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "assets/libraries/AssetManager.h"
#include "farm/field/farmDialogs.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/field/objects/MetaCharacter.h"
#include "farm/field/scenes/speech/speechDialogs.h"
#include "farm/model/FactoryEvent.h"
#include "flow/tutorial/TutorialView.h"
#include "platform/base/Json.h"
#include "player/config/GameConfig.h"
#include "player/dialogs/settingsDialogs.h"
#include "player/tasks/TasksManager.h"
#include "player/triggers/TriggerManager.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::test {
namespace {

using services::T;

constexpr const char* THREE_LINES = R"("speak": [{"type": 2, "textId": "speech_welcome_1", "quest": "q_first_stars"},
    {"tag": "fairy", "textId": "speech_welcome_2"}, {"type": 2, "textId": "speech_welcome_3"}])";

struct SpeechGame : FarmGame {
    using FarmGame::FarmGame;

    /// Triggers a speech with these entries of "data".
    static void speak(std::string_view data, const std::string& triggerValue = {}) {
        Value list = readJson(fmt::format(R"([{{"trigger": {{"event": "test"}}, "data": {{{}}}}}])", data)).value();
        if (!triggerValue.empty()) {
            list.edit(0).edit("trigger").set("value", triggerValue);
        }
        player::GameConfig::instance().speakConfig = player::ScenarioConfig(list);
        player::TriggerManager::getInstance().dispatchTrigger("test", triggerValue);
    }
    static bool isOver() { return state().animations().isEmptyScenario(); }
    void waitForTheEnd(double seconds = 10) { waitUntil("the speech is over", &isOver, seconds); }
    std::string line() const { return textAt("MetaSpeak.tfText"); }
    void waitForLine(std::string_view textId) {
        waitUntil(textId, [&] { return find("MetaSpeak") && line() == T::text(textId); });
    }

    void expectNothingLocked() {
        player().seconds(1.5);
        EXPECT_TRUE(dialogs().checkDialogsEmpty());
        EXPECT_FALSE(dialogs().isWaitViewVisible());
        EXPECT_EQ(shell::ApplicationLayers::getInstance()->clickBlocker->numChildren(), 0);
    }
};

TEST(Speech, oneDialogShowsAllLinesAndOtherDialogsWaitForItsEnd) {
    SpeechGame game;
    game.speak(THREE_LINES);
    game.waitFor("MetaSpeak.ContainerImage_left.dider");
    EXPECT_EQ(game.waitFor("MetaSpeak.ContainerImage_right.fairy").scaleY(), 0.7F);
    EXPECT_TRUE(game.state().animations().getFlag("flagLockRandomWalk").asBool());
    game.dialogs().createWindow(player::SETTINGS_DIALOG);

    game.waitForLine("speech_welcome_1");
    EXPECT_GT(game.waitFor("NewTaskBlock.ContainerImage").width(), 0);
    game.tap("MetaSpeak.ButtonNext");
    EXPECT_LT(game.line().size(), T::text("speech_welcome_2").size());
    game.tap("MetaSpeak.ButtonNext");  // only finishes the typing
    EXPECT_EQ(game.line(), T::text("speech_welcome_2"));
    EXPECT_EQ(game.textAt("BlockName_right.tfName"), "Clover");
    EXPECT_TRUE(game.find("SpeechCorner_right") && !game.find("SpeechCorner_left"));
    game.player().seconds(19);
    EXPECT_EQ(game.line(), T::text("speech_welcome_2"));
    game.waitForLine("speech_welcome_3");  // by itself
    EXPECT_FALSE(game.dialogs().isWindowOpened(player::SETTINGS_DIALOG.id));
    game.tap("MetaSpeak.ButtonNext");

    game.waitForTheEnd();
    EXPECT_THAT(game.takeRequests(), testing::ElementsAre("MetaSpeak", "SettingsDialog"));
    EXPECT_FALSE(game.state().animations().getFlag("flagLockRandomWalk").asBool());
    game.tap("SettingsDialog.ButtonClose");
    game.expectNothingLocked();
}

TEST(Speech, aTapTooManyNeitherLeavesTheFarmNorBeginsAnythingThere) {
    SpeechGame game;
    display::DisplayObject& back = game.waitFor("BtnBack.ButtonBack");
    const Point wayToTheMap = back.localToGlobal({});
    game.speak(R"("speak": [{"tag": "fairy", "textId": "speech_welcome_1"}])");
    game.waitForLine("speech_welcome_1");
    EXPECT_FALSE(game.waitFor("MetaSpeak.ButtonNext").getBounds(nullptr).contains(wayToTheMap));
    game.tapAt(wayToTheMap);
    game.waitForTheEnd();
    game.tapAgain();
    game.expectNothingLocked();
    EXPECT_TRUE(game.state().active());
    EXPECT_THAT(game.takeRequests(), testing::ElementsAre("MetaSpeak"));
    game.tap("BtnBack.ButtonBack");  // works again
}

TEST(Speech, loadsNoPictureThatIsNotShown) {
    SpeechGame game;
    game.speak(R"("speak": [{"type": 2, "textId": "speech_welcome_1", "emotionArt": "happy"}])");
    game.waitFor("MetaSpeak.ContainerImage_left.dider");
    EXPECT_TRUE(assets::AssetManager::hasLocks("metaGame/icons/actors/dider_happy.png"));
    EXPECT_FALSE(assets::AssetManager::hasLocks("metaGame/icons/actors/dider.png"));
}

TEST(Speech, skippingEndsTheRunningStepsAndWithdrawsTheOtherActs) {
    SpeechGame game;
    game.speak(R"("acts": [
        {"steps": [{"tag": "dider", "textId": "speech_welcome_1"}, {"category": 4, "cameraZoom": 60, "duration": 9},
                   {"category": 1, "tag": "dider", "characterPos": "7:22"}]},
        {"steps": [{"category": 7, "dilalogName": "SettingsDialog"}, {"category": 2, "tag": "dider", "dispose": 1}]}])");
    game.waitFor("MetaSpeak");
    EXPECT_FALSE(game.state().scroll().manualInputEnable());
    game.tap("MetaSpeak.ButtonSkip");
    game.waitForTheEnd(0.2);
    EXPECT_TRUE(game.state().scroll().manualInputEnable());
    EXPECT_FALSE(game.field().getCharacter("dider")) << "The skipped step's removal still counts";
    EXPECT_THAT(game.takeRequests(), testing::ElementsAre("MetaSpeak"));
    game.expectNothingLocked();
}

TEST(Speech, completesTheTaskThatWaitsForIt) {
    SpeechGame game;
    player::TasksConfig& definitions = player::GameConfig::instance().tasks;
    definitions.parse(readJson(R"([{"name": "listen", "goal": [{"type": "scenario", "value": 1}]}])").value());
    player::TasksManager& tasks = player::User::instance().tasks();
    tasks._debugCheatStart(*definitions.getByName("listen"));
    game.waitUntil("the task starts", [&] { return tasks.getTask("listen") != nullptr; });

    game.speak(THREE_LINES, "listen");
    game.waitFor("MetaSpeak");
    EXPECT_FALSE(tasks.checkTaskCompleted("listen"));
    game.tap("MetaSpeak.ButtonSkip");
    game.waitUntil("the task is completed", [&] { return tasks.checkTaskCompleted("listen"); });
}

/// Makes these tasks the only ones that aren't finished.
void finishAllBut(std::initializer_list<std::string_view> open) {
    Value finished = Value::list();
    for (const Ref<player::TaskData>& task : player::GameConfig::instance().tasks.taskArray()) {
        if (std::ranges::count(open, task->name) == 0) {
            finished.append(Value::map({{"name", task->name}, {"isFinished", true}}));
        }
    }
    player::User::instance().tasks().parse(finished);
}

TEST(Speech, aboutATaskOfANewFarmLevelLeavesTheLevelsDialogsForLater) {
    SpeechGame game(FarmGame::Outside);
    game.reachLevel(4);
    finishAllBut({"build_dairy"});
    game.enter();
    FarmGame::dialogs().closeAll();
    game.allowSpeeches();
    FarmGame::dialogs().createWindow(farm::META_MAIN_DIALOG);
    game.waitFor("MetaMain");
    game.reachLevel(5);
    game.waitForLine("speech_milk_1");
    game.tap("MetaSpeak.ButtonSkip");
    game.tap("MetaFarmLevelReward.ButtonGo");  // the present for half of the way
    game.waitFor(farm::FARM_LEVEL_UP_DIALOG.id);
}

TEST(Speech, aboutTheNextTaskLeavesTheFindsOfTheFormerOneForLater) {
    SpeechGame game(FarmGame::Outside);
    game.reachLevel(7);
    finishAllBut({"catch_fish", "grandpas_fish"});
    game.enter();
    FarmGame::dialogs().closeAll();
    game.allowSpeeches();
    FarmGame::user().dispatchEvent(farm::FactoryEvent::resourceProduced("fish", 6));
    game.waitForLine("speech_fish_1");
    game.tap("MetaSpeak.ButtonSkip");
    game.waitFor("PopupItemsFound.tfTitle");
}

TEST(Speech, greetsTheSecondFarmLevelAfterItsPresent) {
    SpeechGame game;
    game.allowSpeeches();
    game.reachLevel(2);
    game.waitFor("MetaFarmLevelUp");
    game.player().seconds(1);
    game.tapAt({5, 5});
    game.tap("MetaFarmLevelReward.ButtonGo");
    game.waitForLine("speech_level_1");
    game.tap("MetaSpeak.ButtonSkip");
    game.waitForTheEnd();
    game.expectNothingLocked();
}

TEST(Speech, reportsHowManyActsWereViewed) {
    const StandInProcess server;
    SpeechGame game(FarmGame::OnTheFarm, server.url());
    game.speak(R"("acts": [{"steps": [{"category": 9, "soundName": "click"}]},
        {"steps": [{"tag": "dider", "textId": "speech_welcome_1"}]}, {"steps": [{"category": 3}]}])");
    game.tap("MetaSpeak.ButtonSkip");
    std::string events;
    game.waitUntil("the speech is reported", [&] {
        game.player().seconds(0.5);
        return (events = server.events().toText()).find("ActorSpeech") != std::string::npos;
    });
    std::erase(events, '\\');  // the properties are JSON inside a JSON text
    EXPECT_THAT(events, testing::HasSubstr(R"("Trigger":{"event":"test"},"Steps":3,"Viewed":1)"));
}

TEST(Speech, stepsMoveTheHeroineAndTheCameraAndOpenDialogs) {
    SpeechGame game;
    const Ref<farm::MetaCharacter> heroine = game.field().getCharacter("dider");
    game.speak(R"("speak": [{"category": 1, "tag": "dider", "characterPos": "12.5:7", "teleport": 1},
        {"category": 7, "dilalogName": "SettingsDialog"},
        {"category": 1, "tag": "dider", "characterPos": "18:16", "xflip": -1},
        {"category": 2, "tag": "dider", "armature": "character_dider", "animation": "Wave"},
        {"category": 4, "cameraZoom": 110}, {"category": 3, "cameraPos": "25:20"}])");
    game.waitFor("SettingsDialog");
    game.player().seconds(1);
    EXPECT_EQ(Point(heroine->isoX, heroine->isoY), Point(12.5F, 7));
    game.tap("SettingsDialog.ButtonClose");
    game.waitUntil("the heroine waves", [&] { return heroine->isScenarioAnimationInProgress(); });
    EXPECT_EQ(Point(heroine->isoX, heroine->isoY), Point(18, 16));
    game.waitForTheEnd();
    EXPECT_FLOAT_EQ(game.state().scroll().contentScale(), 1.1F);
    EXPECT_NEAR(game.field().getCenterIsoPoint().x, 25, 0.1);
    EXPECT_NEAR(game.field().getCenterIsoPoint().y, 20, 0.1);
    game.expectNothingLocked();
}

TEST(Speech, aStepThatCannotPlayIsLeftOut) {
    SpeechGame game;
    for (const char* step : {R"({"category": 42})", R"({"category": 6, "textId": "bob"})",
                             R"({"category": 6, "fadeOut": 1})", R"({"category": 7, "dilalogName": "Nothing"})",
                             R"({"category": 5, "buildingName": "nothing"})", R"({"category": 2, "tag": "nobody"})",
                             R"({"category": 2, "tag": "dider", "armature": "nothing", "animation": "Wave"})",
                             R"({"category": 2, "tag": "dider", "armature": "character_dider", "animation": "No"})",
                             R"({"category": 3, "cameraPos": "nowhere"})", R"({"category": 4, "cameraZoom": 0})",
                             R"({"category": 8, "stateName": "map_state"})", R"({"category": 1, "tag": "nobody"})"}) {
        SCOPED_TRACE(step);
        game.speak(fmt::format(R"("speak": [{}, {{"tag": "bob", "textId": "bob"}}])", step));
        game.waitFor("MetaSpeak", 3);
        game.tap("MetaSpeak.ButtonSkip");
        game.waitUntilGone("MetaSpeak");
    }
    EXPECT_THAT(game.log.takeErrors(), testing::HasSubstr("Can't move character [tag=nobody]"));

    // Its dialog waits behind another, and is thrown out of the queue.
    game.dialogs().createWindow(player::SETTINGS_DIALOG);
    game.speak(R"("speak": [{"tag": "bob", "textId": "bob"}])");
    game.player().seconds(1);
    game.dialogs().closeAll();
    game.waitForTheEnd();
    game.expectNothingLocked();
}

TEST(Speech, waitsForALessonAndForTheSpeechBeforeIt) {
    SpeechGame game;
    flow::TutorialView::getInstance().setIsTutorial(true);
    game.speak(R"("speak": [{"tag": "bob", "textId": "bob"}])");
    game.speak(R"("speak": [{"tag": "todd", "textId": "todd"}])");
    game.player().seconds(2);
    flow::TutorialView::getInstance().setIsTutorial(false);
    game.player().seconds(0.4);
    EXPECT_FALSE(game.find("BlackLinesUI"));
    game.waitForLine("bob");
    game.tap("MetaSpeak.ButtonSkip");
    game.waitForLine("todd");
    game.tap("MetaSpeak.ButtonNext");
    game.waitForTheEnd();
    game.expectNothingLocked();
}

TEST(Speech, thatClosesTheDialogsKeepsNoFindFromThePlayer) {
    constexpr const char* CLOSING =
        R"("closeDialogs": true, "force": true, "speak": [{"tag": "bob", "textId": "bob"}])";
    SpeechGame game;
    game.give("acorn", 1);
    game.speak(CLOSING);  // the find is announced a moment later
    game.waitForLine("bob");
    game.tap("MetaSpeak.ButtonNext");
    game.waitFor("PopupItemsFound.acorn");

    game.speak(CLOSING);
    game.player().seconds(1);
    EXPECT_FALSE(game.find("MetaSpeak"));
    game.tap("PopupItemsFound.ButtonContinue");
    game.waitForLine("bob");
}

TEST(Speech, decorationsThatGetReadyMeanwhileAskForTheirStylesAfterItOneByOne) {
    SpeechGame game(FarmGame::Outside);
    game.startBuilding("bench");
    game.startBuilding("arch");
    game.enter();
    game.speak(THREE_LINES);
    game.waitFor("MetaSpeak");
    game.skipTime(200);
    EXPECT_FALSE(game.find("MetagameBuildStylesMenu"));
    game.tap("MetaSpeak.ButtonSkip");

    const auto isBuilt = [](const char* tag) { return FarmGame::object(tag)->info().level == 1; };
    game.waitUntil(
        "both have a style",
        [&] {
            game.tapIfPossible("MetagameBuildStylesMenu.ButtonDone");
            return isBuilt("bench") && isBuilt("arch");
        },
        5);
    EXPECT_TRUE(game.object("bench")->data().params.style && game.object("arch")->data().params.style);
    game.waitForTheEnd();
}

TEST(Speech, leavingTheFarmAtAnyMomentLeavesNothingLocked) {
    SpeechGame game(FarmGame::Outside);
    for (const double seconds : {0.0, 0.4, 1.5, 4.0}) {
        SCOPED_TRACE(seconds);
        game.enter();
        const Weak<Object> state = refTo(&game.state());
        game.speak(R"("speak": [{"category": 4, "cameraZoom": 60, "duration": 1},
            {"category": 1, "tag": "dider", "characterPos": "18:16"}, {"tag": "dider", "textId": "bob"}])");
        game.player().seconds(seconds);
        game.leave();
        game.expectNothingLocked();
        EXPECT_TRUE(state.expired());
    }
}

TEST(Speech, theGamesOwnSpeechesNameWhatExistsAndPlayToTheirEnd) {
    SpeechGame game(FarmGame::Outside);
    game.allowSpeeches();
    const player::GameConfig& config = player::GameConfig::instance();
    const auto sitThrough = [&game](const player::ScenarioData& speech) {
        for (const auto& [act, steps] : speech.speakArrayByAct) {
            for (const player::ScenarioStepItem& step : steps) {
                if (const std::string textId = step.text("textId"); !textId.empty()) {
                    game.waitForLine(textId);
                    EXPECT_NE(game.line(), textId);
                    EXPECT_EQ(game.find("NewTaskBlock") != nullptr, step.params.has("quest")) << textId;
                    EXPECT_TRUE(!step.params.has("camera") || game.object(step.text("camera")));
                    game.picture(textId);
                    game.tap("MetaSpeak.ButtonNext");
                }
            }
        }
        game.waitForTheEnd();
    };
    game.enter();  // starts the first task, and with it the first speech
    for (const Ref<player::ScenarioData>& speech : config.speakConfig.listData) {
        const player::EventTrigger& trigger = speech->trigger;
        SCOPED_TRACE(trigger.value);
        EXPECT_TRUE(config.tasks.getByName(trigger.value) || game.config().buildingInfo.getByName(trigger.value) ||
                    trigger.eventName == "levelReward");
        if (speech != config.speakConfig.listData.front()) {
            player::TriggerManager::getInstance().dispatchTrigger(trigger.eventName, trigger.value);
        }
        sitThrough(*speech);
    }
    game.restart();
    game.allowSpeeches();
    game.expectNothingLocked();
}

}  // namespace
}  // namespace game::test
