// The farm's building, storage, lack-of and level dialogs, by touches on the real farm.

#include <gmock/gmock.h>

#include "dialogs/farm/common/DovizudivResourceTooltip.h"
#include "dialogs/farm/common/DovizudivUpgradeDescriptionHelper.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/field/overlays/DovizudivInactiveHint.h"
#include "net/ApiConnector.h"
#include "player/M3Repository.h"
#include "player/ads/StandInAdsSdk.h"
#include "player/ads/VideoAdManager.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/RewardManager.h"
#include "player/user/User.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/ui/inspectScreen.h"
#include "ui/scroll/UIGridScrollController.h"

namespace game::test {
namespace {

using player::openDialog;

// The game starts off the farm, so a test can first set up goods, money, levels and buildings by
// commands and then call enter() itself. Dialogs are checked through the texts and elements that a
// player would see, and the user's data is compared before and after.
class FarmDialogs : public testing::Test {
protected:
    // A target for callbacks and event listeners alike: both methods raise the same number, so a
    // test can prove that something ran exactly once or not at all. It derives from Object because
    // callbacks are bound to a Ref of it.
    struct Counter : Object {
        void count() { ++calls; }
        void hear(events::Event& /*event*/) { ++calls; }
        int calls = 0;
    };

    static int coins() { return player::User::instance().currency().coins; }
    static int owned(std::string_view item) { return FarmGame::user().inventory().getCountName(item); }
    static bool isOpen(std::string_view id) { return FarmGame::dialogs().isWindowOpened(id); }

    // The order of the two conditions matters: getWindow(id) is dereferenced only once isOpen(id)
    // holds. After that the window itself must also report that it is opened, so touches and
    // layout checks don't come too early.
    void waitUntilOpen(std::string_view id) {
        game.waitUntil(id, [&] { return isOpen(id) && game.dialogs().getWindow(id)->opened(); }, 5);
    }
    // The dialog must still be open here, because its window is dereferenced. The picture is taken
    // before the check, so there is one to look at when inspectScreen() reports something, and the
    // test goes on after such a failure.
    void inspect(std::string_view id, std::string_view shot) {
        game.player().seconds(0.3);
        game.picture(shot);
        EXPECT_THAT(ui::inspectScreen(*game.dialogs().getWindow(id)), testing::IsEmpty());
    }
    /// Asks for so many goods, as an action of the player does.
    void require(const char* good, int count) {
        // A cost is an item with a negative amount: require("wheat", 10) asks with q = -10.
        // FarmGame::giveCosts() reads the same sign convention.
        Value cost = Value::map({{"item", good}, {"q", -count}});
        const player::RewardData action(
            Value::map({{"create", Value::list({Value::map({{"items", Value::list({cost})}})})}}));
        const auto check = make<player::RewardRequirementCheckParams>();
        // The counter stands for the player's action. It stays at 0 while goods are lacking and
        // rises when the check lets the action go on.
        check->successCallback = {counter.get(), &Counter::count};
        player::RewardManager::getInstance().checkRewardRequirements(action, "create", check);
        // The count has to be higher than what the player owns, since this waits for the dialog
        // that reports the lack.
        waitUntilOpen(player::NO_RESOURCES_DIALOG.id);
    }

