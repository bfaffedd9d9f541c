/*
 * Runs a small farm without a screen and checks what its tasks, notifications and session
 * statistics make of server records and game events. In the task tests a change comes in as a
 * reply to the model or as a dispatched event, and its effect is read back from the task, from the
 * opened dialogs or from the scenes that a recorder noted. Tasks and modules are reached through
 * singletons, so each test builds its headless game before it asks for them. Time moves only when
 * a test moves it, which keeps the expected waits and prices exact.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "farm/model/FactoryEvent.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/notifications/FarmNotificationsModule.h"
#include "farm/model/statistics/FarmSessionManagerModule.h"
#include "farm/model/tasks/FarmTaskManagerModule.h"
#include "farm/model/tasks/FarmTasksHelper.h"
#include "farm/model/tasks/FarmTasksScenarios.h"
#include "platform/engine/Device.h"
#include "platform/util/StringUtils.h"
#include "player/analytics/session/SessionManager.h"
#include "player/notifications/NotificationsManager.h"
#include "player/tasks/GlobalChecker.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "tests/farm/model/HeadlessFarm.h"

namespace game::farm {
namespace {

using player::SessionManager;
using player::TasksHelper;
using test::json;
using testing::ElementsAre;

// The tests count on these numbers: mill leads to mill_2 through uName, mill_2 costs 3 farmStars
// to create, and day2 costs 2 to finish. The contract grind has no boost reward of its own, unlike
// mill_2, which leaves it to defaultRewardBoost.
constexpr const char* MILL_FARM = R"({
    "tasks": [
        {"name": "mill", "goal": [{"type": "onfield", "name": "mill", "level": 2, "value": 1}]},
        {"name": "flour", "goal": [{"type": "event", "event": "resourceProduced", "name": "flour", "value": 5}]},
        {"name": "feast", "goal": [{"type": "event", "event": "resourceProduced", "name": "flour", "value": 3},
                                   {"type": "event", "event": "resourceProduced", "name": "bread", "value": 1}]},
        {"name": "orders", "goal": [{"type": "event", "event": "marketSellPack", "value": 2}]},
        {"name": "day2", "goal": [{"type": "day", "level": 2, "value": 1}],
         "reward": {"finish": [{"items": [{"item": "farmStars", "q": -2}]}]}},
        {"name": "day3", "goal": [{"type": "day", "level": 3, "value": 1}]}],
    "builder": {
        "timePriceData": [{"time": 60, "price": 1}, {"time": 3600, "price": 10}],
        "defaultRewardBoost": {"boost": [{"items": [{"item": "coins", "q": -1, "m": 1}]}]},
        "farmLevel": [{"farmLevel": 1}, {"farmLevel": 2, "xp": 10}, {"farmLevel": 3, "xp": 20}],
        "contracts": [{"name": "grind", "title": "Flour", "reward": {"finish": [{"items": [{"item": "flour", "q": 3}]}]}}],
        "buildEntities": [
            {"name": "flour", "type": "resource"},
            {"name": "mill", "title": "Mill", "type": "factory", "tag": "mill", "level": 1, "uName": "mill_2", "contracts": ["grind"]},
            {"name": "mill_2", "type": "factory", "tag": "mill", "level": 2,
             "reward": {"create": [{"items": [{"item": "farmStars", "q": -3}]}],
                        "boost": [{"items": [{"item": "coins", "q": -2, "m": 1}]}]}}]}})";

// Notes each scene as a line of text instead of playing it, so a test can compare which scene a
// button led to, and in what order.
struct RecordedScenes : FarmTasksScenarios {
    void fieldTaskStartScanario(std::string_view building, Task&, const Counter&) override { note("field", building); }
    void fieldProductScanario(std::string_view product) override { note("product", product); }
    void boostContractWDialog(FarmBuilding& factory, int index) override {
        note("boost " + factory.name, std::to_string(index));
    }
    // Joins scene and subject with a space: boostContractWDialog for the mill's contract 0 passes
    // "boost mill" and "0", which gives "boost mill 0".
    void note(const std::string& scene, std::string_view about) { played.push_back(scene + " " + std::string(about)); }

    // Never cleared, so an expectation lists everything played since the test began. That also
    // proves which earlier calls played nothing.
    std::vector<std::string> played;
};

// Members are built in the order they are declared, and scenes needs the context of game, so game
// has to stay first.
struct FarmTasks : testing::Test {
    FarmTasks() {
        game.states.state.name = shell::StateIds::FARM;
        tasks.checkAllProgress();
        game.player().seconds(1);
    }

    // The name must be one of the tasks in MILL_FARM, because the result of getTask is
    // dereferenced unchecked.
    player::UserTask& task(std::string_view name) { return *tasks.getTask(name); }
    /// Sets the mill's record; each "{}" in it is the time so many seconds from now.
    template <class... Seconds>
    void setMill(std::string_view fields, Seconds... seconds) {
        // Without seconds the pack is empty and nothing reads this value, hence the attribute.
        [[maybe_unused]] const int now = static_cast<int>(player::TimeUtil::instance().serverTimeSeconds());
        // Only the fields go through fmt, so literal braces in them must be doubled, while those
        // of the surrounding text stay single. The id 1 is that of the mill in the fixture's user
        // record.
        game.reply(R"({"buildEntities": [{"id": 1, )" + fmt::format(fmt::runtime(fields), now + seconds...) + "}]}");
    }

    // Two stars are enough for day2 but one short of mill_2, which lets the tests start on both
    // sides of a price.
    test::HeadlessFarm game{
        {.config = MILL_FARM,
         .user = R"({"builder": {"farmLevel": 1, "farmStars": 2, "buildEntities": [{"id": 1, "tName": "mill"}]}})"}};
    player::TasksManager& tasks = player::User::instance().tasks();
    // Registered under the base type, so code that asks the context for FarmTasksScenarios gets
    // the recorder.
    Ref<RecordedScenes> scenes = game.player().context().add<RecordedScenes, FarmTasksScenarios>();
};

// Follows one upgrade through its states: too few stars, enough stars, under way, time over, and
// finally built.
TEST_F(FarmTasks, aBuildingGoalFollowsTheUpgradeFromItsPriceToItsEnd) {
    const auto isMillBuilt = [] {
        return player::GlobalChecker::instance().check(
            player::GlobalRequirements(json(R"([{"type": "building", "tag": "mill", "level": 2, "value": 1}])")));
    };
    // This is the finish price of day2; the 3 stars for creating mill_2 don't raise it.
    EXPECT_EQ(tasks.getModule<FarmTaskManagerModule>()->getNeedStarsForTasks(), 2);
    EXPECT_FALSE(task("mill").userCanDoSomething());
    TasksHelper::getInstance().startTask(task("mill"));
    EXPECT_THAT(game.dialogs.opened, ElementsAre("PopupLacksStars"));
    // Exactly the price of mill_2, so holding an equal amount is enough.
    game.reply(R"({"farmStars": 3})");
    EXPECT_TRUE(task("mill").userCanDoSomething());
    TasksHelper::getInstance().startTask(task("mill"));
    EXPECT_THAT(scenes->played, ElementsAre("field mill"));

    // The record still names mill as the building and mill_2 as the target, which makes the task
    // one in progress but not a finished one.
    setMill(R"("tName": "mill", "utName": "mill_2", "endTime": {})", 1801);
    EXPECT_TRUE(task("mill").inProgress());
    // 1801 seconds lie between the two entries of timePriceData, and mill_2 has a boost reward of
    // 2 coins where the default has 1.
    EXPECT_EQ(task("mill").speedUpPrice(), 10);
    game.skipTime(1801);
    // The end of the wait only offers the button. Neither the task nor the building requirement
    // counts the mill as built until a record names mill_2 as its tName.
    game.user().dispatchEvent(FarmGameEvent(FarmGameEvent::EN_COMPLETED));
    EXPECT_TRUE(task("mill").availableToShowCompleteBtn);
    EXPECT_FALSE(task("mill").completed() || isMillBuilt());

    setMill(R"("tName": "mill_2")");
    EXPECT_TRUE(task("mill").completed() && isMillBuilt());
}

TEST_F(FarmTasks, eventsAdvanceOnlyTheGoalsThatNameThem) {
    // The 3 flour count, a quantity of 0 adds nothing, and milk is named by no goal, so the task
    // "flour" stands at 3 of 5.
    for (const auto& [item, quantity] : {std::pair{"flour", 3}, {"flour", 0}, {"milk", 9}}) {
        game.user().dispatchEvent(FactoryEvent::resourceProduced(item, quantity));
    }
    // The goal of "orders" gives no name, so a sale with any name counts as one of its two.
    game.user().dispatchEvent(FarmGameEvent(FarmGameEvent::MARKET_SELL_PACK, "any"));
    EXPECT_EQ(task("flour").countCurrent(), 3);
    EXPECT_EQ(task("orders").countCurrent(), 1);
}

TEST_F(FarmTasks, theButtonsOfATaskWithSeveralGoalsLeadToTheFirstThatIsOpen) {
    TasksHelper::getInstance().startTask(task("feast"));
    // With grind running there is something to speed up, and flour is the product of the goal that
    // is still open.
    setMill(R"("tName": "mill", "params": {{"contracts": [{{"contract": "grind", "endTime": {}}}]}})", 50);
    TasksHelper::getInstance().speedUpTask(task("feast"));
    // The flour goal takes 3 of the 4 and is then full, which leaves bread as the first open goal.
    game.user().dispatchEvent(FactoryEvent::resourceProduced("flour", 4));
    EXPECT_EQ(task("feast").countCurrent(), 3) << "the fourth is no bread";
    TasksHelper::getInstance().startTask(task("feast"));
    // Plays no scene, since the running contract makes flour and the open goal wants bread.
    TasksHelper::getInstance().speedUpTask(task("feast"));
    EXPECT_THAT(scenes->played, ElementsAre("product flour", "boost mill 0", "product bread"));
}

TEST_F(FarmTasks, aProductionGoalIsInProgressUntilItsProductIsReady) {
    EXPECT_TRUE(task("flour").userCanDoSomething());
    TasksHelper::getInstance().startTask(task("flour"));
    setMill(
        R"("tName": "mill", "params": {{"contracts": [{{"contract": "grind", "endTime": {}}}, {{"contract": "grind", "endTime": {}}}]}})",
        50, 100);
    // The first contract has 50 seconds left, within the 60 that cost 1. It is also the one that
    // speedUpTask picks, index 0.
    EXPECT_TRUE(task("flour").inProgress());
    EXPECT_EQ(task("flour").speedUpPrice(), 1);
    TasksHelper::getInstance().speedUpTask(task("flour"));
    EXPECT_THAT(scenes->played, ElementsAre("product flour", "boost mill 0"));
    // Now the first contract is over while the second has 40 seconds to go; one finished product
    // is enough to end the progress.
    game.skipTime(60);
    EXPECT_FALSE(task("flour").inProgress());
}

// The configured levels end at 3, the level that day3 asks for. Starting it opens a dialog
// instead, while day2 can be started with the two stars at hand.
TEST_F(FarmTasks, theLastDayCannotBeStarted) {
    EXPECT_TRUE(TasksHelper::getInstance().canStartTask(task("day2")));
    EXPECT_FALSE(TasksHelper::getInstance().canStartTask(task("day3")));
    TasksHelper::getInstance().startTask(task("day3"));
    EXPECT_THAT(game.dialogs.opened, ElementsAre("LastLocationTemplate"));
    game.reply(R"({"farmLevel": 2})");
    EXPECT_TRUE(task("day2").completed());
    EXPECT_FALSE(task("day3").completed());
}

TEST(FarmNotifications, leaveOutShortWaitsAndASecondContractWithinTenMinutes) {
    test::HeadlessFarm game({.config = MILL_FARM});
    player::NotificationsManager::getInstance().initialize();
    FarmNotificationsModule& module = FarmNotificationsModule::instance();
    // Gives 0 when no notification with the id made from this name is pending, so an expected 0
    // below means "not scheduled".
    const auto delayOf = [&](const char* name) {
        const auto& pending = game.player().game().device().notifications();
        const auto found = std::ranges::find(pending, StringUtils::idFromString(name), &engine::Notification::id);
        return found != pending.end() ? found->delaySeconds : 0;
    };
    module.buildAdd(game.entity("mill"), 59);
    EXPECT_EQ(delayOf("mill"), 0);
    module.buildAdd(game.entity("mill"), 3600);
    EXPECT_EQ(delayOf("mill"), 3600);
    game.player().game().input().setFocused(false);
    module.buildRemove("mill");
    EXPECT_EQ(delayOf("mill"), 3600) << "The player hasn't seen it finish.";
    game.player().game().input().setFocused(true);
    module.buildRemove("mill");
    EXPECT_EQ(delayOf("mill"), 0);

    const ContractData& grinding = *game.config().listContractsData.getByName("grind");
    // The first contract ends at 2200. The second would end at 2500, only 300 seconds later, so
    // the pending 1200 stays. The third ends at 2900, which is 700 after 2200 and gets scheduled;
    // measured from the omitted 2500 it would be only 400.
    for (const auto& [now, delay, scheduled] : {std::tuple{1000, 1200, 1200}, {1100, 1400, 1200}, {1100, 1800, 1800}}) {
        module.contractAdd("key", now, delay, grinding);
        EXPECT_EQ(delayOf("grind"), scheduled);
    }
    module.contractRemove("key", "grind");
    module.contractAdd("key", 1100, 70, grinding);
    EXPECT_EQ(delayOf("grind"), 70);
    game.log.takeErrors();  // no texts are loaded
}

// Gained items and paid ones are summed apart, and payments lose their sign: two lots make 10
// wheat for 20 farmMoney. Of the stars only the rise from 5 to 9 counts as earned, while the fall
// to 7 shows in the final amount. The visit of 95.7 seconds is kept as 95 whole ones.
TEST(FarmStatistics, sumUpTradesStarsAndVisitsForTheSessionsEnd) {
    test::HeadlessFarm game("{}", R"({"farmStars": 5})");
    FarmSessionManagerModule& statistics = FarmSessionManagerModule::getInstance();
    const player::RewardData lot(
        json(R"({"finish": [{"items": [{"item": "wheat", "q": 5}, {"item": "farmMoney", "q": -10}]}]})"));
    statistics.marketBuyResourse(lot);
    statistics.marketBuyResourse(lot);
    game.reply(R"({"farmStars": 9})");
    game.reply(R"({"farmStars": 7})");
    statistics.onOpenFarm();
    game.skipTime(95.7);
    statistics.onCloseFarm();

    EXPECT_EQ(SessionManager::getEndParam("MarketResourceBought"), R"({"wheat":10})");
    EXPECT_EQ(SessionManager::getEndParam("MarketOrderPrice"), R"({"farmMoney":20})");
    EXPECT_EQ(SessionManager::getEndParam("FarmStarsEarned"), 4);
    EXPECT_EQ(SessionManager::getEndParam("FarmStars"), 7);
    EXPECT_EQ(SessionManager::getEndParam("MetaFarmActiveTime"), json("[95]"));
}

}  // namespace
}  // namespace game::farm
