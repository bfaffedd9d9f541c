/*
 * Drives the farm's main dialog through its tabs of tasks, upgrades, clothes and collections, and
 * the dialogs that open from it. A test prepares a farm, opens the dialog with openMainDialog,
 * acts by taps or events and then compares labels, visible parts and the player's data. Where
 * buildings or levels must exist beforehand, the game starts outside and is entered afterwards;
 * closeAll then removes what entering has opened. Tasks can also be started directly with
 * startFarmTask, and partOfTask reads their cards. The last tests need no dialog and check the
 * configured buildings.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "dialogs/farm/collections/collectionKeys.h"
#include "dialogs/farm/collections/effectDialogs.h"
#include "dialogs/farm/common/DovizudivUpgradeDescriptionHelper.h"
#include "dialogs/farm/main/DovizudivMetagameMainDialog.h"
#include "dialogs/farm/main/upgrades/upgradeTiles.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/field/panels/MetagameTopMenu.h"
#include "farm/model/FactoryEvent.h"
#include "flow/ArrowController.h"
#include "flow/DowntimeController.h"
#include "platform/base/Json.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/ads/StandInAdsSdk.h"
#include "player/ads/VideoAdManager.h"
#include "player/config/GameConfig.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/tasks/TasksManager.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/ui/inspectScreen.h"

namespace game::test {
namespace {

using dialogs::DovizudivMetagameMainDialog;

// Waits until the dialog has fully opened, so it can be used at once. The reference is good until
// the dialog closes; after that it has to be opened or looked up again.
DovizudivMetagameMainDialog& openMainDialog(FarmGame& game, std::string tab = {},
                                            const farm::BuildingDO* at = nullptr) {
    FarmGame::dialogs().createWindow(farm::META_MAIN_DIALOG,
                                     make<farm::MetagameMainDialogParams>(tab, farm::MetagameMainTabParams{at}));
    // The cast to a reference throws if something else bears this name.
    auto& dialog = dynamic_cast<DovizudivMetagameMainDialog&>(game.waitFor("MetaMain"));
    game.waitUntil("the dialog opens", [&] { return dialog.opened(); });
    return dialog;
}

/// Checks and pictures the main dialog in a tall window, and then in a wide one.
void inspectMainDialog(FarmGame& game, const std::string& name) {
    // The window keeps the wide size afterwards, and what a test measures next is laid out for 950
    // by 640.
    for (const auto& [width, height, shape] : {std::tuple{432, 640, "-tall"}, {950, 640, "-wide"}}) {
        game.resize(width, height);
        game.picture("main-" + name + shape);
        EXPECT_THAT(ui::inspectScreen(game.waitFor("MetaMain")), testing::IsEmpty()) << name << shape;
    }
}

// Asks for the current user at each call instead of keeping a reference.
player::TasksManager& farmTasks() {
    return player::User::instance().tasks();
}

TEST(FarmMainDialog, aTaskIsBoughtFinishedAndTickedOffAndTheNextOneFadesIn) {
    FarmGame game;
    game.give("farmStars", 5);
    openMainDialog(game);
    inspectMainDialog(game, "first-task");
    const int stars = FarmGame::user().farmStars();
    EXPECT_EQ(game.textAt("PanelStars.tfCount"), std::to_string(stars));
    // Read from the button, so the test holds for any configured price.
    const int price = std::stoi(game.textAt("ButtonBuild.tfCount"));

    game.tap("ButtonBuild");
    game.waitUntilGone("MetaMain");
    // The payment may come after the dialog has closed, so it is waited for.
    game.waitUntil("the stars are paid", [&] { return FarmGame::user().farmStars() == stars - price; });
    game.skipTime(600);
    // If the dialog hasn't come back by itself and the task isn't completed yet, the player ends
    // the job with the button.
    if (!game.find("MetaMain") && !farmTasks().checkTaskCompleted("clear_bed")) {
        openMainDialog(game);
        game.tap("ButtonEnd");
        game.waitUntilGone("MetaMain");
    }

    // The dialog opened at the start has closed, so this is a new one.
    auto& dialog = dynamic_cast<DovizudivMetagameMainDialog&>(game.waitFor("MetaMain"));
    game.waitFor("animation_AnimCheckComplete");
    EXPECT_TRUE(dialog.isScreenLocked());
    // Completed and finished are two states: the tick is already playing, but the task counts as
    // finished later, by the time the next one is listed.
    EXPECT_FALSE(farmTasks().checkTaskFinished("clear_bed"));
    const int xp = FarmGame::user().xp();
    const Point bar = game.waitFor("MetaMain.IconExpBig").localToGlobal({});
    Point landing = game.waitFor("RewardIcon").localToGlobal({});
    // The icon vanishes when it lands, so each check keeps its last position. The distance to the
    // bar is measured from there.
    game.waitUntil("the experience has landed", [&] {
        const auto* const icon = game.find("RewardIcon");
        landing = icon ? icon->localToGlobal({}) : landing;
        return !icon;
    });
    EXPECT_LT(Point::distance(landing, bar), 60);
    game.waitUntil("the next task is listed", [&] { return dialog.getTaskTile("dig_bed") != nullptr; });
    EXPECT_TRUE(farmTasks().checkTaskFinished("clear_bed"));
    // The experience was read during the tick, before the reward of 2 was paid.
    EXPECT_EQ(FarmGame::user().xp(), xp + 2);
    game.waitUntil("the dialog takes touches", [&] { return !dialog.isScreenLocked(); }, 2);
    EXPECT_FALSE(dialog.getTaskTile("clear_bed"));
}

// The name has to be in the configuration, because the result of getByName is dereferenced. The
// wait ends when the user's tasks contain it, which may be before the dialog lists it.
void startFarmTask(FarmGame& game, const char* name) {
    farmTasks()._debugCheatStart(*player::GameConfig::instance().tasks.getByName(name));
    game.waitUntil("the task starts", [&] { return farmTasks().getTask(name) != nullptr; });
}

/// Null where the task's card has no such part.
display::DisplayObject* partOfTask(const dialogs::DovizudivMetagameMainDialog& dialog, const char* task,
                                   const char* path) {
    // The path may lead nowhere, but the task itself must be listed, because its tile is
    // dereferenced. The search stays within this card, so parts with the same name in other cards
    // don't disturb it.
    return dynamic_cast<dialogs::TileRow&>(*dialog.getTaskTile(task)).getOrCreateTile().getElement(path);
}

TEST(FarmMainDialog, aNewTaskShowsAtOnceWhatThePlayerAlreadyHas) {
    FarmGame game;
    // The stars are set both in the processor and in the user's data, so the two agree.
    player::LocalUserProcessor::instance().setStars(14);
    player::User::instance().updateData(Value::map({{"currency", Value::map({{"stars", 14}})}}));
    const auto& dialog = openMainDialog(game);
    // The dialog is already open, so the card has to take the 14 stars from what is known and not
    // from a later change.
    startFarmTask(game, "q_starry_sky");
    game.player().frames(2);
    EXPECT_EQ(dynamic_cast<display::TextField&>(*partOfTask(dialog, "q_starry_sky", "tfCount")).text(), "14/90");
}

TEST(FarmMainDialog, runningTasksShowTheirTimersUntilTheirJobsAreOver) {
    FarmGame game(FarmGame::Outside);
    game.reachLevel(5);
    // A bed of level 2 also fulfils the first two tasks, which are sent off below to make room for
    // the two that run.
    game.build("crop1", 2);
    game.build("main_house");
    game.startBuilding("windmill");
    game.give("farmMoney", 100);
    game.enter();
    FarmGame::dialogs().closeAll();
    for (const char* const done : {"clear_bed", "dig_bed"}) {
        // The task may not be there yet, so its presence is checked before its state.
        game.waitUntil(done, [&] { return farmTasks().getTask(done) && farmTasks().getTask(done)->completed(); });
        farmTasks().getTask(done)->sendComplete();
    }
    startFarmTask(game, "grow_carrots");
    startFarmTask(game, "build_windmill");
    // The carrots and the windmill now both take time, one as a contract and the other as a
    // building.
    ASSERT_TRUE(game.object<farm::FactoryBase>("crop1")->tryStartContract(
        *FarmGame::config().listContractsData.getByName("carrot"), true));
    game.player().seconds(1);
    const auto& dialog = openMainDialog(game);
    const auto partOf = [&](const char* task, const char* path) { return partOfTask(dialog, task, path); };
    inspectMainDialog(game, "running-tasks");
    EXPECT_TRUE(partOf("grow_carrots", "TimerProgress"));
    EXPECT_TRUE(partOf("build_windmill", "TimerProgress"));

    // Empties the list, so that the check below sees just what the boost button requests.
    game.takeRequests();
    // The event goes to the button directly and bubbles, so it doesn't matter whether the card is
    // scrolled into view.
    partOf("build_windmill", "BlockBoost.ButtonBuy")->dispatchEventWith(display::Event::TRIGGERED, true);
    EXPECT_THAT(game.takeRequests(), testing::ElementsAre("PopupBuildBoost"));
    FarmGame::dialogs().closeWindow("PopupBuildBoost");

    // An hour is enough for both jobs.
    game.skipTime(3600);
    game.player().seconds(1.2);
    EXPECT_TRUE(partOf("build_windmill", "ButtonEnd")->visible());
    // The carrots are ripe but not yet harvested, so the card leads to them, while the windmill
    // can be ended in the card itself.
    EXPECT_EQ(dynamic_cast<ui::UIButton&>(*partOf("grow_carrots", "ButtonGo")).label(), "Get it");
    inspectMainDialog(game, "waiting-tasks");
}

TEST(FarmMainDialog, theCardOfATaskForSeveralGoodsIsAboutTheFirstThatIsStillWanted) {
    FarmGame game(FarmGame::Outside);
    game.build("crop1", 2);
    game.enter();
    FarmGame::dialogs().closeAll();
    startFarmTask(game, "first_supplies");  // wheat and carrots
    // The carrots already grow while wheat is still wanted, and the first card must not show their
    // timer in place of the button.
    ASSERT_TRUE(game.object<farm::FactoryBase>("crop1")->tryStartContract(
        *FarmGame::config().listContractsData.getByName("carrot"), true));
    game.player().seconds(1);
    const auto count = [](const DovizudivMetagameMainDialog& dialog) {
        return dynamic_cast<display::TextField&>(*partOfTask(dialog, "first_supplies", "tfCount")).text();
    };
    const DovizudivMetagameMainDialog& first = openMainDialog(game);
    EXPECT_TRUE(partOfTask(first, "first_supplies", "ButtonGo")) << "to the wheat";
    EXPECT_EQ(count(first), "0/6");
    inspectMainDialog(game, "task-for-wheat");

    FarmGame::dialogs().closeAll();
    // Reports six wheat without a harvest. That meets the first demand of 0/6, and the card turns
    // to the carrots.
    FarmGame::user().dispatchEvent(farm::FactoryEvent::resourceProduced("wheat", 6));
    game.player().seconds(1);
    // The first dialog has been closed, and its reference must not be used any more.
    const DovizudivMetagameMainDialog& second = openMainDialog(game);
    const auto* const timer = partOfTask(second, "first_supplies", "TimerProgress");
    EXPECT_TRUE(timer && timer->visible()) << "of the carrots";
    EXPECT_EQ(count(second), "0/2");
    inspectMainDialog(game, "task-for-carrots");
}

TEST(FarmMainDialog, aTaskShowsItsPriceAndAllItsRewards) {
    FarmGame game(FarmGame::Outside);
    game.build("crop1", 2);
    game.build("main_house");
    game.enter();
    FarmGame::dialogs().closeAll();
    startFarmTask(game, "second_bed");
    game.give("farmMoney", 50);
    auto& dialog = openMainDialog(game);
    inspectMainDialog(game, "priced-task");
    // Read before the price is paid, and used for both the payment and the reward.
    const int money = FarmGame::user().farmMoney();
    EXPECT_EQ(game.textAt("ButtonGo.Price.tfCount"), "10");
    auto& row = dynamic_cast<dialogs::TileRow&>(*dialog.getTaskTile("second_bed"));
    // Each reward has its own picture in the card, so two children stand for two rewards.
    EXPECT_EQ(row.getOrCreateTile().getContainer("ContainerImageReward")->numChildren(), 2) << "money and experience";
    game.tap("ButtonGo");
    game.waitUntil("the money is paid", [&] { return FarmGame::user().farmMoney() == money - 10; });

    game.waitUntilGone("MetaMain");
    game.skipTime(600);
    openMainDialog(game);
    game.tap("ButtonEnd");
    game.waitUntilGone("MetaMain");
    // Ending the task closes the dialog, which then comes back to hand over the rewards.
    game.waitFor("MetaMain");
    game.waitFor("RewardIcon");
    game.player().seconds(1);
    game.picture("main-task-rewards");
    // The money flies to the dialog's own counter, so the panel of the top menu is hidden to avoid
    // a second one.
    EXPECT_FALSE(farm::MetagameTopMenu::instance()->getPanel("farmMoney")->visible()) << "over the dialog's counter";
    game.tap("MetaMain.ButtonClose");
    // The reward equals the price: 10 were paid and 10 come back, which gives the amount from
    // before.
    game.waitUntil("the reward is paid", [&] { return FarmGame::user().farmMoney() == money; });
    // Closing is asked for while the reward still flies. The dialog stays until it is paid and
    // then goes.
    EXPECT_TRUE(game.find("MetaMain")) << "a reward on its way arrives first";
    game.waitUntilGone("MetaMain");
}

TEST(FarmMainDialog, theSecondPriceOfATaskLiesInItsCardAndLeavesTheTapToTheButton) {
    constexpr float CARD_EDGE = 145;  // in portrait
    FarmGame game(FarmGame::Outside);
    game.build("main_house", 2);
    game.reachLevel(7);
    // The costs of level 3 are given in full, so nothing but the tap decides whether the building
    // starts.
    game.giveCosts(*game.config().buildingInfo.getByTag("main_house", 3));
    game.enter();
    FarmGame::dialogs().closeAll();
    startFarmTask(game, "house_3");
    const DovizudivMetagameMainDialog& dialog = openMainDialog(game);
    // Turns the window to portrait after opening, because the edge above holds for that layout.
    game.resize(600, 1000);
    display::DisplayObject& price = game.waitFor("BlockRequiredBuild_2");
    // Measured in the card's own coordinates, so the place of the card in the list doesn't matter.
    EXPECT_LT(price.getBounds(dialog.getTaskTile("house_3")).bottom(), CARD_EDGE);
    // Taps the point where the price lies. The house starts to upgrade just if the price lets the
    // touch through to the button.
    game.tapAt(price.getBounds(price.stage()).center());
    game.waitUntil("the house is being built", [&] { return game.object("main_house")->isUpgrading(); });
}

TEST(FarmMainDialog, aBoosterIsCountedWhenItLands) {
    FarmGame game;
    // Three paws at the start, so the counter has to go from 3 to 4.
    player::User::instance().updateData(readJson(R"({"boosters": {"paw": 3}})").value());
    startFarmTask(game, "bake_bread");
    // Two loaves complete the task, and the dialog then opens with the reward on its way.
    FarmGame::user().dispatchEvent(farm::FactoryEvent::resourceProduced("bread", 2));
    openMainDialog(game);
    game.waitFor("RewardIcon");
    const auto stock = [&] { return game.textAt("ContainerBooster_2.tfCount"); };
    // While the icon flies, the counter still shows the old number.
    EXPECT_EQ(stock(), "3");
    game.waitUntil("the paw has landed", [&] { return !game.find("RewardIcon"); });
    game.picture("main-task-booster");
    EXPECT_EQ(stock(), "4");
    // The counter shows 4 as soon as the paw lands, and the player's own stock may follow a little
    // later.
    game.waitUntil("the paw is paid", [] { return player::M3User::instance().boosters().getCount("paw") == 4; });
}

TEST(FarmMainDialog, tasksThatMoveUpTakeNoTapUntilTheyRest) {
    FarmGame game;
    game.give("farmStars", 5);
    startFarmTask(game, "bake_bread");
    FarmGame::user().dispatchEvent(farm::FactoryEvent::resourceProduced("bread", 2));
    const auto& dialog = openMainDialog(game);
    game.waitUntil("the paid task has left", [&] { return !dialog.getTaskTile("bake_bread"); });
    // The next task's card is still moving up, so its button refuses the touch.
    EXPECT_FALSE(game.tapIfPossible("TabContainer.ButtonBuild"));
    // This call waits until the button can be tapped, where tapIfPossible gave up at once.
    game.tap("TabContainer.ButtonBuild");
    // Five stars less one: the refused tap has paid nothing.
    game.waitUntil("the next task is paid", [] { return FarmGame::user().farmStars() == 4; });
}

TEST(FarmMainDialog, aWatchedVideoIsTickedOffAndANewTaskMeanwhileLeavesNoLock) {
    // Declared before the game, so it is still there when the game is destroyed.
    const StandInProcess server;
    FarmGame game(FarmGame::OnTheFarm, server.url());
    game.waitUntil("a video is ready", [] { return player::VideoAdManager::getInstance().isAvaliable(); });
    // Offers the video from the start, whatever level the configuration asks for.
    context::AppContext::get<player::M3GameConfig>().videoCoinsOfferConfig.level = 0;
    game.resize(400, 640);
    auto& dialog = openMainDialog(game);
    game.picture("main-video");
    auto& ads = dynamic_cast<player::StandInAdsSdk&>(context::AppContext::get<player::IAdsSdk>()).script;
    for (const bool isInterrupted : {false, true}) {
        const int coins = player::User::instance().currency().coins;
        // Prepares the answer to the next showing of a video; it has to be there before the button
        // is tapped.
        ads.next("show", {});
        game.tap("MetaMain.ButtonVideo");
        game.waitFor("animation_AnimCheckComplete", 400);
        EXPECT_TRUE(dialog.isScreenLocked());
        EXPECT_GT(player::User::instance().currency().coins, coins);
        game.waitFor("UIMessage");
        EXPECT_EQ(game.textAt("UIMessage.tfLabel"), "+25 coins");
        // The second round starts a task while the tick is playing. The list changes under the
        // animation, and the lock still has to be released.
        if (isInterrupted) {
            startFarmTask(game, "grow_wheat");
        }
        game.waitUntil("the dialog takes touches", [&] { return !dialog.isScreenLocked(); });
        EXPECT_FALSE(game.find("animation_AnimCheckComplete"));
    }
}

TEST(FarmMainDialog, anIdlePlayerGetsOneArrowAndWithoutStarsIsSentToTheMap) {
    FarmGame game;
    openMainDialog(game);
    // Moves the idle clock directly by more than 15 seconds, without playing that time.
    flow::DowntimeController::getInstance().advanceTime(15.5F);
    game.player().frames(2);
    game.picture("main-idle-arrow");
    EXPECT_TRUE(dialogs::MainDialogMemory::instance().helpArrowShown);

    int arrows = 0;
    // Owns the listener below, so it is kept until the test ends.
    const auto owner = make<Object>();
    player::M3Repository::getInstance().eventDispatcher().addEventListener(
        player::UIEvent::SHOW_RETURN_ARROW, events::Listener::closure(owner.get(), [&](events::Event&) { ++arrows; }));
    // Closing without stars sends the player to the map and raises the count to 1. With 50 stars
    // there is something to buy, so the second closing leaves it at 1.
    for (const int stars : {0, 50}) {
        game.give("farmStars", stars);
        game.tap("MetaMain.ButtonClose");
        game.waitUntilGone("MetaMain");
        EXPECT_EQ(arrows, 1) << stars;
        // An unknown tab leads to the tasks, as the build button at the end shows.
        openMainDialog(game, "no such tab");
    }
    EXPECT_TRUE(game.find("ButtonBuild"));
}

TEST(FarmMainDialog, theHousesButtonBuildsItAndThenNamesTheFarmLevelThatItsNextLevelNeeds) {
    FarmGame game;
    openMainDialog(game, "upgrades");
    // The farm has no buildings yet, so the list is empty while the house's button already offers
    // to build.
    EXPECT_EQ(game.textAt("TabContainer.tfEmpty"), "Nothing to upgrade right now.");
    EXPECT_EQ(game.textAt("MetaMain.ButtonUpgrade.tfLabel"), "Build");
    game.leave();
    game.build("main_house");
    game.enter();
    FarmGame::dialogs().closeAll();
    openMainDialog(game);
    EXPECT_EQ(game.textAt("MetaMain.ButtonUpgrade.tfLabel"), "Upgrade");
    // The house stands at level 1 now. Level 2 needs farm level 4, so the tap explains this and
    // starts nothing.
    game.tap("MetaMain.ButtonUpgrade");
    game.waitFor("PopupLacksFarmLevel");
    EXPECT_THAT(game.textAt("PopupLacksFarmLevel.tfDescr.tfDescr"),
                testing::StartsWith("House, level 2: opens at farm level 4."));
}

TEST(FarmMainDialog, theUpgradesTabFollowsABuildingAndItsBadgeTellsOfNews) {
    FarmGame game(FarmGame::Outside);
    game.reachLevel(6);
    for (const char* const tag : {"main_house", "well", "barn", "windmill", "kitchen", "feed_mill", "market",
                                  "scarecrow", "wardrobe", "museum", "dairy", "cowshed"}) {
        game.build(tag);
    }
    game.give("build_speed", 3);
    // The well's upgrade to level 2 runs from here; the other buildings stand idle.
    game.startBuilding("well");
    game.give("farmStars", 20);
    game.give("farmMoney", 2000);
    game.enter();
    FarmGame::dialogs().closeAll();
    auto& dialog = openMainDialog(game, "upgrades");
    inspectMainDialog(game, "upgrades");
    auto& timer = dynamic_cast<ui::UIProgressBar&>(game.waitFor("TimerProgress"));
    EXPECT_LT(timer.getElement("StorageProgressBar")->width(), timer.maxSize() / 4) << "the work has just begun";

    // The badge is for news that the player doesn't see, so another tab is opened first.
    dialog.selectTab("clothers");
    EXPECT_FALSE(game.find("ButtonUpgrades.BtnAlertBg"));
    // Two hours end the well's work, and that makes the badge appear.
    game.skipTime(7200);
    game.waitFor("ButtonUpgrades.BtnAlertBg");
    game.tap("ButtonUpgrades");
    // The finished work offers a button in place of the timer.
    EXPECT_FALSE(game.find("TimerProgress"));
    game.tap("TabContainer.ButtonEnd");
    game.waitUntil("the well is upgraded",
                   [] { return FarmGame::user().getFarmBuildingByTag("well")->info->level == 2; });

    game.player().seconds(3);
    FarmGame::dialogs().closeAll();
    const auto* const cowshed = FarmGame::config().buildingInfo.getByTag("cowshed", 1);
    // In the narrow window the cowshed lies below the visible part of the list.
    game.resize(400, 640);
    openMainDialog(game, "upgrades", cowshed);
    game.player().seconds(0.3);
    game.picture("main-upgrades-cowshed");
    // A position above zero proves that the list has scrolled to the cowshed that was passed in.
    EXPECT_GT(dynamic_cast<ui::UIScrollController&>(game.waitFor("MetaMain.ContainerItems")).percentPosition().y, 0);
    // Shows what the cowshed opens: first the milk, with its icon, and then the cow, by its name.
    const auto opened = dialogs::MetagameUpgradeTile::getDataList(*cowshed);
    ASSERT_EQ(opened.size(), 2);
    EXPECT_EQ(opened[0].icon, "milk");
    EXPECT_EQ(opened[1].text, "Cow");
}

TEST(FarmMainDialog, theUpgradesTabListsWhatIsBuiltAndLeadsToWhatCostsOnlyMoney) {
    FarmGame game(FarmGame::Outside);
    game.reachLevel(3);
    game.build("well");
    game.give("farmMoney", 100);
    game.enter();
    FarmGame::dialogs().closeAll();
    openMainDialog(game, "upgrades");
    const auto& list = dynamic_cast<ui::UIGridScrollController&>(game.waitFor("MetaMain.ContainerItems"));
    // Only the well has been built, so it has the single tile.
    ASSERT_EQ(list.tiles().size(), 1) << "places on which nothing stands are no buildings";
    EXPECT_FALSE(game.find("MetaMain.ContainerItems.ButtonBuild"));
    inspectMainDialog(game, "upgrades-money");
    // The button carries a price in money, and no button that asks for stars may be in the list.
    game.waitFor("MetaMain.ContainerItems.ButtonGo.Price");
    game.tap("MetaMain.ContainerItems.ButtonGo");
    game.waitFor(farm::BUILD_BUY_DIALOG.id);
    // The main dialog makes way for the one in which the building is bought.
    EXPECT_FALSE(game.find("MetaMain"));
}

TEST(FarmMainDialog, clothesAreTriedOnBoughtWornAndFiltered) {
    FarmGame game;
    game.give("straw_hat", 1);
    // Clothes received on the farm are announced at once, and this dialog would lie over the main
    // one.
    game.tap("PopupItemsFound.ButtonContinue");
    openMainDialog(game, "clothers");
    EXPECT_FALSE(game.find("BlockProgress"));
    EXPECT_TRUE(game.find("hat.BtnAlertBg") && game.find("ButtonCatHead.BtnAlertBg"));
    game.tap("ButtonCatSets");
    game.tap("gardener");
    game.tap("straw_hat.ButtonItem");
    // Looking at the new hat was enough to remove the badge from its set.
    EXPECT_FALSE(game.find("ButtonYellow.BtnAlertBg"));
    game.tap("straw_hat.ButtonDress");
    game.waitFor("straw_hat.CheckIconSelected");

    game.tap("garden_apron.ButtonItem");
    game.player().seconds(0.5);
    inspectMainDialog(game, "wardrobe");
    EXPECT_EQ(game.textAt("garden_apron.ButtonBuy.tfLabel"), "300");
    // The apron costs 300 and can't be paid yet, so the tap must request the dialog about lacking
    // money and nothing else.
    game.takeRequests();
    game.tap("garden_apron.ButtonBuy");
    EXPECT_THAT(game.takeRequests(), testing::ElementsAre(player::LACKS_MONEY_DIALOG.id));
    game.tap(std::string(player::LACKS_MONEY_DIALOG.id) + ".ButtonClose");

    // The filter hides the apron, which isn't owned, and a second tap brings it back.
    game.tap("Check");
    EXPECT_FALSE(game.find("garden_apron"));
    game.tap("Check");
    game.give("farmMoney", 600);
    const int money = farm::FarmUser::instance().farmMoney();
    game.tap("garden_apron.ButtonItem");
    // The command of the first press is still queued when the second press comes.
    for (int press = 0; press < 2; ++press) {
        // Dispatched directly, with no frame between the presses, as a quick double tap would be.
        game.find("garden_apron.ButtonBuy")->dispatchEventWith(display::Event::TRIGGERED);
    }
    game.tap("PopupItemsFound.ButtonContinue");
    game.waitFor("garden_apron.ButtonDress");
    // Both presses together cost 300, not 600.
    EXPECT_EQ(farm::FarmUser::instance().farmMoney(), money - 300);
    // The hat is already worn, so the same button takes it off.
    game.tap("straw_hat.ButtonDress");
    game.waitUntilGone("straw_hat.CheckIconSelected");
    game.tap("back");
    EXPECT_TRUE(game.find("fisher"));
    EXPECT_FALSE(game.find("wizard"));

    // Goes step by step through the colour, the category and the kind to the crown, whose farm
    // level the player hasn't reached.
    for (const char* const button : {"ButtonViolett", "ButtonCatHead", "hat", "golden_crown.ButtonItem"}) {
        game.tap(button);
    }
    game.takeRequests();
    game.tap("golden_crown.ButtonGet");
    EXPECT_THAT(game.takeRequests(), testing::ElementsAre(player::LACKS_FARM_LEVEL_DIALOG.id));
    game.player().seconds(1);
    game.picture("main-wardrobe-crown");
}

TEST(FarmMainDialog, anEmptyListSaysSo) {
    FarmGame game;
    auto& dialog = openMainDialog(game, "tasks");
    EXPECT_FALSE(game.find("MetaMain.tfEmpty"));
    // Marks each configured task as finished, so that none can follow.
    Value finished = Value::list();
    for (const Ref<player::TaskData>& each : player::GameConfig::instance().tasks.taskArray()) {
        finished.append(Value::map({{"name", each->name}, {"isFinished", true}}));
    }
    player::User::instance().tasks().parse(finished);
    // Selecting the tab again builds its list from the new data.
    dialog.selectTab("tasks");
    EXPECT_EQ(game.textAt("MetaMain.tfEmpty"), "No tasks right now. The neighbours still have orders for you!");
    inspectMainDialog(game, "tasks-empty");
    dialog.selectTab("upgrades");
    EXPECT_EQ(game.textAt("MetaMain.tfEmpty"), "Nothing to upgrade right now.");
}

TEST(FarmMainDialog, theWardrobeOpensWhenItIsBuiltOrThePlayerHasClothes) {
    FarmGame game(FarmGame::Outside);
    // There are neither clothes nor a wardrobe, so the tab shows a hint and no categories.
    openMainDialog(game, "clothers");
    EXPECT_EQ(game.textAt("MetaMain.tfDescr"), "Build a wardrobe on your farm, and dress up here!");
    EXPECT_FALSE(game.find("MetaMain.ButtonCatTop"));
    game.give("red_scarf", 1);
    game.tap("MetaMain.ButtonClothes");
    game.waitFor("MetaMain.ButtonCatTop");

    // Takes the scarf away again. With no clothes and no wardrobe, the tab must close once more.
    FarmGame::user().inventory().parse(Value::map(), true);
    game.tap("MetaMain.ButtonClothes");
    EXPECT_FALSE(game.find("MetaMain.ButtonCatTop"));
    game.build("wardrobe");
    // The inventory is emptied again after building, so that the wardrobe alone accounts for the
    // open tab.
    FarmGame::user().inventory().parse(Value::map(), true);
    game.tap("MetaMain.ButtonClothes");
    game.waitFor("MetaMain.ButtonCatTop");
}

TEST(FarmMainDialog, clothesNameTheirCurrencyAndTheFreeOnesStayOn) {
    FarmGame game(FarmGame::Outside);
    game.build("wardrobe");
    game.enter();
    FarmGame::dialogs().closeAll();
    openMainDialog(game, "clothers");
    game.tap("ButtonCatTop");
    game.tap("top");
    // The shirt is worn without having been bought, and it offers no button to take it off.
    game.waitFor("linen_shirt.CheckIconSelected");
    EXPECT_FALSE(game.find("linen_shirt.ButtonDress"));
    game.tap("garden_apron.ButtonItem");
    // The apron is sold for the farm's money and the staff below for coins. Each button must show
    // its own currency and not the other.
    EXPECT_TRUE(game.find("garden_apron.ButtonBuy.farmMoney") && !game.find("garden_apron.ButtonBuy.coins"));
    game.tap("ButtonViolett");
    game.tap("ButtonCatAccess");
    game.tap("hand");
    game.tap("oak_staff.ButtonItem");
    EXPECT_TRUE(game.find("oak_staff.ButtonBuy.coins") && !game.find("oak_staff.ButtonBuy.farmMoney"));
}

TEST(FarmMainDialog, aCollectionIsGatheredCompletedAndItsPerkUsed) {
    FarmGame game(FarmGame::Outside);
    game.reachLevel(6);
    game.build("museum");
    // Four of the five finds of the forest collection; the fifth, an epic one, is given later to
    // complete it.
    for (const char* const find : {"acorn", "pine_cone", "feather", "antler"}) {
        game.give(find, 1);
    }
    game.enter();
    FarmGame::dialogs().closeAll();
    openMainDialog(game, "collections");
    const std::string forest = FarmGame::config().listCollectionsData.getByTypeAndLevel("forest", 1)->name;
    EXPECT_EQ(game.textAt(forest + ".CollectionItem_5.tfCount_epic"), "0/1");
    // A normal find that is owned needs no count.
    EXPECT_FALSE(game.find(forest + ".CollectionItem_1.tfCount_normal"));
    inspectMainDialog(game, "collections");

    game.takeRequests();
    const Point icon = game.waitFor(forest + ".ContainerImage").localToGlobal({});
    // A drag of 30 that begins on the collection's picture must scroll the list and open nothing.
    game.drag(icon, icon + Point{0, -30});
    game.player().seconds(1);
    EXPECT_THAT(game.takeRequests(), testing::IsEmpty()) << "scrolling is no tap";
    game.tap("ButtonCollections");

    game.tap(forest + ".ButtonInfo");
    game.tap("PopupCollectionInfo.ButtonGo");
    game.player().seconds(1);
    game.picture("main-collection-arrows");
    EXPECT_TRUE(flow::ArrowController::instance().arrowShowed());
    game.tap(forest + ".CollectionItem_5");
    game.tap("PopupCollectionItem.ButtonClose");
    // Opening the find that an arrow points out is enough to remove the arrows.
    EXPECT_FALSE(flow::ArrowController::instance().arrowShowed());

    // Without this the gift of the amber would open its own dialog over the collections.
    FarmGame::user().collection().skipOpenItemFound(true);
    game.give("amber", 1);
    game.tap(forest + ".ButtonCreate");
    game.tapAgain(0.6);  // closes no congratulation that can't have been read
    game.tap("CollectionCompleted.ButtonInfo");
    game.tap("PopupPerkInfo.ButtonClose");
    game.waitUntilGone("PopupPerkInfo");
    // After the perk's dialog has closed, the congratulation is still there, and a tap on it
    // closes it.
    game.tap("CollectionCompleted.tfName");
    game.waitUntilGone("CollectionCompleted");
    game.waitFor(forest + ".LevelBadge");

    game.tap(forest + ".ButtonInfo");
    game.tap("PopupCollectionUpgrade.ButtonUpgrade");
    game.player().seconds(1);
    // Asking for the next level must not already hand out its perk, as the finds for it are still
    // missing.
    EXPECT_FALSE(FarmGame::user().effectsManager().findEffectByName("perk_paw_2"));

    FarmGame::dialogs().closeAll();
    FarmGame::dialogs().createWindow(player::USE_PERK_DIALOG);
    // Perks of collections that aren't completed are listed as locked, and just at their first
    // level.
    game.waitFor("perk_moves_1.LockedBlock");
    EXPECT_FALSE(game.find("perk_moves_2"));
    game.tap("perk_paw_1.ButtonGet");
    game.waitUntilGone(player::USE_PERK_DIALOG.id, 1.5);

    // Sets the effects directly instead of gathering the next level's finds.
    FarmGame::user().effectsManager().parse(Value::map({{"perk_paw_2", 1}}));
    FarmGame::dialogs().createWindow(player::USE_PERK_DIALOG);
    game.waitFor("perk_paw_2");
    // The perk of the higher level takes the place of the lower one.
    EXPECT_FALSE(game.find("perk_paw_1"));
}

TEST(FarmMainDialog, aLockedCollectionTellsWhatOpensTheMuseum) {
    // The farm's level is named first. Once it is 5, what remains is the tree that has to be
    // cleared away.
    for (const auto& [farmLevel, reason] :
         {std::pair{1, "\nOpens at farm level 5"}, {5, "\nFirst clear away: Fallen tree"}}) {
        FarmGame game(FarmGame::Outside);
        game.reachLevel(farmLevel);
        game.enter();
        // The same reason must appear in two dialogs, each of which has its own place for the
        // text.
        for (const auto& [key, collection, text] :
             {std::tuple{dialogs::COLLECTION_INFO_DIALOG, "forest_1", "BlockLocked.tfTitle"},
              {dialogs::COLLECTION_MAX_LEVEL_DIALOG, "forest_3", "tfLootboxDescr.tfLootboxDescr"}}) {
            const std::string id(key.id);
            FarmGame::dialogs().closeAll();
            FarmGame::dialogs().createWindow(
                key, make<farm::CollectionDialogParams>(FarmGame::user().collection().getCollection(collection)));
            game.waitFor(id);
            game.player().seconds(1);
            EXPECT_THAT(game.textAt(id + "." + text), testing::HasSubstr(reason));
            EXPECT_THAT(ui::inspectScreen(game.waitFor(id)), testing::IsEmpty());
            game.picture(fmt::format("main-{}-locked-{}", collection, farmLevel));
        }
    }
}

TEST(FarmMainDialog, aBuildingsEffectAddsUpOverItsLevels) {
    FarmGame game(FarmGame::Outside);
    const auto& fountain = *FarmGame::config().buildingInfo.getByTag("fountain", 2);
    // Nothing is built yet, so even the data of level 2 gives no power.
    EXPECT_EQ(dialogs::DovizudivScareFontainDialog::getEffectPower(fountain), 0);
    game.reachLevel(9);
    game.build("fountain", 2);
    game.enter();
    FarmGame::dialogs().closeAll();
    game.tapObject("fountain");
    game.waitFor("PopupEffectInfo");
    // The effects of levels 1 and 2 are added up to 20%, so the dialog must not show the last
    // level's share alone.
    EXPECT_EQ(game.textAt("tfPower"), "20% less waiting");
    EXPECT_EQ(game.textAt("tfHouseLevel.tfHouseLevel"), "2");
}

TEST(FarmMainDialog, noLevelOfABuildingPromisesAnEffectThatItLacks) {
    const FarmGame game(FarmGame::Outside);
    int promises = 0;
    for (const farm::BuildingDO* info : FarmGame::config().buildingInfo.all()) {
        // The last level of a building has no next one and is skipped. A percent sign in the
        // description counts as the promise of an effect.
        if (info->upgradeDO &&
            dialogs::DovizudivUpgradeDescriptionHelper::getUpgradeDescription(*info, true).find('%') !=
                std::string::npos) {
            ++promises;
            // A promised effect has to be in the reward that the next level gives when it is
            // finished.
            EXPECT_TRUE(FarmGame::config().farmEffects.rewardGetEffect(info->upgradeDO->reward, "finish"))
                << info->upgradeDO->name;
        }
    }
    // If no description held a percent sign, the loop would check nothing and still pass.
    EXPECT_GT(promises, 0);
}

TEST(FarmMainDialog, theFirstLevelAfterAConstructionSiteIsDescribedAndNoUpgrade) {
    const FarmGame game(FarmGame::Outside);
    for (const farm::BuildingDO* info : FarmGame::config().buildingInfo.all()) {
        // Picks the step from a construction site to the first real level; steps between two sites
        // or two real levels are left out.
        if (info->construct() && info->upgradeDO && !info->upgradeDO->construct()) {
            // An empty value means that the level has no text of its own for the upgrades tab.
            EXPECT_EQ(info->upgradeDO->params.getParam("upTabDesc"), Value()) << info->upgradeDO->name;
        }
    }
}

}  // namespace
}  // namespace game::test
