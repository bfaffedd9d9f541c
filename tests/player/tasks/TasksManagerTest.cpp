#include <fmt/format.h>
#include <gtest/gtest.h>

#include "player/tasks/GlobalChecker.h"
#include "player/tasks/TasksManager.h"
#include "player/triggers/TriggerManager.h"
#include "player/user/User.h"
#include "tests/player/HeadlessPlayer.h"
#include "tests/player/economyDoubles.h"

namespace game::player {
namespace {

using test::json;
using Texts = std::vector<std::string>;

/// Hands the tasks of replies to the manager, as the farm's user record does.
struct FarmUserDouble : Object, IUserModule {
    void parse(const Value&) override {}
    void clear() override {}
    void activateWillChurnBonus() override {}
    std::optional<int> getUserValue(std::string_view) const override { return {}; }
    void updateData(const Value& response) override {
        User::instance().tasks().updateData(response["builder"]["tasks"]);
        User::instance().tasks().checkAllProgress();
    }
};

/// Follows the goals of the type "build".
struct BuildModuleDouble : ITaskManagerModule {
    int getUserValue(const UserTaskCounter& counter) const override {
        return counter.config.type == "build" ? built : UserTaskCounter::NO_VALUE;
    }
    bool availableToComplete(const UserTaskCounter&) const override { return canComplete; }

    int built = 0;
    bool canComplete = false;
};

class TasksManagerTest : public testing::Test {
protected:
    void start(const std::string& definitions) {
        game.emplace(test::HeadlessPlayer::Options{
            .config = R"({"orderTaskCooldownSeconds": 1000, "tasks": )" + definitions + "}",
            .addPorts = test::addEconomyDoubles});
        User::instance().addModule(make<FarmUserDouble>());
        tasks().addModule(module);
        TriggerManager::getInstance().addEventListener(
            TriggerEvent::TRIGGER, events::ListenerOf<TriggerEvent>::closure(module.get(), [this](TriggerEvent& event) {
                triggers.push_back(event.trigger + " " + event.value);
            }));
        game->states.state.name = shell::StateIds::FARM;
    }
    void check() {
        tasks().checkAllProgress();
        tasks().checkAllProgress();  // before the first one's commands are answered
        game->player().frames(10);
    }
    static TasksManager& tasks() { return User::instance().tasks(); }
    static int& coins() { return User::instance().currency().coins; }

    std::optional<test::HeadlessPlayer> game;
    Ref<BuildModuleDouble> module = make<BuildModuleDouble>();
    Texts triggers;
};

TEST_F(TasksManagerTest, RunsAChainOfTasksFromStartToReward) {
    start(R"([{"name": "barn", "goal": [{"type": "build", "value": 2}, {"type": "user", "name": "coins", "value": 450}],
               "reward": {"start": [{"items": [{"item": "coins", "q": -50}]}],
                          "finish": [{"items": [{"item": "coins", "q": 200}]}]}},
              {"name": "next", "goal": [{"type": "build", "value": 0}], "requirements": [{"type": "quest", "name": "barn"}]},
              {"name": "dear", "reward": {"start": [{"items": [{"item": "coins", "q": -9999}]}]}},
              {"name": "broken", "reward": {"start": [{"items": [{"item": "nonsense", "q": -1}]}]}}])");
    game->states.state.name = shell::StateIds::MAP;
    check();
    EXPECT_EQ(triggers, Texts());

    game->states.state.name = shell::StateIds::FARM;
    test::HeardEvents heard(tasks(), {"taskCreated", "taskUpdated", "taskCompleted"});
    check();
    const Ref<UserTask> barn = tasks().getTask("barn");
    EXPECT_EQ(barn->getCountersData(), json("[0, 450]"));
    barn->sendComplete();
    EXPECT_FALSE(barn->finished());

    module->canComplete = true;
    check();
    module->built = 2;
    check();
    EXPECT_EQ(heard.take().size(), 3U) << "created, available to complete and completed, each once";
    barn->sendComplete();
    barn->sendComplete();
    check();
    EXPECT_EQ(coins(), 650);
    EXPECT_TRUE(tasks().checkTaskFinished("barn", "completed"));
    EXPECT_EQ(triggers, (Texts{"taskCreated barn", "taskFinished barn", "taskCreated next"}));
    EXPECT_FALSE(tasks().checkTaskCompleted("next")) << "a goal with the target 0 is never reached";
}

TEST_F(TasksManagerTest, AFinishThatCannotBePaidIsTakenBackAndReported) {
    start(R"([{"name": "toll", "reward": {"finish": [{"items": [{"item": "coins", "q": -501}]}]}}])");
    check();
    const Ref<UserTask> toll = tasks().getTask("toll");
    Value reply;
    toll->sendComplete(net::ReplyCallback::closure(module.get(), [&](const Value& answer) { reply = answer; }));
    check();
    EXPECT_TRUE(reply.has("error"));
    EXPECT_TRUE(toll->completed() && !toll->finished() && toll->status().empty());
    EXPECT_EQ(coins(), 500);
}

