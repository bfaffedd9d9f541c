/*
 * Turns events from the farm and the puzzle into progress on task counters, and answers the task
 * manager's questions about farm goals. construct() subscribes the handlers. Farm events are tried
 * against every active task by event type and goal name, while served orders and finished speeches
 * go through checkTasks, which looks up a single task by name. The queries keep no state here:
 * they read FarmUser and the configuration on each call. They find a building under upgrade
 * through upgradingFor, and a running product through FarmTasksHelper::activeContractBuilding.
 */
#include "farm/model/tasks/FarmTaskManagerModule.h"

#include <algorithm>

#include "farm/model/FactoryEvent.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/tasks/FarmGoal.h"
#include "farm/model/tasks/FarmTasksHelper.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Numbers.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"

namespace game::farm {

using player::RewardManager;
using player::RewardNames;
using player::TaskDataGoal;
using player::UserTask;
using player::UserTaskCounter;

namespace {

/// By how much an event of the goal's type advances the goal; 0 where it is about something else.
int progressBy(const Value& eventData, const TaskDataGoal& goal) {
    // A goal without a name takes any event of its type and grows by one, whatever quantity the
    // event carries.
    if (goal.name.empty()) {
        return 1;
    }
    if (const Ref<FarmBuilding> building = eventData.asObject<FarmBuilding>()) {
        return building->info->name == goal.name ? 1 : 0;
    }
    // The quantity is the progress: "q" of 3 adds 3. A negative one becomes 0, which the caller
    // treats as no match. Unlimited lives add 1 per event, whatever "q" says.
    if (eventData["item"] == goal.name) {
        return goal.name == RewardNames::UNLIMITED_LIVES ? 1 : std::max(eventData["q"].asInt(), 0);
    }
    return eventData == goal.name ? 1 : 0;
}

/// The building whose upgrade may be working towards the goal; null where there is none.
Ref<FarmBuilding> upgradingFor(const TaskDataGoal& goal) {
    // Goals of other types give null here, so the callers need no check of the type.
    Ref<FarmBuilding> building =
        goal.type == FarmGoal::ON_FIELD ? FarmUser::instance().getFarmBuildingByTag(goal.name) : nullptr;
    return building && building->upgradeInfo ? building : nullptr;
}

// The cost of creating the target building comes first; the task's own finishing cost is used only
// for day and scenario goals that have no such target. 0 means that no stars are needed, and
// getNeedStarsForTasks passes over it.
int starsFor(const UserTask& task, const TaskDataGoal& goal) {
    if (const BuildingDO* const target = FarmGoal::getGoalTargetInfo(goal)) {
        return RewardManager::getRequirementQuantity(target->reward, FarmAction::CREATE, RewardNames::FARM_STARS);
    }
    if (goal.type == TaskDataGoal::DAY || goal.type == FarmGoal::SCENARIO) {
        return RewardManager::getRequirementQuantity(task.config->reward, player::RewardAction::FINISH,
                                                     RewardNames::FARM_STARS);
    }
    return 0;
}

}  // namespace

void FarmTaskManagerModule::construct() {
    FarmUser& user = FarmUser::instance();
    for (const char* const type : {FarmGameEvent::EN_UPDATED, FarmGameEvent::EN_CREATED, FarmGameEvent::EN_COMPLETED,
                                   FactoryEvent::RESOURCE_PRODUCED, FarmGameEvent::MARKET_SELL_PACK}) {
        user.addEventListener(type, {this, &FarmTaskManagerModule::onFarmEvent});
    }
    user.addEventListener(ORDER_TASK_COMPLETE, {this, &FarmTaskManagerModule::onOrderCompleteEvent});
    player::M3Repository::getInstance().addEventListener(player::UIEvent::SPEECH_COMPLETE,
                                                         {this, &FarmTaskManagerModule::onSpeakCompleteEvent});
}

// Events.

void FarmTaskManagerModule::onFarmEvent(events::Event& event) {
    for (const Ref<UserTask>& task : _taskManager.getActiveTasks()) {
        // Only the first matching counter of a task advances, so one event never moves two
        // counters of the same task. Several tasks can each take it, though.
        const auto counter = std::ranges::find_if(task->counters(), [&event](const UserTaskCounter& each) {
            return each.config.event == event.type() && progressBy(event.data(), each.config) > 0;
        });
        const bool matches = counter != task->counters().end();
        if (matches) {
            counter->addValue(progressBy(event.data(), counter->config));
        }
        // Runs for tasks without a match too: goals such as a building on the field or an item in
        // the inventory are read by getUserValue, not counted up here.
        _taskManager.checkProgress(*task, matches);
    }
}

void FarmTaskManagerModule::onOrderCompleteEvent(events::Event& event) {
    checkTasks(TaskDataGoal::ORDER, textOf(event.data()));
}

void FarmTaskManagerModule::onSpeakCompleteEvent(events::Event& event) {
    checkTasks(FarmGoal::SCENARIO, event.data()["value"].asString());
}

void FarmTaskManagerModule::checkTasks(std::string_view type, std::string_view name) {
    const Ref<UserTask> task = _taskManager.getTask(name);
    // An unknown name and a task that isn't active are both ignored, so a late event can't advance
    // them.
    if (!task || !task->isActive()) {
        return;
    }
    const auto counter = std::ranges::find_if(task->counters(),
                                              [type](const UserTaskCounter& each) { return each.config.type == type; });
    // Unlike in onFarmEvent, progress is checked only when a counter has moved.
    if (counter != task->counters().end()) {
        counter->addValue(1);
        _taskManager.checkProgress(*task, true);
    }
}

// Counters.

int FarmTaskManagerModule::getUserValue(const UserTaskCounter& counter) const {
    const FarmUser& user = FarmUser::instance();
    const TaskDataGoal& goal = counter.config;
    if (goal.type == FarmGoal::ON_FIELD) {
        return user.getFarmBuildingCountByTag(goal.name, goal.level);
    }
    if (goal.type == TaskDataGoal::USER) {
        return user.getUserValue(goal.name).value_or(UserTaskCounter::NO_VALUE);
    }
    if (goal.type == FarmGoal::INVENTORY) {
        return user.inventory().getCountName(goal.name);
    }
    // A day goal of level 5 gives 1 from user level 5 on, and NO_VALUE below it rather than 0.
    // Types that aren't handled above give NO_VALUE as well.
    return goal.type == TaskDataGoal::DAY && user.level() >= goal.level ? 1 : UserTaskCounter::NO_VALUE;
}

bool FarmTaskManagerModule::inProgress(const UserTaskCounter& counter) const {
    const TaskDataGoal& goal = counter.config;
    if (FarmGoal::isProduction(goal)) {
        // This is false away from the farm's screen, and also while the product lies ready in some
        // factory.
        return FarmTasksHelper::activeContractBuilding(goal.name) != nullptr;
    }
    const Ref<FarmBuilding> building = upgradingFor(goal);
    // Only an upgrade to exactly the goal's level counts as progress. For a goal of level 3, an
    // upgrade to level 4 doesn't, although availableToComplete accepts it once its time has run
    // out.
    return building && building->upgradeInfo->level == goal.level;
}

bool FarmTaskManagerModule::availableToComplete(const UserTaskCounter& counter) const {
    const Ref<FarmBuilding> building = upgradingFor(counter.config);
    return building && building->upgradeInfo->level >= counter.config.level && building->timeRemain() < 1;
}

// Tasks.

int FarmTaskManagerModule::speedUpPrice(const UserTask& task) const {
    const FarmGameConfig& config = FarmGameConfig::instance();
    int price = 0;
    for (const TaskDataGoal& goal : task.config->goal) {
        if (goal.type == FarmGoal::ON_FIELD) {
            // The boost's price comes from the level that is being built, not from the present one.
            const Ref<FarmBuilding> building = upgradingFor(goal);
            price = building
                        ? config.buildingTimePrice.boostPrice(building->timeRemain(), building->upgradeInfo->reward)
                        : 0;
        } else if (const auto factory =
                       FarmGoal::isProduction(goal) ? FarmTasksHelper::activeContractBuilding(goal.name) : nullptr) {
            // A factory is returned only if its active contract exists and has a contract record,
            // which is why both are used here without a null check.
            const Contract& running = *factory->params.activeContract();
            price = config.contractTimePrice.boostPrice(toInt(running.timeLeft()), running.contract->boostReward());
        }
    }
    return price;
}

bool FarmTaskManagerModule::userCanDoSomething(const UserTask& task) const {
    if (task.completed() || task.availableToShowCompleteBtn) {
        return true;
    }
    // The order matters: a task that can be completed has already answered true above, so what is
    // left here only needs waiting.
    if (task.inProgress()) {
        return false;
    }
    for (const TaskDataGoal& goal : task.config->goal) {
        const BuildingDO* const target = FarmGoal::getGoalTargetInfo(goal);
        // The last argument keeps the check quiet: this is a query and must not open a dialog when
        // the player can't pay.
        if (target &&
            RewardManager::getInstance().checkRewardRequirements(target->reward, FarmAction::CREATE, nullptr, false)) {
            return true;
        }
        // On the farm's screen the first production goal settles the answer: true if some building
        // lists the product. On other screens the goal is passed over, and the counters decide
        // after the loop.
        if (FarmGoal::isProduction(goal) && FarmTasksHelper::isFarmShown()) {
            return std::ranges::any_of(FarmUser::instance().entities(), [&goal](const auto& each) {
                return std::ranges::count(each.second->info->productNames, goal.name) > 0;
            });
        }
    }
    return task.areCountersCompleted();
}

int FarmTaskManagerModule::getNeedStarsForTasks() const {
    int fewest = 0;
    for (const Ref<UserTask>& task : _taskManager.getAllTasks()) {
        if (task->finished() || task->completed() || task->inProgress()) {
            continue;
        }
        for (const TaskDataGoal& goal : task->config->goal) {
            const int stars = starsFor(*task, goal);
            // A value of 0 in fewest means that none has been found yet. Needs of 5, 0 and 3 take
            // it from 0 to 5, leave it at 5, then lower it to 3.
            fewest = stars > 0 && (fewest == 0 || stars < fewest) ? stars : fewest;
        }
    }
    return fewest;
}

player::TasksManager::Tasks FarmTaskManagerModule::getActiveTasksForEntity(const BuildingDO& info) const {
    // This is a copy, so the erasing below leaves the manager's own list as it is.
    player::TasksManager::Tasks tasks = _taskManager.getAllTasks();
    std::erase_if(tasks, [&info](const Ref<UserTask>& task) {
        return task->finished() || !hasGoalForEntity(*task->config, info);
    });
    return tasks;
}

bool FarmTaskManagerModule::hasGoalForEntity(const player::TaskData& taskData, const BuildingDO& info) {
    return std::ranges::any_of(taskData.goal, [&info](const TaskDataGoal& goal) {
        // A goal of level 2 matches the records of levels 2 and 3 with its tag, but not that of
        // level 1.
        return goal.type == FarmGoal::ON_FIELD && goal.name == info.tag && goal.level <= info.level;
    });
}

}  // namespace game::farm
