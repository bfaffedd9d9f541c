#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "assets/libraries/AssetManager.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/commands/BuildingCommands.h"
#include "flow/StateManager.h"
#include "net/ApiConnector.h"
#include "player/M3Repository.h"
#include "player/triggers/TriggerManager.h"
#include "services/device/InternetExtension.h"
#include "shell/dialogs/DialogEvent.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/game/map/MapGame.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::test {
namespace {

using flow::StateManager;
using testing::ElementsAre;

void waitForState(RunningGame& game, std::string_view id) {
    game.waitUntil(std::string(id) + " has started", [id] {
        return StateManager::getInstance().isStateStarted() &&
               StateManager::getInstance().currentState()->stateName() == id;
    });
}

void setConnected(FarmGame& game, bool isConnected) {
    services::InternetExtension::getInstance()->manualAvaliable = isConnected;
    game.waitUntil(
        "the connector has noticed", [=] { return net::ApiConnector::getInstance().online() == isConnected; }, 120);
}

TEST(FarmState, showsTheEntitiesAndTheFreeSlotsAndFollowsTheModel) {
    FarmGame game;
    game.picture("farm-new");
    EXPECT_FALSE(game.object("boulder")->isFake());
    const Ref<farm::BuildingBase> slot = game.object("main_house");
    EXPECT_TRUE(slot->isFake());

    game.build("main_house", 2);
    EXPECT_TRUE(slot->disposed());
    EXPECT_EQ(game.field().selectObjects(farm::TagSelector{"main_house"}).size(), 1U);
    EXPECT_EQ(game.object("main_house")->infoView().level, 2);

    game.restart();
    EXPECT_EQ(game.object("main_house")->infoView().level, 2);
    game.tapObject("main_house");
    game.picture("farm-house");

    game.field().clearField();
    EXPECT_TRUE(game.field().allObjects().empty());
    game.player().seconds(1);
}

TEST(FarmState, touchesLeadFromTheMapToTheFarmAndBack) {
    MapGame game;
    game.winLevels(1, 3);
    game.enter(1);
    game.settle();
    game.allowDialogs();
    game.tap("ButtonMetagame");
    game.waitUntil("the heroine speaks", [&] { return game.find("MetaSpeak") != nullptr; });
    game.player().seconds(1);
    game.picture("farm-arrival");
    EXPECT_FALSE(game.find("ButtonBack"));
    game.tap("MetaSpeak.ButtonSkip");
    game.player().seconds(1.5);
    game.picture("farm-after-arrival");
    game.tap("ButtonBack");
    waitForState(game, shell::StateIds::MAP);
    EXPECT_FALSE(game.find("BuilderField"));
}

TEST(FarmState, loadsTheGroundThatIsSeenAndLeavesOnlyItsZoomBehind) {
    FarmGame game;
    EXPECT_FLOAT_EQ(game.state().scroll().contentScale(), 0.85F);
    const auto hasTile = [](const char* name) { return assets::AssetManager::getByName(name) != nullptr; };
    EXPECT_FALSE(hasTile("fieldBack_3_2") || game.find("fieldBack_3_2"));
    game.state().scroll().setScrollToPercents({1, 1});
    game.waitUntil("the corner is sharp", [&] { return hasTile("fieldBack_3_2"); });
    game.player().frames(5);
    EXPECT_EQ(game.waitFor("fieldBack_3_2").bounds(), Rectangle(3072, 2048, 1024, 1024));
    EXPECT_FALSE(game.find("fieldBack_1_0"));

    game.state().scrollZoom(0.6F);
    game.state().scroll().setScrollToPercents({0, 1});  // these tiles are still loading when the farm is left
    const Weak<Object> field = refTo(&game.field());
    game.leave();
    game.player().seconds(1);
    EXPECT_TRUE(field.expired());
    EXPECT_FALSE(hasTile("fieldBack_3_2") || hasTile("fieldBack_0_2") || hasTile("metaCommon"));
    game.enter();
    EXPECT_FLOAT_EQ(game.state().scroll().contentScale(), 0.6F);
}

TEST(FarmState, canBeLeftInEveryPhaseOfItsLoad) {
    FarmGame game(FarmGame::Outside);
    for (const int frames : {0, 1, 3, 6, 12, 25, 50, 80}) {
        SCOPED_TRACE(frames);
        StateManager::getInstance().manualStateRequest(shell::StateIds::FARM, {});
        const Weak<Object> state = refTo(StateManager::getInstance().currentState());
        game.player().frames(frames);
        game.leave();
        game.player().seconds(0.5);
        EXPECT_TRUE(state.expired());
        EXPECT_FALSE(game.find("BuilderField"));
    }
}

/// While the next screen loads, the farm stays visible, and everything that runs there comes to its end. The next
/// screen may also be the farm itself, as after a synchronisation.
TEST(FarmState, nothingBeginsOnAFarmThatIsBeingLeft) {
    for (const std::string_view next : {shell::StateIds::MAP, shell::StateIds::FARM}) {
        FarmGame game(FarmGame::Outside);
        game.build("crop1");
        const std::pair<const char*, std::function<void()>> things[] = {
            {"countdowns",
             [&] {
                 game.call(make<farm::MethodContractStart>(game.object("crop1")->id(), "wheat", true));
                 game.startBuilding("barn");
                 game.startBuilding("lantern");
             }},
            {"a scaffold that falls, and a chooser that slides out",
             [&] {
                 game.object("barn")->finishBuild();
                 game.tap("MetagameBuildStylesMenu.ButtonDone");
             }},
            {"the camera's way to a new construction, and a new farm level",
             [&] {
                 game.object("main_house")->startBuild();
                 game.reachLevel(FarmGame::user().level() + 1);
             }},
            {"a speech",
             [&] {
                 game.allowSpeeches();
                 player::TriggerManager::getInstance().dispatchTrigger("taskCreated", "clear_bed");
             }},
        };
        for (const auto& [thing, begin] : things) {
            SCOPED_TRACE(fmt::format("{}, before {}", thing, next));
            game.enter();
            begin();
            game.takeRequests();
            StateManager::getInstance().manualStateRequest(next, {});
            game.skipTime(1000);
            waitForState(game, next);
            EXPECT_THAT(game.takeRequests(), testing::IsEmpty());
        }
    }
}

TEST(FarmState, opensAtTheBuildingThatMostNeedsThePlayer) {
    FarmGame game(FarmGame::Outside);
    const auto expectFocusOn = [&game](const char* tag) {
        game.enter();
        const Point middle =
            game.field().getBuildingLayer().localToGlobal(game.object(tag)->getObjectBounds(true).center());
        EXPECT_NEAR(middle.x, 475, 2) << tag;
        EXPECT_NEAR(middle.y, 320, 2) << tag;
        game.leave();
    };
    expectFocusOn("main_house");  // the first that could be built
    game.give("farmStars", 1);
    expectFocusOn("well");  // the first that the player can pay for
    game.startBuilding("barn");
    game.skipTime(3600);
    expectFocusOn("barn");
}

TEST(FarmState, nudgesABuildingIntoTheView) {
    FarmGame game;
    const Ref<farm::BuildingBase> bed = game.object("crop1");
    const auto cornerOnStage = [&] {
        const Rectangle bounds = bed->getObjectBounds(true);
        return game.field().getBuildingLayer().localToGlobal({bounds.x, bounds.y});
    };
    const float freeFrom = game.state().getMenu()->noPanelArea().x;
    for (const float away : {0.0F, 470.0F, 900.0F}) {  // seen, half seen, out of sight to the left
        game.state().scrollToBuildng(*bed);
        game.state().scroll().deltaScroll({away, 0});
        game.player().frames();
        const Point before = cornerOnStage();
        game.state().scrollBuildingOnBounds(*bed);
        game.player().seconds(0.3);
        EXPECT_NEAR(cornerOnStage().x, std::max(before.x, freeFrom), 1) << away;
        EXPECT_NEAR(cornerOnStage().y, before.y, 1) << away;
        EXPECT_EQ(before.x < 0, away > 0);
    }
}

TEST(FarmState, aNewLevelAndItsPresentShareOneDialogAndFindsComeAfterIt) {
    FarmGame game;
    const Hold refused = game.refuseDialogs();
    const auto dialogsAfter = [&game](int xp) {
        game.takeRequests();
        game.give("xp", xp);
        game.player().seconds(0.5);
        return game.takeRequests();
    };
    EXPECT_THAT(dialogsAfter(10), ElementsAre());
    game.give("acorn", 1);
    EXPECT_THAT(dialogsAfter(35), ElementsAre("MetaFarmLevelUp", "PopupItemsFound"));
    EXPECT_EQ(game.paramsOf(farm::FARM_LEVEL_UP_DIALOG)->level, 2);
    EXPECT_TRUE(game.paramsOf(farm::FARM_LEVEL_UP_DIALOG)->rewardDialogParam);
    EXPECT_THAT(dialogsAfter(60), ElementsAre("MetaFarmLevelReward"));
}

TEST(FarmState, severalNewLevelsShowEachOfTheirPresentsOnceAndInOrder) {
    FarmGame game;
    std::vector<std::string> expected;
    std::vector<std::string> shown;
    const auto nameOf = [](const farm::FarmLevelRewardData& present) {
        return fmt::format("{} at {}", present.level.level, present.xpTo);
    };
    const auto listener = make<Object>();
    const auto onReward = [&](events::Event& event) {
        const auto present = event.data().asObject<farm::FarmLevelRewardData>();
        if (!present->isProgressReward) {
            expected.push_back(fmt::format("level {}", present->level.level));
        }
        expected.push_back(nameOf(*present));
    };
    const auto onDialog = [&](shell::DialogEvent& event) {
        const Ref<Object> params = event.queueNode->windowParam;
        if (const auto level = std::dynamic_pointer_cast<farm::DovizudivFarmLevelUpDialogParam>(params)) {
            shown.push_back(fmt::format("level {}", level->level));
        } else if (const auto present = std::dynamic_pointer_cast<farm::DovizudivFarmLevelRewardDialogParam>(params)) {
            shown.push_back(nameOf(*present->reward));
        }
    };
    const Hold earning =
        game.user().listen(farm::FarmGameEvent::LEVEL_REWARD, events::Listener::closure(listener.get(), onReward));
    const Hold opening = player::M3Repository::getInstance().eventDispatcher().listen(
        shell::DialogEvent::OPEN_DIALOG, events::ListenerOf<shell::DialogEvent>::closure(listener.get(), onDialog));
    game.give("xp", 400);
    game.waitUntil("all has been read", [&] {
        if (game.find("MetaFarmLevelUp")) {
            game.tapAt({5, 5});
        } else {
            game.tapIfPossible("MetaFarmLevelReward.ButtonGo");
        }
        return shown.size() >= expected.size() && game.dialogs().checkDialogsEmpty();
    });
    game.player().seconds(1);
    EXPECT_EQ(expected.size(), 8U);
    EXPECT_EQ(shown, expected);
}

TEST(FarmState, thePlayerChoosesBetweenTwoFarms) {
    for (const bool whileLoading : {true, false}) {
        SCOPED_TRACE(whileLoading ? "keeps the device's while it loads" : "takes the server's on the farm");
        const StandInProcess server;
        FarmGame game(whileLoading ? FarmGame::Outside : FarmGame::OnTheFarm, server.url());
        const Hold refused = game.refuseDialogs();
        const int money = game.user().farmMoney();
        setConnected(game, false);
        game.give("farmMoney", 7);
        const char* const conflict = R"({"command": "builder.sync", "response": {"progressMobile": {"farmMoney": 1}}})";
        server.script(conflict);
        setConnected(game, true);
        if (whileLoading) {
            game.player().seconds(1);
            game.waitUntil("the upload is refused", [] { return net::ApiConnector::getInstance().isIdle(); });
            server.script(conflict);
            StateManager::getInstance().manualStateRequest(shell::StateIds::FARM, {});
        }
        game.waitUntil("the player is asked", [&] { return std::ranges::count(game.takeRequests(), "MetaSync") > 0; });
        const auto choice = game.paramsOf(farm::META_SYNC_DIALOG);
        EXPECT_EQ(choice->progressThis["farmMoney"], money + 7);
        EXPECT_EQ(choice->progressCloud["farmMoney"], 1);
        const Ref<Object> asker = refTo(StateManager::getInstance().currentState());
        (whileLoading ? choice->onProgressThis : choice->onProgressCloud)();
        waitForState(game, shell::StateIds::FARM);
        EXPECT_EQ(game.user().farmMoney(), server.player(OnlineGame::deviceId())["builder"]["farmMoney"].asInt());
        EXPECT_EQ(refTo<Object>(&game.state()) == asker, whileLoading) << "A running farm is loaded anew";
        EXPECT_FALSE(game.dialogs().isWaitViewVisible());
    }
}

}  // namespace
}  // namespace game::test
