#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "farm/field/farmDialogs.h"
#include "farm/field/scenes/MarketGuideMessage.h"
#include "farm/field/scenes/StyleChangingBlink.h"
#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/market/MarketEvent.h"
#include "farm/model/market/MarketManager.h"
#include "farm/model/tasks/FarmTasksScenarios.h"
#include "flow/ArrowController.h"
#include "platform/base/Json.h"
#include "platform/tween/Tweens.h"
#include "player/M3Repository.h"
#include "player/config/GameConfig.h"
#include "player/tasks/TasksHelper.h"
#include "player/tasks/TasksManager.h"
#include "player/triggers/TriggerManager.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/farm/FarmGame.h"

namespace game::test {
namespace {

using farm::FarmTasksScenarios;
using testing::ElementsAre;

struct TaskGame : FarmGame {
    using FarmGame::FarmGame;

    /// Returns the seconds that the scenes took.
    double waitForTheScenes() {
        const double start = tween::Tweens::time();
        waitUntil("the scenes are over", [] { return state().animations().isEmptyScenario(); });
        EXPECT_FALSE(dialogs().isWaitViewVisible() || dialogs().lockedShow());
        return tween::Tweens::time() - start;
    }
};

TEST(TaskScenes, aCompletedTaskFiresItsTriggerOnceAfterItsBuildingHasAppeared) {
    TaskGame game(FarmGame::Outside);
    game.build("barn");
    game.enter();
    const Hold refused = game.refuseDialogs();
    const auto listener = make<Object>();
    int triggers = 0;
    player::TriggerManager::getInstance().addEventListener(
        player::TriggerEvent::TRIGGER, events::Listener::closure(listener.get(), [&](events::Event&) { ++triggers; }));
    const auto complete = [&](const char* name, const char* goals) {
        const Value record = Value::map({{"name", name}, {"goal", readJson(goals).value()}});
        player::TasksManager& tasks = player::User::instance().tasks();
        const auto task = make<player::UserTask>(tasks, make<player::TaskData>(record));
        triggers = 0;
        game.takeRequests();
        tasks.dispatchEvent(player::UserEvent(player::UserEvent::TASK_COMPLETED, Value::list({task})));
    };
    const char* const twoBuildings = R"([{"type": "onfield", "name": "nowhere"}, {"type": "onfield", "name": "barn"}])";

    complete("plain", twoBuildings);
    const float appearing = game.object("barn")->view()->getAnimLength("_create");
    const double plain = game.waitForTheScenes();
    EXPECT_NEAR(plain, appearing > 0 ? appearing + 0.5 : 1.5, 0.1);
    EXPECT_EQ(triggers, 1);
    EXPECT_THAT(game.takeRequests(), ElementsAre("MetaMain"));

    game.allowSpeeches();
    game.lookAt("barn");
    complete("build_barn", twoBuildings);  // opens a zone
    game.player().seconds(1);
    game.picture("farm-zone-firework");
    EXPECT_NEAR(1 + game.waitForTheScenes(), plain + 0.6 * 2.5, 0.2);
    EXPECT_THAT(game.takeRequests(), ElementsAre("MetaMain"));

    complete("grow_wheat", twoBuildings);  // has a speech
    game.waitForTheScenes();
    EXPECT_THAT(game.takeRequests(), testing::AllOf(testing::Not(testing::IsEmpty()), testing::Each("MetaSpeak")));

    complete("goods", R"([{"type": "onfield", "name": "barn"}, {"type": "event", "event": "marketSellPack"}])");
    EXPECT_EQ(triggers, 1);
    EXPECT_THAT(game.takeRequests(), ElementsAre("MetaMain"));
}

TEST(TaskScenes, leadToTheBuildingOrEndAtOnceWithoutOne) {
    TaskGame game(FarmGame::Outside);
    game.build("crop1", 2);
    game.build("barn");
    game.enter();
    const Hold refused = game.refuseDialogs();
    FarmTasksScenarios& scenes = FarmTasksScenarios::getInstance();

    scenes.completeTaskScanario("nowhere");
    scenes.fieldProductScanario("nothing");
    EXPECT_LT(game.waitForTheScenes(), 0.1);

    game.takeRequests();
    scenes.completeTaskScanario("barn");
    EXPECT_NEAR(game.waitForTheScenes(), 0.5 + 0.8 + 0.8, 0.15);
    EXPECT_THAT(game.takeRequests(), ElementsAre(farm::STORAGE_DIALOG.id));

    scenes.fieldProductScanario("wheat");
    game.waitForTheScenes();
    EXPECT_EQ(game.object("crop1")->arrowReason(), "wheat");

    scenes.completeTaskScanario("barn");
    game.player().seconds(0.2);
    game.leave();
    EXPECT_FALSE(game.dialogs().isWaitViewVisible() || game.dialogs().lockedShow());
}

TEST(TaskScenes, theTasksButtonFinishesAnUpgradeAlsoWhereGoodsAreReady) {
    TaskGame game(FarmGame::Outside);
    game.reachLevel(4);
    game.build("cowshed");
    game.build("animal1_hen");
    game.give("hen_feed", 1);
    game.call(make<farm::MethodContractStart>(game.user().getFarmBuildingByTag("animal1_hen")->id, "egg", true));
    game.startBuilding("cowshed");
    game.skipTime(3600);
    game.enter();
    FarmGame::dialogs().closeAll();
    FarmTasksScenarios::getInstance().completeTaskScanario("cowshed");
    game.waitUntil("the shed is finished",
                   [&] { return game.user().getFarmBuildingByTag("cowshed")->info->level == 2; });
    EXPECT_FALSE(game.dialogs().isWindowOpened(farm::COWSHED_DIALOG.id));
}

TEST(TaskScenes, theTasksButtonLetsThePlayerHearASpeechThatHeHasMissed) {
    TaskGame game;
    player::TasksManager& tasks = player::User::instance().tasks();
    tasks._debugCheatStart(*player::GameConfig::instance().tasks.getByName("grandpas_letter"));
    game.waitUntil("the task starts", [&] { return tasks.getTask("grandpas_letter") != nullptr; });
    game.player().seconds(1);
    EXPECT_FALSE(tasks.checkTaskCompleted("grandpas_letter"));

    game.allowSpeeches();
    player::TasksHelper::getInstance().startTask(*tasks.getTask("grandpas_letter"));
    game.tap("MetaSpeak.ButtonSkip");
    game.waitUntil("the speech is heard", [&] { return tasks.checkTaskCompleted("grandpas_letter"); });
}

TEST(TaskScenes, theTasksButtonPaysAndStartsTheUpgradeOnce) {
    TaskGame game;
    game.give("farmStars", 5);
    game.dialogs().createWindow(farm::META_MAIN_DIALOG);
    game.player().seconds(1);
    const Ref<player::UserTask> task = player::User::instance().tasks().getTask("clear_bed");
    FarmTasksScenarios::getInstance().fieldTaskStartScanario("crop1", *task, *task->firstCounter());
    game.waitUntil("the bed is begun", [&] { return game.user().getFarmBuildingByTag("crop1") != nullptr; });
    EXPECT_FALSE(game.dialogs().isWindowOpened("MetaMain"));
    EXPECT_FALSE(game.object("crop1")->lockedClick);
    EXPECT_EQ(game.user().farmStars(), 4);
}

TEST(TaskScenes, theTasksButtonShowsTheWorkWhereTheBuildingIsUpgradedAlready) {
    TaskGame game(FarmGame::Outside);
    game.reachLevel(3);
    game.build("barn");
    game.startBuilding("barn");
    game.enter();
    game.give("farmMoney", 1000);
    game.dialogs().closeAll();
    game.dialogs().createWindow(farm::META_MAIN_DIALOG);
    game.waitFor("MetaMain");
    const Ref<player::UserTask> task = player::User::instance().tasks().getActiveTasks().front();
    FarmTasksScenarios::getInstance().fieldTaskStartScanario("barn", *task, *task->firstCounter());
    game.waitFor(farm::BUILD_BOOST_DIALOG.id);
    EXPECT_TRUE(game.dialogs().isWindowOpened("MetaMain")) << "it closes when a price is paid";
}

TEST(TaskScenes, theGuideToAnOrderPointsAtTheBoardAndThenIntoItsDialog) {
    TaskGame game(FarmGame::Outside);
    game.reachLevel(2);
    game.build("board");
    game.build("carriage");
    game.enter();
    for (const bool opensTheBoard : {true, false}) {
        FarmTasksScenarios::getInstance().marketSellTaskScanario();
        game.player().seconds(1.2);
        EXPECT_TRUE(flow::ArrowController::instance().arrowShowed());
        if (opensTheBoard) {
            game.tapObject("board");
            game.waitFor(farm::MARKET_SELL_DIALOG.id);
            game.player().seconds(1);
            game.picture("farm-order-guide");
            EXPECT_FALSE(game.state().animations().isEmptyScenario());
            EXPECT_TRUE(flow::ArrowController::instance().arrowShowed());
            game.dialogs().closeAll();
        } else {
            game.dialogs().createWindow(farm::STORAGE_DIALOG);
        }
        game.waitForTheScenes();
        EXPECT_FALSE(flow::ArrowController::instance().arrowShowed());
    }
}

TEST(TaskScenes, theGuideToAnOrderPointsAtTheButtonThatSendsIt) {
    TaskGame game(FarmGame::Outside);
    game.reachLevel(2);
    game.build("board");
    game.build("carriage");
    game.enter();
    for (const farm::MarketResourceConfigDO& needed :
         farm::MarketManager::instance()->marketDo()->getSellLots(0)->resources) {
        game.give(needed.name, needed.count);
    }
    FarmTasksScenarios::getInstance().marketSellTaskScanario();
    game.player().seconds(1.2);
    game.tapObject("board");
    auto& dialog = dynamic_cast<display::DisplayObjectContainer&>(game.waitFor(farm::MARKET_SELL_DIALOG.id));
    game.player().seconds(1);
    game.picture("farm-order-send");
    const Rectangle button = game.waitFor("BlockOrder.ButtonSend").getBounds(&dialog);
    const Rectangle arrow = dialog.getChildAt(dialog.numChildren() - 1)->getBounds(&dialog);
    EXPECT_NEAR(arrow.x + arrow.width / 2, button.x + button.width / 2, 5);
    EXPECT_NEAR(arrow.y, button.bottom(), 20);
}

TEST(TaskScenes, aBlinkingDecorationEndsOpaque) {
    TaskGame game;
    const Ref<farm::BuildingBase> piece = game.object("arch_post");
    for (const double seconds : {0.0, 2.0}) {
        const auto blink =
            make<farm::StyleChangingBlink>(game.object("arch"), std::vector<Ref<farm::BuilderObjectBase>>{piece});
        game.state().animations().add(blink);
        game.player().seconds(seconds);
        EXPECT_NEAR(piece->alpha(), seconds > 0 ? 0.5 : 1, 0.02);
        blink->stop();
        game.player().seconds(0.5);
        EXPECT_EQ(piece->alpha(), 1);
        EXPECT_TRUE(game.state().animations().isEmptyScenario());
    }
}

}  // namespace
}  // namespace game::test