TEST_F(TasksManagerTest, StartsOneOrderAtATimeWithAPauseBetween) {
    const auto order = [](const char* name, int farmLevel) {
        return fmt::format(R"({{"name": "{}", "goal": [{{"type": "order", "value": 1}}],
                                "reward": {{"start": [{{"items": [{{"item": "farmLevel", "q": {}}}]}}]}}}})",
                           name, -farmLevel);
    };
    start("[" + order("any", 0) + "," + order("mine", 3) + "," + order("outgrown", 2) + "]");
    context::AppContext::get<test::ScriptedFarm>().values.level = 3;
    for (size_t round = 1; round <= 2; ++round) {
        check();
        ASSERT_EQ(tasks().getAllTasks().size(), round);
        tasks().getAllTasks().back()->sendFailed();
        check();
        game->skipTime(990);
        check();
        EXPECT_EQ(tasks().getRemainOrderCooldownSeconds(), 10);
        EXPECT_EQ(tasks().getAllTasks().size(), round);
        game->skipTime(10);
    }
    check();
    EXPECT_FALSE(tasks().getTask("outgrown"));
}

TEST_F(TasksManagerTest, CountsTheChangesThatTheServerHasNotConfirmed) {
    start(R"([{"name": "barn", "goal": [{"type": "build", "value": 9}]}])");
    const auto toUpload = [] {
        Value data = Value::map();
        tasks().addSyncData(data, false);
        return data.edit("tasks").edit(0).edit("sync");
    };
    check();
    module->built = 1;
    check();
    EXPECT_EQ(toUpload(), 2);

    // A sync and a late reply confirm the same change.
    tasks().makeSynced(json(R"({"tasks": [{"name": "barn", "sync": 2}, {"name": "unknown", "sync": 1}]})"));
    tasks().receivedTaskResponse(json(R"({"response": {"builder": {"tasks": [{"name": "barn"}]}}})"));
    EXPECT_FALSE(tasks().needSync());
    module->built = 2;
    check();
    EXPECT_EQ(toUpload(), 1);
}

TEST_F(TasksManagerTest, ReadsRecordsAndSelectsTasks) {
    start(
        R"([{"name": "a", "type": "x", "goal": [{"type": "day", "value": 5}, {"type": "event", "name": "n", "value": 5}]},
              {"name": "later"}, {"name": "done", "type": "x"}])");
    tasks().parse(json(R"([{"name": "a", "counters": [1, "two", 3], "updated": 7}, {"name": "unknown"},
        {"name": "later", "startTime": 1614945601}, {"name": "done", "isFinished": true, "status": "failed", "updated": 7}])"));
    tasks().updateData(json(R"([{"name": "a", "id": 4, "updated": 7}])"));
    EXPECT_EQ(tasks().toJson()[0],
              json(R"({"id": 4, "name": "a", "counters": [1, 0], "isFinished": false, "status": null,
                                            "startTime": 0, "updated": 7, "sync": 0})"));
    EXPECT_EQ(tasks().getLastUpdatedTask()->name(), "a");
    EXPECT_EQ(tasks().getActiveTasks().size(), 1U);
    game->skipTime(1);
    EXPECT_EQ(tasks().getActiveTasks(AndTaskFilter()).size(), 2U);
    EXPECT_EQ(tasks().getActiveTasks(UserTaskFilter{"x", "event", "n"}).size(), 1U);
    EXPECT_EQ(tasks().getActiveTasks(UserTaskFilter{"x", "day", "n"}).size(), 0U);
    EXPECT_EQ(tasks().getActiveTasks(ShowTaskFilter()).size(), 1U);
    context::AppContext::get<test::ScriptedFarm>().values.nextLevelXp = 0;
    EXPECT_EQ(tasks().getActiveTasks(ShowTaskFilter()).size(), 2U);
}

TEST_F(TasksManagerTest, ChecksRequirementsByTheirType) {
    start(R"([{"name": "failed"}])");
    game->states.state.name = shell::StateIds::MAP;
    tasks().parse(json(R"([{"name": "failed", "isFinished": true, "status": "failed"}])"));
    game->win(1);
    // It is Friday in the tenth week.
    const std::pair<const char*, bool> cases[] = {
        {"[]", true},
        {R"([{"type": "quest", "name": "failed"}])", true},
        {R"([{"type": "quest", "name": "other"}])", false},
        {R"([{"type": "event", "name": "failed"}])", false},
        {R"([{"type": "dayofweek", "value": 5}])", true},
        {R"([{"type": "dayofweek", "value": 5, "values": []}])", false},
        {R"([{"type": "weekNumberMod4", "values": [2, 4]}])", true},
        {R"([{"type": "m3level", "value": 1}])", true},
        {R"([{"type": "m3level", "value": 1}, {"type": "m3level", "value": 2}])", false},
        {R"([{"type": "moon"}])", false}};
    for (const auto& [list, holds] : cases) {
        EXPECT_EQ(GlobalChecker::instance().check(GlobalRequirements(json(list))), holds) << list;
    }
    EXPECT_NE(game->log.takeErrors().find("Global checker not found for: moon"), std::string::npos);
}

}  // namespace

}  // namespace game::player