    FarmGame game{FarmGame::Outside};
    Ref<Counter> counter = make<Counter>();
};

TEST_F(FarmDialogs, missingGoodsAreBoughtOnceAndTheActionGoesOn) {
    // Giving the difference sets the stock to exactly 7, whatever a new player starts with; a
    // negative difference takes goods away. The request for 10 below then lacks 3.
    game.give("wheat", 7 - owned("wheat"));
    game.give("coins", 100);
    game.enter();
    require("wheat", 10);
    // Closing the dialog without buying must drop the action, so the callback hasn't run when the
    // same request is made again.
    game.tap("PopupCanvas.ButtonClose");
    game.waitUntilGone(player::NO_RESOURCES_DIALOG.id);
    EXPECT_EQ(counter->calls, 0);

    require("wheat", 10);
    EXPECT_EQ(game.textAt("SaleItemBack_1.tfCount"), "3");
    game.tap("SaleItemBack_1");
    EXPECT_EQ(game.textAt("PopupNoResources.tfName"), "Wheat");
    EXPECT_THAT(game.textAt("PopupNoResources.tfDescr"), testing::HasSubstr("Comes from: ")) << "the farm has no bed";
    inspect(player::NO_RESOURCES_DIALOG.id, "resource-tooltip");
    // The price is read from the button while the dialog is still open, so the expected balance
    // follows the configured price and not a number written here.
    const int coinsAfter = coins() - std::stoi(game.textAt("PopupCanvas.ButtonBuy.tfPrice"));
    // The button is triggered directly, twice in a row with no frames run by the test between, as
    // in a very fast double tap. A second purchase would show as 13 wheat, a doubled price or a
    // second call of the callback.
    auto& buy = dynamic_cast<ui::UIElement&>(game.waitFor("PopupCanvas.ButtonBuy"));
    buy.triggered();
    buy.triggered();
    game.waitUntilGone(player::NO_RESOURCES_DIALOG.id, 1.5);
    EXPECT_EQ(owned("wheat"), 10);
    EXPECT_EQ(coins(), coinsAfter);
    EXPECT_EQ(counter->calls, 1);

    // Asking for two more than the stock makes the lack exactly 2, however much water there is at
    // this point.
    require("water", owned("water") + 2);
    EXPECT_TRUE(game.textAt("PopupNoResources.tfDescr.tfCount").starts_with("The well"));
    inspect(player::NO_RESOURCES_DIALOG.id, "missing-water");
}

TEST_F(FarmDialogs, theTooltipOfEachGoodThatTheFarmCannotMakeYetFits) {
    game.enter();
    ui::switchLanguage(game.player(), "ru");  // its names are longer
    for (const farm::BuildingDO* good :
         FarmGame::config().buildingInfo.getAllWithType(farm::EntityType::TYPE_RESOURCE)) {
        // Each tooltip is shown on its own and removed at the end of the round, so a picture never
        // holds two of them. The good's name goes into the failure message and the picture's name,
        // which tells the rounds apart.
        const auto tooltip = make<dialogs::DovizudivResourceTooltip>(*good);
        game.show(tooltip, {475, 400});
        EXPECT_THAT(ui::inspectScreen(*tooltip), testing::IsEmpty()) << good->name;
        game.picture("tooltip-" + good->name);
        tooltip->removeFromParent(true);
    }
}

TEST_F(FarmDialogs, whatIsInTheWayIsClearedAndNotBuilt) {
    game.enter();
    // Only the first pair is spelled out: the list's element type is deduced from it, and the
    // other braces convert to that type. Removing std::pair there would break the loop.
    for (const auto& [tag, label] :
         {std::pair{"crop1", "Clear"}, {"fallen_tree", "Clear"}, {"boulder", "Clear"}, {"barn", "Build"}}) {
        openDialog(farm::BUILD_BUY_DIALOG, make<farm::MetagameBuildingDialogParams>(game.object(tag)));
        waitUntilOpen(farm::BUILD_BUY_DIALOG.id);
        EXPECT_EQ(game.textAt("PopupBuildBuy.ButtonBuild.tfLabel"), label) << tag;
        inspect(farm::BUILD_BUY_DIALOG.id, std::string("build-") + tag);
        // Every round opens the same dialog id. If the old window were still there,
        // waitUntilOpen() would be content with it at once and the label of the previous object
        // would be read.
        FarmGame::dialogs().closeAll();
        game.waitUntilGone(farm::BUILD_BUY_DIALOG.id, 2);
    }
}

TEST_F(FarmDialogs, aBuildingIsPaidForAndSpedUp) {
    game.build("barn");
    game.reachLevel(3);
    // Sets the farm money to exactly 50, half of the 100 that the upgrade costs. The 50 given
    // later then cover it, and paying leaves 0.
    game.give("farmMoney", 50 - game.user().farmMoney());
    game.give("coins", 500);
    game.enter();
    game.object("barn")->uiUpgradeClick();
    waitUntilOpen(farm::BUILD_BUY_DIALOG.id);
    EXPECT_EQ(game.textAt("BlockGetCoins.tfCount"), "50/100");
    EXPECT_TRUE(game.find("BlockGetCoins.ButtonBuy"));
    EXPECT_FALSE(game.find("BlockGetStars"));
    EXPECT_EQ(game.textAt("PopupBuildBuy.tfDescr.tfDescr"), "More room in the storage: +25");
    // ButtonBuild.active is present while money is lacking and absent once the cost is covered.
    // The button reacts to a tap in both states: here it leads to the lack-of-money dialog, later
    // it starts the upgrade.
    EXPECT_TRUE(game.find("ButtonBuild.active"));
    inspect(farm::BUILD_BUY_DIALOG.id, "build-buy-money");
    game.tap("ButtonBuild");
    waitUntilOpen(player::LACKS_MONEY_DIALOG.id);
    game.tap("PopupLacksMoney.ButtonClose");

    // The building dialog has stayed open underneath and has to notice the new money by itself;
    // the check icon shows that it did.
    game.give("farmMoney", 50);
    game.waitFor("BlockGetCoins.CheckIconSelected", 2);
    EXPECT_FALSE(game.find("ButtonBuild.active"));
    game.tap("ButtonBuild");
    game.waitUntil("the upgrade runs", [&] { return game.object("barn")->isUpgrading(); });
    EXPECT_EQ(game.user().farmMoney(), 0);

    // The storage leads to the speed-up, and closes with it.
    openDialog(farm::STORAGE_DIALOG, nullptr, {.top = true});
    game.tap("PopupMetagameStorage.ButtonUpgrade");
    waitUntilOpen(farm::BUILD_BOOST_DIALOG.id);
    const int coinsAfter = coins() - std::stoi(game.textAt("PopupBuildBoost.ButtonBuy.tfPrice"));
    game.tap("PopupBuildBoost.ButtonBuy");
    game.waitUntilGone(farm::STORAGE_DIALOG.id, 3);
    EXPECT_TRUE(game.object("barn")->isJobFinished());
    EXPECT_EQ(coins(), coinsAfter);
}

TEST_F(FarmDialogs, aBoosterFinishesTheWellsWaterAndClosesBothDialogs) {
    constexpr const char* BOOSTER = "contract_booster_4_hours";
    game.build("well", 2);
    // Leaves exactly one booster, so a count of 0 at the end proves that it was used, and used
    // once.
    game.give(BOOSTER, 1 - owned(BOOSTER));
    game.enter();
    const auto well = game.object<farm::FactoryBase>("well");
    // A contract that has already run out would leave nothing to speed up, and the last check
    // would hold without any booster. It is therefore finished before the dialog opens.
    if (well->isContractFinished(0)) {
        well->finishContract(0);
        game.player().seconds(3);
    }
    game.tapObject("well");
    waitUntilOpen(farm::WELL_DIALOG.id);
    EXPECT_EQ(game.textAt("MetaWell.tfCount.tfCount"), "x10");
    // With a booster in stock, the dialog offers that booster in place of the purchase.
    EXPECT_FALSE(game.find("Boost.ButtonBuy"));
    inspect(farm::WELL_DIALOG.id, "well-booster");
    game.tap("Boost.ButtonBuyBooster");
    game.tap("PopupBoostContract.ButtonBooster");
    // No current window at all means that the well's dialog has closed too, and not just the
    // booster's on top of it.
    game.waitUntil("both have closed", [] { return !FarmGame::dialogs().currentWindow(); }, 3);
    EXPECT_EQ(owned(BOOSTER), 0);
    EXPECT_TRUE(well->isContractFinished(0));
}

TEST_F(FarmDialogs, theLastBoosterIsUsedForOneBuildingWhileTheServerIsSlow) {
    constexpr const char* BOOSTER = "build_booster_4_hours";
    game.startBuilding("barn");
    game.startBuilding("market");
    game.give(BOOSTER, 1 - owned(BOOSTER));
    game.enter();
    net::ApiConnector::getInstance().leaveJuggler();
    // Two buildings compete for one booster, and the test runs no frames between the calls. The
    // second has to be turned down straight away, without waiting for the first to be settled.
    EXPECT_TRUE(game.object("barn")->useBoostBuild(BOOSTER));
    EXPECT_FALSE(game.object("market")->useBoostBuild(BOOSTER));
    net::ApiConnector::getInstance().setup();
    game.player().seconds(1);
    EXPECT_EQ(owned(BOOSTER), 0);
}

TEST_F(FarmDialogs, theStorageSellsAndAlwaysLiftsItsWaitScreen) {
    game.build("barn");
    // Empties the storage by giving each item's amount negated, so the tiles depend only on the
    // goods given below.
    for (const farm::FarmInventoryItem& item : game.user().inventory().allItems()) {
        game.give(item.info->name, -item.q);
    }
    for (const char* const name : {"carrot", "apple", "egg", "flour", "bread", "water"}) {
        game.give(name, 2);
    }
    game.give("wheat", 5);
    game.enter();
    openDialog(farm::STORAGE_DIALOG);
    waitUntilOpen(farm::STORAGE_DIALOG.id);
    auto& grid = dynamic_cast<ui::UIGridScrollController&>(game.waitFor("PopupCanvas.ContainerItems"));
    // The number of tiles doesn't follow the number of goods: there are 7 kinds now and 6 after
    // the wheat is sold, with 15 tiles both times. Wheat comes first although it was given last.
    EXPECT_EQ(grid.tiles().size(), 15);
    EXPECT_EQ(grid.tiles().front()->asDisplayObject().name(), "wheat");

    game.tap("ContainerItems.water");
    EXPECT_FALSE(game.find("StorageTooltip")) << "Water isn't sold before the well is at its best";
    // A tap on a good toggles its tooltip: the first opens it, the second closes it and the third
    // opens it again.
    game.tap("ContainerItems.wheat");
    game.tap("ContainerItems.wheat");
    EXPECT_FALSE(game.find("StorageTooltip"));
    game.tap("ContainerItems.wheat");
    EXPECT_EQ(game.textAt("StorageTooltip.tfCount"), "2");
    // Five steps up from 2 would make 7, but the count stops at the 5 that the player owns.
    for (int i = 0; i < 5; ++i) {
        game.tap("ButtonPlus");
    }
    EXPECT_EQ(game.textAt("StorageTooltip.tfCount"), "5");
    inspect(farm::STORAGE_DIALOG.id, "storage-tooltip");
    // The price is read after the count was raised, so it covers all 5. Selling them all is also
    // what makes the wheat's tile disappear.
    const int moneyAfter = game.user().farmMoney() + std::stoi(game.textAt("ButtonSell.tfPrice"));
    game.tap("ButtonSell");
    game.waitUntilGone("ContainerItems.wheat", 5);
    EXPECT_EQ(game.user().farmMoney(), moneyAfter);
    EXPECT_EQ(grid.tiles().size(), 15);
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());

