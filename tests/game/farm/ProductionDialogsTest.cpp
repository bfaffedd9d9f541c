#include <gtest/gtest.h>

#include "dialogs/farm/production/AnimalTile.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/field/panels/MatagameFactoryPanel.h"
#include "farm/model/commands/BuildingCommands.h"
#include "flow/ArrowController.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "tests/game/farm/FarmGame.h"
#include "widgets/farm/CursorToolController.h"

namespace game::test {
namespace {

struct ProducingGame : FarmGame {
    ProducingGame(std::initializer_list<const char*> tags, int cowshedLevel = 0) : FarmGame(Outside) {
        reachLevel(4);
        build("cowshed", cowshedLevel);
        for (const char* const tag : tags) {
            build(tag);
        }
        enter();
        player().seconds(1);
        dialogs().closeAll();
    }

    static int stock(std::string_view item) { return user().inventory().getCountName(item); }
    static size_t queued(std::string_view tag) { return object<farm::FactoryBase>(tag)->contracts().size(); }
    static Point middleOf(display::DisplayObject& object) {
        const Rectangle box = object.getBounds(object.stage());
        return {box.x + box.width / 2, box.y + box.height / 2};
    }
    Point at(std::string_view path) { return middleOf(waitFor(path)); }
    Point recipe(std::string_view name) {
        return middleOf(*dynamic_cast<farm::MatagameFactoryPanel&>(waitFor("PopupMetagameFactory.FieldMenu"))
                             .getContractTile(name));
    }

