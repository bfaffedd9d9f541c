// The button "Go" of each task that comes with the game leads to what the task asks for.
#include <gtest/gtest.h>

#include "farm/field/farmStateDialogs.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/tasks/FarmGoal.h"
#include "player/config/GameConfig.h"
#include "player/tasks/TasksHelper.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "shell/states/StateIds.h"
#include "tests/game/farm/FarmGame.h"

namespace game::test {
namespace {

using player::TaskDataGoal;

struct TaskListGame : FarmGame {
    TaskListGame() : FarmGame(Outside) {
        reachLevel(10);
        enter();
        dialogs().closeAll();
    }

    static player::TasksManager& tasks() { return player::User::instance().tasks(); }

    /// Makes this the only task that isn't finished.
    static player::UserTask& openOnly(const std::string& name) {
        Value records = Value::list();
        for (const Ref<player::TaskData>& each : player::GameConfig::instance().tasks.taskArray()) {
            records.append(Value::map({{"name", each->name}, {"isFinished", each->name != name}}));
        }
        tasks().parse(records);
        return *tasks().getTask(name);
    }

    /// Builds what the goal is the next step of, and gives what that step costs.
    void prepare(const TaskDataGoal& goal) {
        const farm::BuildingDO* const target = farm::FarmGoal::getGoalTargetInfo(goal);
        if (!target) {
            return;
        }
        if (goal.level > 1) {
            build(goal.name, goal.level - 1);
        }
        giveCosts(*target);
        for (const player::GlobalRequirementItem& needed : target->requirements.requirements) {
            if (needed.type == "building") {
                build(needed.tag, needed.level);
            }
        }
    }

    void fulfil(const TaskDataGoal& goal) {
        const farm::BuildingDO* const target = farm::FarmGoal::getGoalTargetInfo(goal);
        if (target && target->availableStyles.empty()) {
            build(goal.name, goal.level);
        } else if (target) {  // on the farm, the chooser of its style would open
            leave();
            build(goal.name, goal.level);
            enter();
        }
    }

    void pressGo(player::UserTask& task) {
        dialogs().closeAll();
        field().setLastHighlightedObject(nullptr);
        dialogs().createWindow(farm::META_MAIN_DIALOG);
        waitUntil("the list of tasks is open", [this] {
            dialogs().closeWindow(farm::ITEMS_FOUND_DIALOG.id);  // about what the task before has given
            return find("MetaMain") != nullptr;
        });
        player::TasksHelper::getInstance().startTask(task);
    }

    /// Whether the work on the building has begun, the dialog of the animals is open, or an arrow shows where the goods
    /// come from.
    static bool isAt(const TaskDataGoal& goal) {
        if (const farm::BuildingDO* const target = farm::FarmGoal::getGoalTargetInfo(goal)) {
            const Ref<farm::FarmBuilding> building = user().getFarmBuildingByTag(goal.name);
            return target->parentId().empty() ? building && building->upgradeInfo == target
                                              : dialogs().isWindowOpened(farm::COWSHED_DIALOG.id);
        }
        const Ref<farm::BuilderObjectBase> pointedAt = field().lastHighlightedObject();
        if (goal.event == farm::FarmGameEvent::MARKET_SELL_PACK) {
            return pointedAt == object("board");
        }
        return pointedAt && std::ranges::count(pointedAt->info().lastUpgradeDO->productNames, goal.name) > 0 &&
               pointedAt->arrowReason() == goal.name;
    }
};

TEST(ShippedTasks, goLeadsToTheGoal) {
    TaskListGame game;
    std::vector<std::string> aboutStars;
    std::vector<std::string> aboutSpeeches;
    for (const Ref<player::TaskData>& definition : player::GameConfig::instance().tasks.taskArray()) {
        SCOPED_TRACE(definition->name);
        if (definition->getGoalByName("stars", TaskDataGoal::USER)) {
            aboutStars.push_back(definition->name);
            continue;
        }
        if (definition->getGoalByName({}, farm::FarmGoal::SCENARIO)) {
            aboutSpeeches.push_back(definition->name);
            continue;
        }
        for (const TaskDataGoal& goal : definition->goal) {
            game.prepare(goal);
        }
        game.pressGo(game.openOnly(definition->name));
        game.waitUntil(definition->name + " leads to a goal",
                       [&] { return std::ranges::any_of(definition->goal, &TaskListGame::isAt); });
        if (!definition->getGoalByName({}, TaskDataGoal::EVENT)) {  // the guide to an order waits for the player
            game.waitUntil("the camera rests", [] { return FarmGame::state().animations().isEmptyScenario(); });
        }
        for (const TaskDataGoal& goal : definition->goal) {
            game.fulfil(goal);
        }
    }
    game.allowSpeeches();
    for (const std::string& name : aboutSpeeches) {
        game.pressGo(game.openOnly(name));
        game.tap("MetaSpeak.ButtonSkip");
        game.waitUntil(name + " is completed", [&] { return TaskListGame::tasks().checkTaskCompleted(name); });
    }
    for (const std::string& name : aboutStars) {
        game.pressGo(game.openOnly(name));
        game.waitUntil("the map opens",
                       [] { return shell::Repository::getInstance()->getCurrentStateName() == shell::StateIds::MAP; });
        game.enter();
    }
}

}  // namespace
}  // namespace game::test
