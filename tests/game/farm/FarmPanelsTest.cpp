#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "farm/field/farmDialogs.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/field/panels/MatagameFactoryPanel.h"
#include "farm/field/panels/MetagameBuildStylesMenu.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/field/panels/MetagameTopMenu.h"
#include "farm/field/scenes/upgradeScenes.h"
#include "farm/field/tools/DiderMetaSelectTool.h"
#include "farm/field/tools/SelectTool.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/stand_in/IStandInScreen.h"
#include "player/triggers/TriggerManager.h"
#include "shell/dialogs/DialogEvent.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/ui/inspectScreen.h"
#include "widgets/farm/CursorToolController.h"

namespace game::test {

using farm::FactoryBase;
using farm::MetagameMenu;
using testing::IsEmpty;

namespace {

MetagameMenu& farmMenu() {
    return *MetagameMenu::instance();
}

Point middleOnStage(display::DisplayObject& object) {
    return object.getBounds(object.stage()).center();
}

Point seedTile(std::string_view contract) {
    return middleOnStage(*farmMenu().getFieldPanel().getContractTile(contract));
}

/// Presses at the first point and moves over the others. The finger stays down.
void sweep(FarmGame& game, const std::vector<Point>& points) {
    game.player().press({points.front().x, points.front().y});
    for (const Point point : points) {
        game.player().moveMouse({point.x, point.y});
        game.player().frames(3);
    }
}

bool hasDefaultTool() {
    return dynamic_cast<farm::DiderMetaSelectTool*>(FarmGame::field().getCurrentTool().get()) != nullptr;
}

int inStorage(std::string_view item) {
    return FarmGame::user().inventory().getCountName(item);
}

size_t contractsOf(std::string_view tag) {
    return FarmGame::object<FactoryBase>(tag)->contracts().size();
}

void enterWithThreeBeds(FarmGame& game) {
    game.build("crop1", 2);
    game.build("crop2");
    game.build("crop3");
    game.give("water", 10);
    game.enter();
}

void enterWithABench(FarmGame& game) {
    game.reachLevel(2);
    game.startBuilding("bench");
    game.enter();
    game.lookAt("bench");
    game.skipTime(11);
    game.waitFor("PanelBuildings");
    game.player().seconds(1);
}

void pickStyle(FarmGame& game, size_t index) {
    game.tapAt(middleOnStage(*farm::MetagameBuildStylesMenu::instance()->getTutorItems(true).at(index)));
}

std::string benchStyle() {
    return FarmGame::object("bench")->data().params.style->iconName;
}

void announceDialog(events::EventOf<shell::DialogEvent> type, std::string_view id) {
    player::M3Repository::getInstance().eventDispatcher().dispatchEvent(shell::DialogEvent(
        type, std::make_shared<shell::DialogQueueNode>(shell::DialogQueueNode{std::string(id), {}})));
}

/// Stands in for a factory's dialog.
struct FactoryPanelHost : ui::UIOrientation {
    static const ClassInfo& info() {
        static const ClassInfo info = ClassInfo::of<FactoryPanelHost, UIOrientation>("test.FactoryPanelHost")
                                          .bind(&FactoryPanelHost::panel, "FieldMenu");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    void onToolSelected(display::Event& event) {
        taken.push_back(event.data().asObject<farm::FieldToolSelection>()->tile->contractData.name);
    }

    farm::MatagameFactoryPanel* panel = nullptr;
    std::vector<std::string> taken;
};

}  // namespace

TEST(FarmPanels, ThePlayerSowsAndHarvestsByDraggingOverTheBeds) {
    FarmGame game(FarmGame::Outside);
    enterWithThreeBeds(game);
    const int water = inStorage("water");
    const int wheat = inStorage("wheat");

    game.tapObject("crop1");
    game.waitFor("FieldMenu");
    EXPECT_TRUE(farmMenu().isHidden(farmMenu().getButtonMain()));
    game.player().seconds(1);
    sweep(game, {seedTile("wheat"), game.onStage("crop1"), game.onStage("crop2"), game.onStage("crop1")});
    EXPECT_EQ(widgets::CursorToolController::getInstance().cursorName(), "wheat");
    game.picture("farm-sowing");
    game.player().release();
    EXPECT_EQ(contractsOf("crop1"), 1U);
    EXPECT_EQ(contractsOf("crop2"), 1U);
    EXPECT_EQ(contractsOf("crop3"), 0U);
    EXPECT_EQ(inStorage("water"), water - 2);
    EXPECT_TRUE(hasDefaultTool());
    EXPECT_FALSE(widgets::CursorToolController::getInstance().cursor());

    // Another empty bed keeps the seeds' panel; a growing one closes it and offers no sickle.
    game.tapObject("crop3");
    EXPECT_TRUE(game.find("FieldMenu"));
    game.tapObject("crop1");
    EXPECT_FALSE(game.find("FieldMenu"));
    EXPECT_FALSE(game.find("SickleIcon"));
    EXPECT_FALSE(farmMenu().isHidden(farmMenu().getButtonMain()));

    game.skipTime(31);
    game.tapObject("crop1");
    game.player().seconds(1);
    EXPECT_FALSE(game.find("BasketIcon"));
    game.picture("farm-sickle");
    const int places = game.user().inventory().getTotalPlacesTaken();
    const std::string size = " / " + std::to_string(game.user().inventorySize());
    sweep(game, {middleOnStage(game.waitFor("SickleIcon")), game.onStage("crop1")});
    EXPECT_EQ(game.textAt("ResourceCollect.tfCountBarn"), std::to_string(places) + size);
    game.player().seconds(0.6);
    game.picture("farm-harvest");
    game.waitUntil("the wheat has landed",
                   [&] { return game.textAt("ResourceCollect.tfCountBarn") == std::to_string(places + 2) + size; });
    for (const char* const tag : {"crop2", "crop3", "crop1"}) {
        game.player().moveMouse({game.onStage(tag).x, game.onStage(tag).y});
    }
    game.player().release();
    EXPECT_EQ(inStorage("wheat"), wheat + 4);
    EXPECT_TRUE(hasDefaultTool());
    game.waitUntilGone("Sickle");
    game.waitUntilGone("ResourceCollect");
}

TEST(FarmPanels, AQuickFingerSowsTheBedsThatItPassesBetweenTwoFrames) {
    FarmGame game(FarmGame::Outside);
    enterWithThreeBeds(game);
    game.tapObject("crop1");
    game.waitFor("FieldMenu");
    game.player().seconds(1);
    const Point first = game.onStage("crop1");
    const Point second = game.onStage("crop2");
    sweep(game, {seedTile("wheat"), first, second + (second - first)});
    game.player().release();
    EXPECT_EQ(contractsOf("crop1"), 1U);
    EXPECT_EQ(contractsOf("crop2"), 1U);
}

TEST(FarmPanels, ABedThatIsTappedLowOnTheScreenComesOutFromUnderTheSeeds) {
    FarmGame game(FarmGame::Outside);
    enterWithThreeBeds(game);
    for (const auto& [width, height] : {std::pair{400, 640}, {950, 640}}) {
        game.resize(width, height);
        game.lookAt("crop1");
        FarmGame::state().scroll().deltaScroll({0, 40 - static_cast<float>(height) / 2});
        game.player().frames();
        game.tapAt(game.onStage("crop1"));
        display::DisplayObject& seeds = game.waitFor("FieldMenu");
        game.player().seconds(1);
        game.picture(width < height ? "farm-low-bed-tall" : "farm-low-bed-wide");
        display::DisplayObject& bed = *game.object("crop1")->view()->getDisplay();
        EXPECT_LE(bed.getBounds(bed.stage()).bottom(), seeds.getBounds(seeds.stage()).y) << width;
        FarmGame::field().setSelected(nullptr);
    }
}

TEST(FarmPanels, SeedsShowWhatTheyNeedAndLockedOnesGiveNoTool) {
    FarmGame game(FarmGame::Outside);
    enterWithThreeBeds(game);
    game.tapObject("crop1");
    farm::MatagameFieldPanel& panel = farmMenu().getFieldPanel();
    EXPECT_TRUE(game.find("FieldMenu.ButtonNext"));

    sweep(game, {seedTile("wheat")});
    game.player().frames(10);
    EXPECT_EQ(game.textAt("FieldMenu.tfName"), "Wheat x2");
    EXPECT_EQ(game.textAt("BlockResources_1.tfCount"), std::to_string(inStorage("water")) + "/1");
    EXPECT_FALSE(game.find("BlockResources_2"));
    game.picture("farm-seeds");
    game.player().release();

    sweep(game, {seedTile("corn")});
    EXPECT_EQ(game.textAt("FieldMenu.tfLevel"), "Opens at farm level 2");
    game.picture("farm-seeds-locked");
    game.player().moveMouse({game.onStage("crop1").x, game.onStage("crop1").y});
    EXPECT_FALSE(panel.tooltip());
    EXPECT_TRUE(hasDefaultTool());
    game.player().release();
    EXPECT_EQ(contractsOf("crop1"), 0U);

    game.tap("FieldMenu.ButtonNext");
    EXPECT_FLOAT_EQ(panel.containerItems().currentPosition().x, 100);

    panel.highlight("carrot");
    game.resize(420, 640);
    game.player().frames(30);
    game.picture("farm-seeds-tall");
    sweep(game, {seedTile("pumpkin")});
    panel.tooltip()->pointAt(panel.globalToLocal({400, 500}));
    EXPECT_NEAR(game.waitFor("TooltipMapBg").getBounds(panel.stage()).right(), 420, 1);
    game.player().release();

    // A lesson keeps the panel open.
    panel.lockTooltip(true);
    game.field().setSelected(nullptr);
    EXPECT_TRUE(game.find("FieldMenu"));
}

TEST(FarmPanels, ATapOnABedThatIsDugFinishesItAndOpensNoSeedsForAnother) {
    FarmGame game(FarmGame::Outside);
    game.build("crop1", 2);
    game.build("crop2");
    game.startBuilding("crop3");
    game.enter();
    game.skipTime(60);
    game.waitUntil("the bed is dug", [] { return FarmGame::object("crop3")->isJobFinished(); });
    game.tapObject("crop3");
    EXPECT_FALSE(game.find("FieldMenu"));
    game.waitUntil("the bed is there", [] { return !FarmGame::object("crop3")->isBusy(); });
}

TEST(FarmPanels, TheSeedsGoWhenTheCameraLeadsToAnotherBuilding) {
    FarmGame game(FarmGame::Outside);
    enterWithThreeBeds(game);
    game.tapObject("crop1");
    game.waitFor("FieldMenu");
    const auto barn = std::dynamic_pointer_cast<farm::BuildingBase>(FarmGame::object("barn"));
    FarmGame::state().animations().add(make<farm::UpgradeOfferTileScanario>(barn));
    game.waitUntilGone("FieldMenu");
}

TEST(FarmPanels, ADialogOrLeavingTheFarmEndsADragButAnAnnouncementWaits) {
    FarmGame game(FarmGame::Outside);
    enterWithThreeBeds(game);
    game.tapObject("crop1");
    game.player().seconds(1);
    sweep(game, {seedTile("wheat")});
    game.reachLevel(2);
    game.player().seconds(1);
    EXPECT_FALSE(hasDefaultTool());
    EXPECT_FALSE(FarmGame::dialogs().currentWindow());
    game.player().release();
    game.waitFor("MetaFarmLevelUp");
    FarmGame::dialogs().closeAll(true);
    game.player().seconds(1);

    sweep(game, {seedTile("wheat"), game.onStage("crop1")});
    announceDialog(shell::DialogEvent::CREATE_DIALOG, "AnyDialog");
    game.player().moveMouse({game.onStage("crop2").x, game.onStage("crop2").y});
    game.player().release();
    EXPECT_EQ(contractsOf("crop2"), 0U);

    sweep(game, {seedTile("wheat"), game.onStage("crop2")});
    game.leave();
    game.player().release();
    EXPECT_FALSE(widgets::CursorToolController::getInstance().cursor());
    EXPECT_FALSE(game.find("MetagameMenu"));
}

TEST(FarmPanels, ASpeechAndTheStyleChooserWaitUntilThePlayerHasSown) {
    FarmGame game(FarmGame::Outside);
    game.reachLevel(2);
    enterWithThreeBeds(game);
    game.startBuilding("bench");
    game.tapObject("crop1");
    game.player().seconds(1);
    game.allowSpeeches();
    sweep(game, {seedTile("wheat"), game.onStage("crop1")});
    game.skipTime(100);
    player::TriggerManager::getInstance().dispatchTrigger("taskCreated", "clear_bed");
    game.player().seconds(1);
    sweep(game, {game.onStage("crop2")});
    EXPECT_EQ(contractsOf("crop2"), 1U);
    game.player().release();
    game.tap("MetaSpeak.ButtonSkip");
    game.waitFor("MetagameBuildStylesMenu.ButtonDone");
}

TEST(FarmPanels, AnIdlePlayerIsShownHowToHarvest) {
    FarmGame game(FarmGame::Outside);
    game.reachLevel(4);
    game.build("gtree1", 2);
    game.give("water", 10);
    game.enter();
    game.tapObject("gtree1");
    game.tap("ButtonWater");
    game.skipTime(301);
    game.tapObject("gtree1");
    display::DisplayObject& basket = game.waitFor("BasketIcon");
    EXPECT_FALSE(game.find("SickleIcon"));

    game.waitUntil("the hand carries the basket", [&] { return basket.alpha() < 1; });
    game.player().seconds(0.4);
    game.picture("farm-basket-hint");

    // A tap takes the basket too, and the next touch uses it, unless a dialog comes between.
    game.tap("BasketIcon");
    EXPECT_FALSE(game.find("BasketIcon"));
    announceDialog(shell::DialogEvent::CREATE_DIALOG, "AnyDialog");
    game.tapObject("gtree1");
    const Point icon = middleOnStage(game.waitFor("BasketIcon"));
    sweep(game, {icon, icon + Point{0, 8}});  // a tap may slip
    game.player().release();
    sweep(game, {game.onStage("gtree1"), game.onStage("gtree1") + Point{0, 5}});
    game.player().release();
    EXPECT_TRUE(hasDefaultTool());
    EXPECT_FLOAT_EQ(basket.alpha(), 1);
    EXPECT_EQ(inStorage("apple"), 3);
}

TEST(FarmPanels, AFactoryListsTheRecipesOfAllItsLevelsAndFiltersThemByTabs) {
    FarmGame game(FarmGame::Outside);
    game.reachLevel(2);
    game.build("kitchen");
    game.enter();
    const auto host = make<FactoryPanelHost>();
    host->setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    host->setTemplates({.socialLandscape = "KitFactoryPanel"});
    game.show(host);
    farm::MatagameFactoryPanel& panel = *host->panel;
    panel.addEventListener(panel.FIELD_TOOL_SELECTED, {host.get(), &FactoryPanelHost::onToolSelected});
    panel.show(game.object("kitchen"));

    EXPECT_EQ(panel.getContractTile("pancakes")->needFarmLevel, 3);
    EXPECT_EQ(panel.getContractTile("apple_pie")->needLevel, 2);
    EXPECT_EQ(panel.getContractTile("honey_cake")->needLevel, 3);
    EXPECT_FALSE(game.find("ButtonNext"));
    game.tapAt(middleOnStage(*panel.getContractTile("pancakes")));
    game.tapAt(middleOnStage(*panel.getContractTile("bread")));
    EXPECT_EQ(host->taken, std::vector<std::string>{"bread"});
    EXPECT_TRUE(hasDefaultTool());

    game.tap("ButtonTab_2");
    EXPECT_EQ(panel.containerItems().tiles().size(), 3U) << "two pies and a cake";
    game.picture("farm-recipes-tab");
    game.tap("ButtonTab_2");
    EXPECT_EQ(panel.containerItems().tiles().size(), 6U);
    host->removeFromParent(true);
}

TEST(FarmPanels, TheStorageGaugeTurnsRedAsItFills) {
    FarmGame game;
    auto& gauge = dynamic_cast<farm::MatagameInventoryPanel&>(*farm::MetagameTopMenu::instance()->getPanel("wheat"));
    ASSERT_EQ(game.user().inventorySize(), 30);
    for (const auto& [places, color] : {std::pair{9, "Green"}, {10, "Yellow"}, {19, "Orange"}, {28, "Red"}}) {
        game.give("wheat", places - game.user().inventory().getTotalPlacesTaken());
        farm::MetagameTopMenu::instance()->hideAll();
        gauge.showInstatly(0);
        EXPECT_TRUE(game.find(std::string("StorageProgressBar") + color)) << places;
    }
    game.player().seconds(0.6);
    game.picture("farm-gauge");
}

TEST(FarmMenu, ShowsTheBalancesAndFitsEveryWindow) {
    FarmGame game(FarmGame::Outside);
    game.give("farmStars", 12);
    game.enter();
    EXPECT_EQ(game.textAt("PanelStars.tfCount"), std::to_string(game.user().farmStars()));
    game.give("farmMoney", 7);
    EXPECT_EQ(game.textAt("PanelFarmCoins.tfCount"), std::to_string(game.user().farmMoney()));

    EXPECT_FALSE(game.find("ButtonBarn"));
    game.build("barn", 2);
    EXPECT_EQ(game.textAt("ButtonBarn.tfCount"), std::to_string(game.user().inventory().getTotalPlacesTaken()) + "/" +
                                                     std::to_string(game.user().inventorySize()));
    game.picture("farm-menu");
    EXPECT_THAT(ui::inspectScreen(farmMenu()), IsEmpty());
    game.resize(420, 640);
    game.picture("farm-menu-tall");
    EXPECT_THAT(ui::inspectScreen(farmMenu()), IsEmpty());

    // The top menu's panels cover those of the menu.
    farm::MetagameTopMenu& top = *farm::MetagameTopMenu::instance();
    EXPECT_EQ(middleOnStage(*top.getPanel("farmStars")), middleOnStage(farmMenu().getStarsPanel()));
    EXPECT_EQ(middleOnStage(*top.getPanel("xp")), middleOnStage(farmMenu().getResourcesPanel().getLevelPanel()));
    EXPECT_EQ(top.getPanel("wheat"), top.getPanel("inventorySize"));
    EXPECT_FALSE(top.getPanel("wand"));

    EXPECT_THAT(ui::checkBindingsInEveryVariant(farmMenu()), IsEmpty());
    game.tap("BtnBack.ButtonBack");
    game.waitUntil("the first level has begun", [] { return !farm::BuilderState::instance(); });
}

TEST(FarmMenu, AnElementShowsAgainWhenNobodyHidesItAndItsOwnRuleAllowsIt) {
    FarmGame game;
    MetagameMenu& menu = farmMenu();
    Hold bottomPanel = MetagameMenu::makeRoomForBottomPanel();
    announceDialog(shell::DialogEvent::OPEN_DIALOG, farm::META_MAIN_DIALOG.id);
    game.resize(420, 640);
    EXPECT_EQ(menu.getStarsPanel().alpha(), 0);
    EXPECT_FALSE(menu.getStarsPanel().touchable);

    announceDialog(shell::DialogEvent::CLOSE_DIALOG, farm::META_MAIN_DIALOG.id);
    EXPECT_EQ(menu.getStarsPanel().alpha(), 1);
    EXPECT_EQ(menu.getButtonMain().alpha(), 0);
    EXPECT_FALSE(game.find("ButtonBarn"));
    EXPECT_FALSE(game.find("FieldMenu"));
    bottomPanel.release();
    EXPECT_EQ(menu.getButtonMain().alpha(), 1);

    game.state().hideUI();
    announceDialog(shell::DialogEvent::CLOSE_DIALOG, "AnyDialog");
    EXPECT_FALSE(menu.visible());
}

TEST(FarmMenu, TheWayBackPulsesForAnIdlePlayerUnlessAnArrowIsShown) {
    FarmGame game(FarmGame::Outside);
    game.reachLevel(10);  // where the tasks button has no arrow
    game.enter();
    display::DisplayObject& back = game.waitFor("BtnBack.ButtonBack");
    game.tapCell({17, 17});  // nothing stands there
    game.player().seconds(9);
    EXPECT_FLOAT_EQ(back.scale(), 1);
    game.waitUntil("the button pulses", [&] { return back.scale() > 1.1F; }, 3);

    player::M3Repository::getInstance().eventDispatcher().dispatchEvent(
        player::UIEvent(player::UIEvent::SHOW_RETURN_ARROW));
    game.player().seconds(0.7);
    EXPECT_TRUE(game.find("BtnBack.animation_BigRedArrow"));
    EXPECT_FLOAT_EQ(back.scale(), 1);
    announceDialog(shell::DialogEvent::CLOSE_DIALOG, "AnyDialog");  // the one that has sent the player there
    EXPECT_TRUE(game.find("BtnBack.animation_BigRedArrow"));
    announceDialog(shell::DialogEvent::OPEN_DIALOG, "AnyDialog");
    EXPECT_FALSE(game.find("BtnBack.animation_BigRedArrow"));
}

TEST(FarmMenu, HearsNothingOfABoxThatNoDialogRequestHasOpened) {
    FarmGame game;
    context::AppContext::get<player::IStandInScreen>().show("Log in", "Allow it?", {});
    game.tap("StandInDialog.PopupCanvas.ButtonAccept");
    game.waitUntilGone("StandInDialog");
}

TEST(StyleChooser, TheFirstStyleIsFreeAndEachFurtherOneIsPaidOnce) {
    FarmGame game(FarmGame::Outside);
    game.give("farmMoney", 500);
    enterWithABench(game);
    EXPECT_FALSE(game.find("MetagameBuildStylesMenu.ButtonCancel"));
    EXPECT_FALSE(game.find("BuildStylePrice"));
    EXPECT_FALSE(game.find("MetagameMenu"));
    const int money = game.user().farmMoney();
    const auto close = [&](const std::string& button) {
        game.tap("MetagameBuildStylesMenu." + button);
        game.waitUntilGone("MetagameBuildStylesMenu");
        game.player().seconds(3);
    };
    const auto openAndPick = [&](size_t index) {
        game.tapObject("bench");
        game.waitFor("PanelBuildings");
        game.player().seconds(1);
        pickStyle(game, index);
    };
    game.pan(game.onStage("bench"), middleOnStage(game.waitFor("MetagameBuildStylesMenu.ButtonDone")));
    game.tap("MetagameBuildStylesMenu.ButtonDone");
    game.tapAgain(0.6);
    game.player().seconds(3);
    EXPECT_FALSE(game.find("MetagameBuildStylesMenu")) << "A double click has opened it again";
    EXPECT_EQ(benchStyle(), "bench_wood");
    EXPECT_TRUE(game.find("MetagameMenu"));

    openAndPick(1);
    EXPECT_EQ(benchStyle(), "bench_stone");
    game.picture("farm-styles");
    game.resize(420, 640);
    game.picture("farm-styles-tall");
    close("ButtonCancel");
    EXPECT_EQ(benchStyle(), "bench_wood");
    EXPECT_EQ(game.user().farmMoney(), money);

    for (int visit = 0; visit < 2; ++visit) {
        openAndPick(1);
        close("ButtonDone");
        EXPECT_EQ(game.user().farmMoney(), money - farm::MatagameStylesPanel::stylePrice());
    }
    game.restart();
    EXPECT_EQ(benchStyle(), "bench_stone");
    EXPECT_EQ(game.object("bench")->data().params.styles.size(), 2U);
}

TEST(StyleChooser, SaysWhenAStyleIsTooExpensive) {
    FarmGame game(FarmGame::Outside);
    enterWithABench(game);
    game.tap("MetagameBuildStylesMenu.ButtonDone");
    game.waitUntilGone("MetagameBuildStylesMenu");
    game.player().seconds(3);
    ASSERT_LT(game.user().farmMoney(), farm::MatagameStylesPanel::stylePrice());
    game.tapObject("bench");
    game.waitFor("PanelBuildings");
    game.player().seconds(1);
    pickStyle(game, 1);
    game.tap("MetagameBuildStylesMenu.ButtonDone");
    game.waitFor("UIMessage");
    game.picture("farm-style-too-expensive");
    EXPECT_TRUE(game.find("MetagameBuildStylesMenu.ButtonCancel"));
}

TEST(StyleChooser, ComesBackAfterTheConnectionDialogAndLeavesNoLock) {
    FarmGame game(FarmGame::Outside);
    enterWithABench(game);
    player::ConnectDialog::showIfOffline({});
    game.waitUntilGone("PanelBuildings");
    game.player().seconds(1);
    game.dialogs().closeWindow(player::CONNECT_DIALOG.id);
    game.waitFor("PanelBuildings");

    EXPECT_TRUE(game.dialogs().lockedShow());
    game.leave();
    EXPECT_FALSE(game.dialogs().lockedShow());
}

TEST(FarmTools, AnObjectMovesOnlyToAFreePlaceAndReturnsUnlessConfirmed) {
    FarmGame game(FarmGame::Outside);
    enterWithThreeBeds(game);
    const Ref<farm::BuildingBase> bed = game.object("crop1");
    const auto liftAndDragTo = [&](Point iso) {
        game.field().setTool(make<farm::SelectTool>(make<farm::SelectToolUI>()));
        EXPECT_FALSE(game.find("ButtonMove"));
        game.tapObject("crop1");
        const Point from = game.onStage("crop1");
        game.tap("ButtonMove");
        sweep(game, {from, game.onStage(iso)});
        game.player().release();
    };
    const auto place = [&] { return Point{bed->isoX, bed->isoY}; };

    liftAndDragTo({20.2F, 22.7F});
    EXPECT_EQ(place(), (Point{21, 23}));
    game.picture("farm-move");
    game.tap("ButtonOk");
    EXPECT_FALSE(hasDefaultTool());
    game.tap("ButtonRotate");
    game.tap("ButtonCancel");
    EXPECT_EQ(place(), (Point{23, 23}));
    EXPECT_FALSE(bed->rotated());

    liftAndDragTo({26.5F, 26.5F});
    game.tap("ButtonOk");
    EXPECT_TRUE(hasDefaultTool());
    EXPECT_EQ(game.field().getObjectAt({27.5F, 27.5F}), bed);
}

}  // namespace game::test