    void open(std::string_view tag, std::string_view dialog) {
        tapObject(tag);
        waitFor(dialog);
        player().seconds(0.6);
    }
    void dragAndWait(const std::vector<Point>& path) {
        dragAlong(path);
        player().seconds(0.6);
        EXPECT_EQ(widgets::CursorToolController::getInstance().cursor(), nullptr);
    }
    void refuse(std::string_view dialog) {
        waitFor(dialog);
        dialogs().closeWindow(dialog);
        waitUntilGone(dialog);
    }
};

TEST(ProductionDialogs, aRecipeIsOrderedOnlyByADropOnAFreeSlot) {
    ProducingGame game({"windmill"});
    game.give("contract_booster_4_hours", 1);
    game.open("windmill", farm::FACTORY_DIALOG.id);
    game.player().seconds(4);
    game.picture("factory-idle-hint");
    const auto placeOf = [&](std::string_view path) {
        display::DisplayObject& object = game.waitFor(path);
        return object.getBounds(object.stage());
    };
    EXPECT_FALSE(placeOf("tfDescr").intersects(placeOf("BlockProductionIdle.tfDescr"))) << "The hint covers a text";
    const Point flour = game.recipe("flour");
    const Point queue = game.at("BlockProductionQueue");
    game.dragAndWait({flour, queue});
    game.refuse(player::NO_RESOURCES_DIALOG.id);

    game.give("wheat", 15);
    game.dragAndWait({flour, game.at("PopupCanvas.tfTitle")});
    game.dragAndWait({flour, queue, flour, queue});
    EXPECT_EQ(game.queued("windmill"), 0U);
    EXPECT_FALSE(game.find("BlockProductionActive"));

    const auto slots = static_cast<size_t>(game.object("windmill")->data().params.slotsCount);
    for (size_t i = 0; i <= slots; ++i) {
        game.dragAndWait({flour, queue});
    }
    game.picture("factory-full");
    EXPECT_EQ(game.queued("windmill"), slots);
    EXPECT_TRUE(game.find("BlockProductionActive"));
    game.waitUntil("another slot is offered", [&] {
        return game.find("tfDescr") && game.textAt("tfDescr") == services::T::text("common_factorySlotHint");
    });
    game.picture("factory-slot-hint");
    EXPECT_FALSE(placeOf("tfDescr").intersects(placeOf("Boost.ButtonBuyBooster")));

    game.give("coins", 500);
    game.tap("newSlot");
    game.player().seconds(0.6);
    game.dragAndWait({flour, queue});
    EXPECT_EQ(game.queued("windmill"), slots + 1);

    game.tap("Boost.ButtonBuyBooster");
    game.tap(std::string(farm::BOOST_CONTRACT_DIALOG.id) + ".ButtonBooster");
    game.waitUntil("the dialog has closed", [&] { return !game.dialogs().getWindow(farm::FACTORY_DIALOG.id); });
    EXPECT_TRUE(game.object<farm::FactoryBase>("windmill")->isContractFinished(0));
}

TEST(ProductionDialogs, animalsAreBoughtOneAfterAnother) {
    ProducingGame game({}, 1);
    game.give("farmStars", 1);
    game.give("farmMoney", 500);
    game.open("cowshed", farm::COWSHED_DIALOG.id);
    game.picture("cowshed-empty");
    EXPECT_TRUE(flow::ArrowController::instance().arrowShowed());
    EXPECT_FALSE(game.find("animal2_cow.ButtonBuy") || game.find("FeedBlock"));

    game.tap("animal1_hen.ButtonBuyStar");
    game.waitFor("FeedBlock");
    EXPECT_TRUE(game.user().getFarmBuildingByTag("animal1_hen"));
    game.tap("animal2_cow.ButtonBuy");
    game.refuse(farm::LACKS_BUILDING_DIALOG.id);
    game.dialogs().closeAll();

    // The purchase is made even when the dialog goes while the price flies.
    game.leave();
    game.build("cowshed", 2);
    game.enter();
    game.dialogs().closeAll();
    game.open("cowshed", farm::COWSHED_DIALOG.id);
    game.tap("animal2_cow.ButtonBuy");
    game.dialogs().closeAll();
    game.waitUntil("the cow is there", [&] { return game.user().getFarmBuildingByTag("animal2_cow") != nullptr; });
    game.player().seconds(0.5);
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
}

TEST(ProductionDialogs, theCowshedTakesTouchesAgainAfterTheFirstAnimalsTask) {
    for (const bool isClosedByHand : {true, false}) {
        SCOPED_TRACE(isClosedByHand);
        ProducingGame game({}, 1);
        player::User::instance().tasks().parse(Value::list({Value::map({{"name", "buy_hen"}, {"isFinished", false}})}));
        game.give("farmStars", 1);
        game.open("cowshed", farm::COWSHED_DIALOG.id);
        game.tap("animal1_hen.ButtonBuyStar");
        game.waitFor(farm::META_MAIN_DIALOG.id);
        if (isClosedByHand) {
            game.dialogs().closeWindow(farm::META_MAIN_DIALOG.id);
        }
        game.waitUntilGone(farm::META_MAIN_DIALOG.id);
        EXPECT_EQ(player::User::instance().tasks().checkTaskFinished("buy_hen"), !isClosedByHand);
        EXPECT_EQ(game.stock("hen_feed"), isClosedByHand ? 0 : 2) << "the task gives the first meals";
        game.tap("PopupMetagameCowshed.ButtonClose");
    }
}

TEST(ProductionDialogs, oneDragFeedsTwoAnimalsAndATapCollects) {
    ProducingGame game({"animal1_hen", "animal2_cow"}, 2);
    game.open("cowshed", farm::COWSHED_DIALOG.id);
    const std::vector path{game.at("FeedBlock"), game.at("animal1_hen.CoinsContainer"),
                           game.at("animal2_cow.CoinsContainer")};
    game.dragAndWait(path);
    game.refuse(player::NO_RESOURCES_DIALOG.id);
    game.give("hen_feed", 2);
    game.give("cow_feed", 2);
    game.dragAndWait(path);
    EXPECT_EQ(game.queued("animal1_hen") + game.queued("animal2_cow"), 2U);
    EXPECT_EQ(game.textAt("FeedBlock.tfCount"), "1");

    game.tapAt(path[2]);
    game.waitFor("animal2_cow.hint");
    game.picture("cowshed-eating");
    game.tapAt(game.at("PopupCanvas.tfTitle"));
    EXPECT_FALSE(game.find("animal2_cow.hint"));

    game.skipTime(100);
    game.player().seconds(3);
    game.picture("cowshed-done");
    auto& hen = dynamic_cast<dialogs::AnimalTile&>(game.waitFor("animal1_hen"));
    ASSERT_TRUE(hen.isCompleted());

    // The storage fills up between the tap and the collection.
    game.tapAt(path[1]);
    game.give("wheat", 100);
    game.refuse(player::FULL_STORAGE_DIALOG.id);
    EXPECT_TRUE(hen.isCompleted());

    game.give("wheat", -100);
    game.tapAt(path[1]);
    game.player().seconds(0.6);
    game.picture("cowshed-collecting");
    game.player().seconds(1);
    EXPECT_EQ(game.stock("egg"), 2);
    EXPECT_TRUE(!hen.isCompleted() && hen.touchable && hen.availableAnimal());
}

TEST(ProductionDialogs, aDragPassesOverAnimalsWithoutTheirFeed) {
    ProducingGame game({"animal1_hen", "animal2_cow", "animal3_sheep"}, 3);
    game.give("cow_feed", 2);
    game.open("cowshed", farm::COWSHED_DIALOG.id);
    const Point feed = game.at("FeedBlock");
    const Point hen = game.at("animal1_hen.CoinsContainer");
    const Point cow = game.at("animal2_cow.CoinsContainer");
    const Point sheep = game.at("animal3_sheep.CoinsContainer");
    const auto offered = [&] {
        game.waitFor(player::NO_RESOURCES_DIALOG.id);
        const auto missing = game.paramsOf(player::NO_RESOURCES_DIALOG)->checkParams->failedRequirements();
        game.refuse(player::NO_RESOURCES_DIALOG.id);
        return missing.front().itemName;
    };

    game.picture("cowshed-cow-feed");
    EXPECT_EQ(game.textAt("FeedBlock.tfCount"), "2") << "of the only animal that can be fed";
    game.dragAndWait({feed, sheep, hen, cow});
    EXPECT_EQ(game.queued("animal2_cow"), 1U);
    EXPECT_FALSE(game.dialogs().getWindow(player::NO_RESOURCES_DIALOG.id));

    EXPECT_EQ(game.textAt("FeedBlock.tfCount"), "0") << "the hen is hungry now, and has no feed";
    game.dragAndWait({feed, sheep, hen});
    EXPECT_EQ(offered(), "hen_feed");
    game.dragAndWait({feed, sheep});
    EXPECT_EQ(offered(), "sheep_feed");
}

TEST(ProductionDialogs, theArrowOfATaskPointsAtItsOwnAnimal) {
    ProducingGame game({"animal1_hen"}, 2);
    game.give("hen_feed", 1);
    game.call(make<farm::MethodContractStart>(game.user().getFarmBuildingByTag("animal1_hen")->id, "egg", true));
    game.skipTime(100);
    const auto arrowFor = [&](const char* product) {
        game.dialogs().closeAll();
        player::openDialog(farm::COWSHED_DIALOG,
                           make<farm::FactoryDialogParams>(game.object<farm::BuildingBase>("cowshed"), product));
        game.player().seconds(1.5);
        return game.at("PopupMetagameCowshed.BigRedArrow").x;
    };
    EXPECT_NEAR(arrowFor("egg"), game.at("animal1_hen").x, 30);
    EXPECT_NEAR(arrowFor("milk"), game.at("animal2_cow").x, 30)
        << "the eggs are ready, but the cow has yet to be bought";
}

TEST(ProductionDialogs, anAnimalEatsInFourStages) {
    const struct {
        float length, left, before;
        const char* frame;
    } cases[] = {{1000, 999, 1000, "start_food1"},
                 {1000, 752, 753, "food1"},
                 {1000, 749.5F, 752, "start_food2"},
                 {1000, 748, 749.5F, "food2"},
                 {1000, 100, 0, "food4"},
                 {1000, 0, 1, "finish"},
                 {1000, 0, 0, "happy"},
                 {0, 5, 6, "food4"}};
    for (const auto& each : cases) {
        EXPECT_EQ(dialogs::AnimalTile::eatingFrame(each.length, each.left, each.before), each.frame) << each.left;
    }
}

}  // namespace
}  // namespace game::test
