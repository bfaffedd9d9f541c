// A new player's first farm levels, by touches alone. Only the waits are skipped.

#include <gtest/gtest.h>

#include <algorithm>

#include "dialogs/farm/main/DovizudivMetagameMainDialog.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/field/panels/MatagameFactoryPanel.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/model/market/MarketManager.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "tests/game/farm/FarmGame.h"

namespace game::test {
namespace {

// Plays as a new player: the public methods are whole chores made of touches, and the private ones
// mostly wait between them. Timers are passed with skipTime once the work is known to have begun.
// Chores such as buildForTask and produce end in dismissDialogsUntil, so the next one starts on a
// farm without open dialogs.
class Farmer : public FarmGame {
public:
    explicit Farmer(int stars) : FarmGame(Outside) {
        give("farmStars", stars);
        enter();
    }

    static int stock(std::string_view item) { return user().inventory().getCountName(item); }
    static bool hasFinished(std::string_view task) { return tasks().checkTaskFinished(task); }

    /// Pays for a building with its task's button, and unveils it.
    void buildForTask(std::string_view task, std::string_view tag) {
        tapTaskButton(task);
        waitUntil("the work begins", [&] { return object(tag)->isUpgrading() && isAtRest(); });
        // Read after the upgrade has begun, so there is time to count. One second is added to get
        // past the end: 30 left means 31 skipped. The work still needs the tap on finish, after
        // which isUpgrading turns false.
        skipTime(object(tag)->timeRemain() + 1);
        lookAt(tag);
        tap("finish");
        waitUntil("the building is done", [&] { return !object(tag)->isUpgrading(); });
        collectReward(task);
    }

    void collectReward(std::string_view task) {
        dismissDialogsUntil(task, [&] { return hasFinished(task); });
    }

    /// Sows and harvests the first bed until the storage has so many.
    void grow(std::string_view crop, int count) {
        // The count is a target for the storage, not an amount to add: with 1 wheat held and 2
        // wanted another round is sown, and with 2 held nothing is.
        while (stock(crop) < count) {
            drawWater();
            tapObject("crop1");
            waitFor("FieldMenu");
            player().seconds(0.4);
            dragAlong(
                {middleOf(*farm::MetagameMenu::instance()->getFieldPanel().getContractTile(crop)), onStage("crop1")});
            collect("crop1", crop, [&] {
                tapObject("crop1");
                player().seconds(0.4);
                dragAlong({middleOf(waitFor("SickleIcon")), onStage("crop1")});
            });
        }
    }

    void drawWater() {
        if (stock("water") == 0) {
            // No touch starts the well: collect waits for its running contract, and the tap given
            // here takes the water.
            collect("well", "water", [&] { tapObject("well"); });
        }
    }

    void produce(std::string_view factory, std::string_view product) {
        open(factory, farm::FACTORY_DIALOG.id);
        auto& recipes = dynamic_cast<farm::MatagameFactoryPanel&>(waitFor("PopupMetagameFactory.FieldMenu"));
        dragAlong({middleOf(*recipes.getContractTile(product)), middleOf(waitFor("BlockProductionQueue"))});
        dismissDialogs();
        collect(factory, product, [&] { tapObject(factory); });
    }

    void feedTheHen() {
        open("cowshed", farm::COWSHED_DIALOG.id);
        // The point is measured once and used twice, as the end of the feeding drag and for the
        // tap that takes the egg. The dialog therefore stays open until collect dismisses it.
        const Point hen = middleOf(waitFor("animal1_hen.CoinsContainer"));
        dragAlong({middleOf(waitFor("FeedBlock")), hen});
        collect("animal1_hen", "egg", [&] { tapAt(hen); });
    }

    /// Grows what the first order asks for, and sends it.
    void serveAnOrder() {
        const auto order = farm::MarketManager::instance()->marketDo()->getSellLots(0);
        // All needs go through grow, so this works for orders that ask for crops of the bed, whose
        // tiles the field menu offers.
        for (const farm::MarketResourceConfigDO& needed : order->resources) {
            grow(needed.name, needed.count);
        }
        const int money = user().farmMoney();
        open("board", farm::MARKET_SELL_DIALOG.id);
        tap("order0");
        tap("ButtonSend");
        dismissDialogsUntil("the order is paid", [&] { return user().farmMoney() >= money + order->price; });
    }

    void tapTaskButton(std::string_view task) {
        dismissDialogsUntil("the task has started", [&] { return tasks().getTask(task) != nullptr; });
        tap("ButtonMainDialog");
        auto& dialog = dynamic_cast<dialogs::DovizudivMetagameMainDialog&>(waitUntilOpen(farm::META_MAIN_DIALOG.id));
        const auto& rows = dynamic_cast<ui::UIElement&>(waitFor("MetaMain.ContainerItems"));
        const Rectangle list = rows.getElement("ScrollSize")->getBounds(dialog.stage());
        // A function, since each drag moves the rows and the button has to be measured again.
        const auto button = [&] { return middleOf(*dialog.taskBuyButton(*tasks().getTask(task))); };
        for (int drags = 0; drags < 9 && !list.contains(button()); ++drags) {
            // A button below the centre needs the content pulled up: in a list 400 high that is a
            // drag of -100, and +100 for one above. Nine drags at most are tried.
            const float step = button().y > list.center().y ? -list.height / 4 : list.height / 4;
            drag(list.center(), {list.center().x, list.center().y + step});
            player().seconds(1);
        }
        tapAt(button());
    }

private:
    static player::TasksManager& tasks() { return player::User::instance().tasks(); }
    static Point middleOf(display::DisplayObject& object) { return object.getBounds(object.stage()).center(); }
    static bool isAtRest() {
        return !dialogs().currentWindow() && !dialogs().isWaitViewVisible() && !dialogs().lockedShow() &&
               !dialogs().hasWindow(farm::FARM_LEVEL_REWARD_DIALOG.id) && state().animations().isEmptyScenario();
    }