    // The window turns before the answer, which closes the tooltip.
    game.tap("ContainerItems.egg");
    // Triggered directly so that the resize follows at once, with the sale still under way. One of
    // the two eggs is sold and one stays.
    dynamic_cast<ui::UIElement&>(game.waitFor("ButtonSell")).triggered();
    game.resize(360, 640);
    game.waitUntil("the sale is over", [] { return owned("egg") == 1 && !FarmGame::dialogs().isWaitViewVisible(); }, 5);

    game.tap("ContainerItems.apple");
    inspect(farm::STORAGE_DIALOG.id, "storage-tooltip-portrait");
    dynamic_cast<ui::UIElement&>(game.waitFor("ButtonSell")).triggered();
    // This time the whole dialog goes away during the sale. Nobody is left to show the result, yet
    // the wait screen must still be lifted, or it would block the game.
    game.dialogs().closeWindow(farm::STORAGE_DIALOG.id);
    game.waitUntil("the wait screen is gone", [] { return !FarmGame::dialogs().isWaitViewVisible(); }, 5);
}

TEST_F(FarmDialogs, aFullStorageAlwaysSaysThatGoodsCanBeSold) {
    openDialog(player::FULL_STORAGE_DIALOG);  // as with the last barn, it offers no upgrade
    waitUntilOpen(player::FULL_STORAGE_DIALOG.id);
    EXPECT_FALSE(game.find("PopupFullStorage.ButtonUpgrade"));
    EXPECT_THAT(game.textAt("PopupFullStorage.tfDescr.tfDescr"), testing::HasSubstr("Sell"));
}

TEST_F(FarmDialogs, aFullStorageIsEnlargedOnceForCoins) {
    game.build("barn");
    game.give("coins", 200);
    game.enter();
    const int sizeBefore = game.user().inventorySize();
    const int coinsBefore = coins();
    openDialog(player::FULL_STORAGE_DIALOG);
    waitUntilOpen(player::FULL_STORAGE_DIALOG.id);
    inspect(player::FULL_STORAGE_DIALOG.id, "full-storage-upgrade");
    EXPECT_TRUE(game.find("PopupFullStorage.ButtonUpgrade"));
    auto& enlarge = dynamic_cast<ui::UIElement&>(game.waitFor("PopupCanvas.ButtonBuy"));
    // As with the missing goods, two triggers in a row must count as one: 15 more places and not
    // 30, for 50 coins and not 100.
    enlarge.triggered();
    enlarge.triggered();
    game.waitUntilGone(player::FULL_STORAGE_DIALOG.id, 2);
    EXPECT_EQ(game.user().inventorySize(), sizeBefore + 15);
    EXPECT_EQ(coins(), coinsBefore - 50);
}

TEST_F(FarmDialogs, aNewLevelIsAnnouncedAndThenItsPresent) {
    game.enter();
    // The level is reached after enter(), unlike in the other tests, because the announcement
    // needs the farm to open on.
    game.reachLevel(2);
    waitUntilOpen(farm::FARM_LEVEL_UP_DIALOG.id);
    EXPECT_FALSE(isOpen(farm::FARM_LEVEL_REWARD_DIALOG.id));
    // This tap in the corner dismisses the announcement. Only then does the dialog with the
    // present come, whose button is tapped next.
    game.tapAt({5, 5});
    game.tap("MetaFarmLevelReward.ButtonGo");
    game.waitUntilGone(farm::FARM_LEVEL_REWARD_DIALOG.id, 10);
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
}

TEST_F(FarmDialogs, theLevelBarShowsThePresentsOnTheWayAlsoAfterATurn) {
    game.reachLevel(5);
    game.give("xp", 320);
    openDialog(farm::FARM_LEVEL_DIALOG);
    waitUntilOpen(farm::FARM_LEVEL_DIALOG.id);
    // The same dialog stays open through both sizes, first landscape and then portrait, so the
    // second round checks that a rebuilt layout keeps its progress, presents and check icons.
    for (const int width : {950, 360}) {
        game.resize(width, 640);
        EXPECT_EQ(game.textAt("tfProgressCount.tfProgressCount"), "320 / 800");
        // The bar is 34 wide when empty and 498 when full. With 320 of 800 the share is 0.4, which
        // makes 0.4 * 464 + 34 = 219.6, give or take 1.
        EXPECT_NEAR(game.waitFor("ProgressBarGreen").width(), 0.4 * (498 - 34) + 34, 1);
        for (const char* const shown : {"GiftLevel_1", "GiftLevel_3", "GiftLevel_4", "CheckIcon_1"}) {
            EXPECT_TRUE(game.find(shown)) << shown;
        }
        for (const char* const hidden : {"GiftLevel_2", "CheckIcon_2", "CheckIcon_3", "CheckIcon_4"}) {
            EXPECT_FALSE(game.find(hidden)) << hidden;
        }
    }
    inspect(farm::FARM_LEVEL_DIALOG.id, "farm-level-5");
}

TEST_F(FarmDialogs, theFarmMoneyShopSellsAPackForCoins) {
    game.openStore();
    const int moneyBefore = game.user().farmMoney();
    const int coinsBefore = coins();
    openDialog(farm::FARM_COINS_DIALOG);
    waitUntilOpen(farm::FARM_COINS_DIALOG.id);
    EXPECT_LT(game.waitFor("farm_money_1").x(), game.waitFor("farm_money_2").x());
    // Despite its name, tfPackPrice holds the farm money that the pack contains. The purchase
    // below brings these 500 and costs 90 coins.
    EXPECT_EQ(game.textAt("farm_money_2.tfPackPrice"), "500");
    game.tap("farm_money_2.ButtonBuy");
    game.waitUntilGone(farm::FARM_COINS_DIALOG.id, 5);
    EXPECT_EQ(game.user().farmMoney(), moneyBefore + 500);
    EXPECT_EQ(coins(), coinsBefore - 90);
}

TEST_F(FarmDialogs, theStarsDialogsCloseByATapAndLeadToTheFirstLevel) {
    game.enter();
    openDialog(farm::HINT_STARS_DIALOG);
    waitUntilOpen(farm::HINT_STARS_DIALOG.id);
    // The tap goes to a bare point of the stage, since this hint needs no button to close.
    game.tapAt({475, 200});
    game.waitUntilGone(farm::HINT_STARS_DIALOG.id, 2);

    openDialog(player::LACKS_STARS_DIALOG);
    game.tap("PopupLacksStars.ButtonBack");
    game.waitUntil("the farm is left", [] { return !farm::BuilderState::instance(); });
    EXPECT_EQ(player::M3Repository::getInstance().selectedLevel, "lvl1");
}

TEST_F(FarmDialogs, choosingAFarmRunsOnlyItsCallback) {
    const auto farms = make<farm::DovizudivMetaSyncDialogParams>();
    const auto other = make<Counter>();
    farms->progressThis = Value::map({{"xp", 55}, {"farmLevel", 2}});
    farms->progressCloud = Value::map({{"xp", 5}, {"farmLevel", game.config().farmLevels.maxLevel().level - 1}});
    // The two callbacks that must not run share one counter, so a single 0 at the end rules out
    // both.
    farms->onProgressThis = farms->onCancel = {other.get(), &Counter::count};
    farms->onProgressCloud = {counter.get(), &Counter::count};
    openDialog(farm::META_SYNC_DIALOG, farms);
    waitUntilOpen(farm::META_SYNC_DIALOG.id);
    game.resize(360, 640);
    EXPECT_EQ(game.textAt("BlockSync_1.tfProgressCount"), "55 / 110");
    EXPECT_EQ(game.textAt("BlockSync_2.tfProgressCount"), "");
    // The first farm has 55 of 110, half a bar. The second is so far on that it shows no count,
    // and its bar must be twice as wide although it has only 5 xp.
    EXPECT_NEAR(game.waitFor("BlockSync_1.StorageProgressBarGreen").width() * 2,
                game.waitFor("BlockSync_2.StorageProgressBarGreen").width(), 1);
    EXPECT_FALSE(game.find("ButtonBlockHelp")) << "No address is configured";
    game.tap("BlockSync_2.ButtonSync");
    game.waitUntilGone(farm::META_SYNC_DIALOG.id, 2);
    EXPECT_EQ(counter->calls, 1);
    EXPECT_EQ(other->calls, 0);
}

TEST_F(FarmDialogs, theIdleHintDragsThreeTimesAndKeepsItsLimit) {
    const auto root = make<display::Sprite>();
    game.show(root);
    // The 2 is the limit on how often the hint may be shown. After the first showing canShow() is
    // true again, after the second it stays false.
    const auto hint = make<farm::DovizudivInactiveHint>(*root, 2);
    hint->addEventListener(farm::DovizudivInactiveHint::MOVE_COMPLETE, {counter.get(), &Counter::hear});
    hint->showDragDrop({.fromPoint = {100, 100}, .toPoint = {300, 200}, .hintText = "Drag"});
    EXPECT_FALSE(hint->canShow());
    // One showing repeats the drag three times and reports each one, then removes what it had
    // added to the root.
    game.player().seconds(14);
    EXPECT_EQ(counter->calls, 3);
    EXPECT_EQ(root->numChildren(), 0);
    EXPECT_TRUE(hint->canShow());

    hint->showDragDrop({});
    // Asked to hide, the hint still completes the drag that is running. That adds one report to
    // the earlier three, and not three more.
    hint->hideInNextCycle();
    game.player().seconds(7);
    EXPECT_EQ(counter->calls, 4);
    EXPECT_FALSE(hint->canShow());
}

TEST(FarmVideos, speedAnUpgradeUpForAPlayerWithoutBoosters) {
    constexpr const char* BOOSTER = "build_booster_4_hours";
    // Declared before the game, so the server outlives it: locals are destroyed in reverse order.
    // The fixture isn't used here because its game has no server URL.
    const StandInProcess server;
    FarmGame game(FarmGame::Outside, server.url());
    game.build("barn");
    // build() has finished the first level, and this starts the next one without finishing it,
    // which leaves a running upgrade to speed up.
    game.startBuilding("barn");
    game.give(BOOSTER, -game.user().inventory().getCountName(BOOSTER));
    game.enter();
    game.waitUntil("a video is ready", [] { return player::VideoAdManager::getInstance().isAvaliable(); });
    openDialog(farm::BUILD_BOOST_DIALOG, make<farm::MetagameBuildingDialogParams>(game.object("barn")));
    // The outcome of the next video has to be set before the tap that shows it.
    dynamic_cast<player::StandInAdsSdk&>(context::AppContext::get<player::IAdsSdk>()).script.next("show", {});
    game.tap("PopupBuildBoost.ButtonVideo");
    game.waitUntilGone(farm::BUILD_BOOST_DIALOG.id, 5);
    EXPECT_TRUE(game.object("barn")->isJobFinished());
    EXPECT_EQ(game.user().inventory().getCountName(BOOSTER), 0);
}

TEST(UpgradeDescriptions, percentsAreRoundedDownButNotBelowTheirDecimalValue) {
    // As a float, 0.29 is stored slightly too low, so 100 times it is about 28.999999 and plain
    // truncation would give 28. The second case shows that 15.5 is still rounded down and not up
    // to 16.
    EXPECT_EQ(dialogs::DovizudivUpgradeDescriptionHelper::percentOf(0.29F), 29);
    EXPECT_EQ(dialogs::DovizudivUpgradeDescriptionHelper::percentOf(0.155F), 15);
}

}  // namespace
}  // namespace game::test