    ui::DialogWindowScenery& waitUntilOpen(std::string_view id) {
        waitUntil(id, [&] { return dialogs().getWindow(id) && dialogs().getWindow(id)->opened(); });
        return *dialogs().getWindow(id);
    }
    void open(std::string_view tag, std::string_view dialog) {
        tapObject(tag);
        waitUntilOpen(dialog);
        player().seconds(0.3);
    }

    /// Waits for the contract that has just been started, and takes its product by these touches.
    void collect(std::string_view tag, std::string_view product, const std::function<void()>& touches) {
        const Ref<farm::FactoryBase> maker = object<farm::FactoryBase>(tag);
        waitUntil(std::string(product) + " is being made", [&] { return maker->isContract(); });
        skipTime(maker->contracts().front().timeLeft() + 1);
        // Read just before the touches, so that the rise belongs to them; they may bring more than
        // one, hence the test for greater.
        const int before = stock(product);
        touches();
        waitUntil(std::string(product) + " is collected", [&] { return stock(product) > before; });
        dismissDialogs();
    }

    void dismissDialogs() {
        // A completed task is about to open the list.
        dismissDialogsUntil("the farm is at rest", [] {
            return std::ranges::none_of(tasks().getActiveTasks(), &player::UserTask::completed);
        });
    }
    /// Takes presents and closes whatever opens, until the condition holds and the farm has been at rest for a moment.
    void dismissDialogsUntil(std::string_view what, const std::function<bool()>& condition) {
        constexpr int FRAMES_AT_REST = 30;
        int resting = 0;
        waitUntil(what, [&] {
            // Counts frames in a row: a dialog after 29 quiet frames sets it back to 0. The level
            // comparison keeps the wait going while a raised level has not yet been announced by
            // its dialog.
            resting = isAtRest() && _announcedLevel == user().level() && condition() ? resting + 1 : 0;
            if (ui::DialogWindowScenery* const top = dialogs().currentWindow(); top && top->opened()) {
                const std::string id = top->name();
                if (id == farm::FARM_LEVEL_UP_DIALOG.id) {
                    _announcedLevel = user().level();
                    tapAt({5, 5});
                } else {
                    tapIfPossible(id + (id == farm::FARM_LEVEL_REWARD_DIALOG.id ? ".ButtonGo" : ".ButtonClose"));
                }
            }
            return resting == FRAMES_AT_REST;
        });
    }

    // The last level whose dialog has been met. It starts at 1, the level of a new farm, and is
    // brought up to the user's level when the level-up dialog is tapped away.
    int _announcedLevel = 1;
};

TEST(NewPlayer, followsTheFarmsTasksToLevel3AndItsFirstEggsByTouches) {
    constexpr int STARS_OF_THE_FIRST_LEVELS = 24;
    Farmer game(STARS_OF_THE_FIRST_LEVELS);
    const int coins = player::User::instance().currency().coins;

    game.buildForTask("clear_bed", "crop1");
    game.buildForTask("dig_bed", "crop1");
    game.grow("wheat", 2);
    game.collectReward("grow_wheat");
    game.buildForTask("build_house", "main_house");
    game.buildForTask("build_well", "well");
    game.buildForTask("second_bed", "crop2");
    game.grow("carrot", 4);
    game.collectReward("grow_carrots");
    game.buildForTask("build_barn", "barn");
    game.buildForTask("third_bed", "crop3");
    ASSERT_EQ(game.user().level(), 2);

    game.buildForTask("build_board", "board");
    game.buildForTask("build_carriage", "carriage");
    game.serveAnOrder();
    game.collectReward("first_order");
    game.buildForTask("build_windmill", "windmill");
    // produce does not gather ingredients, so the wheat for both rounds must be in storage
    // beforehand.
    game.grow("wheat", 6);
    game.produce("windmill", "flour");
    game.produce("windmill", "flour");
    game.collectReward("grind_flour");
    game.buildForTask("build_kitchen", "kitchen");
    for (int loaves = 0; loaves < 2; ++loaves) {
        game.drawWater();
        game.produce("kitchen", "bread");
    }
    game.collectReward("bake_bread");
    // The level ends the loop, not a fixed number of orders. Up to ten orders are served; still
    // being below level 3 after them fails the test.
    for (int orders = 0; game.user().level() < 3; ++orders) {
        ASSERT_LT(orders, 10);
        game.serveAnOrder();
    }

    game.buildForTask("build_cowshed", "cowshed");
    // The hen is bought, not built, so there is no upgrade to wait for as in buildForTask; its
    // star button finishes the purchase.
    game.tapTaskButton("buy_hen");
    game.tap("animal1_hen.ButtonBuyStar");
    game.collectReward("buy_hen");
    game.buildForTask("build_feed_mill", "feed_mill");
    game.grow("wheat", 2);
    game.produce("feed_mill", "hen_feed");
    // Two feedings from one round of the mill lead to the four eggs checked below.
    game.feedTheHen();
    game.feedTheHen();
    game.collectReward("collect_eggs");
    game.picture("farm-level-3");

    EXPECT_EQ(game.user().level(), 3);
    EXPECT_EQ(game.stock("egg"), 4);
    EXPECT_EQ(game.user().farmStars(), 2);
    // An exact sum: 100 coins at the start must become 150, and a paid speed-up would leave fewer.
    EXPECT_EQ(player::User::instance().currency().coins, coins + 50) << "the present of level 3; nothing was sped up";
}

}  // namespace
}  // namespace game::test
