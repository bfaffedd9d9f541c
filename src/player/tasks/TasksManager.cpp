#include "player/tasks/TasksManager.h"

#include <algorithm>

#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/base/clampedSum.h"
#include "platform/base/random.h"
#include "platform/util/Cc.h"
#include "platform/util/tryTo.h"
#include "player/M3Repository.h"
#include "player/commands/TaskCommands.h"
#include "player/config/GameConfig.h"
#include "player/farm/Farm.h"
#include "player/offline/LocalGameManager.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"
#include "player/tasks/GlobalChecker.h"
#include "player/time/TimeUtil.h"
#include "player/triggers/TriggerManager.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "shell/states/StateIds.h"

namespace game::player {

namespace {

bool isOrder(const UserTask& task) {
    return task.config->getGoalByName({}, TaskDataGoal::ORDER) != nullptr;
}

/// An order names its farm level as the "farmLevel" of its "start" action.
bool isOrderForFarmLevel(const TaskData& order) {
    const int level = std::abs(order.reward.getCount(RewardAction::START, RewardNames::FARM_LEVEL));
    return level == 0 || level == Farm::getInstance().user().level;
}

}  // namespace

const TasksConfig& TasksManager::taskConfig() const {
    return GameConfig::instance().tasks;
}

void TasksManager::clear() {
    _tasks.clear();
    _tasksInQueue.clear();
}

void TasksManager::parse(const Value& records) {
    clear();
    updateData(records);
    dispatchEvent(events::Event(INIT));
}

void TasksManager::updateData(const Value& records) {
    for (const Value& record : records.items()) {
        createOrUpdateTask(record);
    }
}

void TasksManager::createOrUpdateTask(const Value& record) {
    const std::string& name = record["name"].asString();
    const Ref<TaskData> definition = taskConfig().getByName(name);
    if (!definition) {
        Cc::log("Create task " + name + " fail. Task config not exist");
        return;
    }
    if (!record["isFinished"].asBool()) {  // the end of a former run leaves the next one's start in the queue
        _tasksInQueue.erase(name);
    }
    if (const Ref<UserTask> known = getTask(name)) {
        known->parse(record);
        return;
    }
    const Ref<UserTask> task = _tasks.emplace_back(createUserItem(definition));
    task->parse(record);
    if (!task->finished()) {
        dispatchTaskEvent(UserEvent::TASK_CREATED, *task);
    }
}

Value TasksManager::toJson() const {
    Value records = Value::list();
    for (const Ref<UserTask>& task : _tasks) {
        records.append(task->toDictionary());
    }
    return records;
}

void TasksManager::dispatchTaskEvent(const char* type, UserTask& task) {
    dispatchEvent(UserEvent(type, Value::list({refTo(&task)})));
}

void TasksManager::trigger(std::string_view happening, const std::string& name) const {
    TriggerManager::getInstance().dispatchTrigger(triggerPrefix() + std::string(happening), name);
}

// Queries.

Ref<UserTask> TasksManager::getTask(std::string_view name) const {
    const auto found = std::ranges::find(_tasks, name, &UserTask::name);
    return found == _tasks.end() ? nullptr : *found;
}

TasksManager::Tasks TasksManager::getActiveTasks(const TaskFilter& filter) const {
    Tasks active;
    std::ranges::copy_if(_tasks, std::back_inserter(active),
                         [&](const Ref<UserTask>& task) { return task->isActive() && (!filter || filter(*task)); });
    return active;
}

Ref<UserTask> TasksManager::getLastUpdatedTask(const TaskFilter& filter) const {
    Ref<UserTask> last;
    for (const Ref<UserTask>& task : _tasks) {
        if ((!filter || filter(*task)) && (!last || task->updated() > last->updated())) {
            last = task;
        }
    }
    return last;
}

bool TasksManager::haveActiveEvents() const {
    return std::ranges::any_of(_tasks, &UserTask::isActive);
}

bool TasksManager::haveAvailableTasks() const {
    return std::ranges::any_of(_tasks, [this](const Ref<UserTask>& task) {
        return !task->finished() && (!inProgress(*task) || task->availableToShowCompleteBtn);
    });
}

bool TasksManager::checkTaskFinished(std::string_view name, std::string_view status) const {
    const Ref<UserTask> task = getTask(name);
    return task && task->finished() && (status.empty() || task->status() == status);
}

bool TasksManager::checkTaskCompleted(std::string_view name) const {
    const Ref<UserTask> task = getTask(name);
    return task && task->completed();
}

bool TasksManager::checkTaskStartedAndNotInProgress(std::string_view name) const {
    const Ref<UserTask> task = getTask(name);
    return _tasksInQueue.contains(name) || (task && !task->finished() && !task->completed() && !inProgress(*task));
}

bool TasksManager::inProgress(const UserTask& task) const {
    const auto isWorkedOn = [this](const UserTaskCounter& counter) {
        return firstAnswer([&](const ITaskManagerModule& module) { return module.inProgress(counter); });
    };
    return !task.completed() && (task.changedForView || std::ranges::any_of(task.counters(), isWorkedOn));
}

bool TasksManager::userCanDoSomething(const UserTask& task) const {
    return firstAnswer([&](const ITaskManagerModule& module) { return module.userCanDoSomething(task); });
}

int TasksManager::speedUpPrice(const UserTask& task) const {
    int price = 0;
    forEachModule([&](const ITaskManagerModule& module) { price = clampedSum(price, module.speedUpPrice(task)); });
    return price;
}

// Progress.

void TasksManager::checkAllProgress() {
    const M3Repository& repository = M3Repository::getInstance();
    if (repository.getCurrentStateName() == shell::StateIds::FARM && repository.isCurrentStateInitialized()) {
        checkStart();
    }
    checkUnfinishedTasks();
}

void TasksManager::checkUnfinishedTasks() {
    // Listeners may change the list.
    for (const Ref<UserTask>& task : Tasks(_tasks)) {
        if (!task->finished()) {
            checkProgress(*task);
        }
    }
}

void TasksManager::checkProgress(UserTask& task, bool forceChanged) {
    if (task.completed()) {
        return;
    }
    bool changed = forceChanged;
    for (UserTaskCounter& counter : task.counters()) {
        if (!counter.completed() && counter.updateValue(getUserValue(counter))) {
            changed = true;
        }
    }
    if (changed) {
        task.changedForView = true;
        task.sendProgress();
    }
    if (task.areCountersCompleted()) {
        task.doComplete();
        dispatchTaskEvent(UserEvent::TASK_COMPLETED, task);
    } else if (updateAvaliableToComplete(task)) {
        dispatchTaskEvent(UserEvent::TASK_UPDATED, task);
    }
}

int TasksManager::getUserValue(const UserTaskCounter& counter) const {
    int value = UserTaskCounter::NO_VALUE;
    if (const TaskDataGoal& goal = counter.config; goal.type == TaskDataGoal::USER) {
        const UserCurrency& currency = User::instance().currency();
        value = goal.name == "coins"     ? currency.coins
                : goal.name == "invites" ? currency.invites
                : goal.name == "stars"   ? currency.stars
                                         : value;
    }
    forEachModule([&](const ITaskManagerModule& module) {
        if (value == UserTaskCounter::NO_VALUE) {
            value = module.getUserValue(counter);
        }
    });
    return value;
}

bool TasksManager::updateAvaliableToComplete(UserTask& task) const {
    const bool available = std::ranges::any_of(task.counters(), [this](const UserTaskCounter& counter) {
        return firstAnswer([&](const ITaskManagerModule& module) { return module.availableToComplete(counter); });
    });
    const bool wasAvailable = std::exchange(task.availableToShowCompleteBtn, available);
    return available && !wasAvailable;
}

// Starting.

void TasksManager::checkStart(bool noTriggersOnly) {
    std::vector<Ref<TaskData>> orders;
    for (const Ref<TaskData>& definition : taskConfig().taskArray()) {
        if ((noTriggersOnly && definition->hasTrigger()) || !availableStartTask(*definition)) {
            continue;
        }
        if (!definition->isOrderTask()) {
            start(*definition);
        } else if (!isOrderBlocked() && isOrderForFarmLevel(*definition)) {
            orders.push_back(definition);
        }
    }
    if (!orders.empty()) {
        start(*orders[static_cast<size_t>(randomInt(0, static_cast<int>(orders.size()) - 1))]);
    }
}

bool TasksManager::availableStartTask(const TaskData& definition) const {
    const Ref<UserTask> task = getTask(definition.name);
    return !_tasksInQueue.contains(definition.name) && (!task || availableReStartTask(*task)) &&
           availableStartByTime(definition) && checkRequirementsToStart(definition) &&
           isAvailableRewardsStart(definition);
}

bool TasksManager::checkRequirementsToStart(const TaskData& definition) const {
    return GlobalChecker::instance().check(definition.requirements);
}

/// A cost that no checker can read throws. That must not keep the other definitions from starting or being listed.
bool TasksManager::isAvailableRewardsStart(const TaskData& definition) {
    bool canPay = false;
    tryTo("read the costs of " + definition.name, [&] {
        canPay = RewardManager::getInstance().checkRewardRequirements(definition.reward, RewardAction::START, nullptr,
                                                                      /*showMissingItems=*/false);
    });
    return canPay;
}

bool TasksManager::isOrderBlocked() const {
    // An order whose start is still queued counts as active: else a second check in the same frame would start another.
    const auto isQueuedOrder = [this](const std::string& name) {
        const Ref<TaskData> definition = taskConfig().getByName(name);
        return definition && definition->isOrderTask();
    };
    return !getActiveTasks(isOrder).empty() || std::ranges::any_of(_tasksInQueue, isQueuedOrder) ||
           getRemainOrderCooldownSeconds() > 0;
}

int TasksManager::getRemainOrderCooldownSeconds(const UserTask* orderTask) const {
    const UserTask* order = orderTask ? orderTask : getLastUpdatedTask(isOrder).get();
    if (!order || order->updated() <= 0) {
        return 0;
    }
    const double elapsed = std::trunc((TimeUtil::instance().serverTimeMs() - order->updated()) / 1000);
    return std::max(0, toInt(GameConfig::instance().orderTaskCooldownSeconds() - elapsed));
}

void TasksManager::start(const TaskData& definition) {
    sendStart(definition);
    trigerCreated(definition.name);
}

void TasksManager::sendStart(const TaskData& definition) {
    queueStart(definition.name, make<MethodTaskStart>(definition.name));
}

void TasksManager::queueStart(const std::string& name, const Ref<net::Method>& command) {
    _tasksInQueue.insert(name);
    const auto unqueueOnError = [this, name](const Value& reply) {
        if (reply.has("error")) {
            _tasksInQueue.erase(name);
        }
    };
    net::ApiConnector::getInstance().call(command, net::ReplyCallback::closure(this, unqueueOnError));
}

// Changes that the server has not confirmed.

bool TasksManager::needSync() const {
    return std::ranges::any_of(_tasks, [](const Ref<UserTask>& task) { return task->sync > 0; });
}

void TasksManager::addSyncData(Value& data, bool full) const {
    Value records = Value::list();
    for (const Ref<UserTask>& task : _tasks) {
        if (full || task->sync > 0) {
            records.append(task->toDictionary());
        }
    }
    if (records.size() > 0) {
        data.set(getSyncDomain(), records);
    }
}

void TasksManager::makeSynced(const Value& builder) {
    for (const Value& record : builder[getSyncDomain()].items()) {
        confirmChanges(record, record["sync"].asInt());
    }
}

void TasksManager::receivedTaskResponse(const Value& reply) {
    for (const Value& record : reply["response"]["builder"][getSyncDomain()].items()) {
        confirmChanges(record, 1);
    }
}

void TasksManager::confirmChanges(const Value& record, int count) {
    // A late reply and a sync may both confirm the same change. Below 0, the next change would never be uploaded.
    if (const Ref<UserTask> task = getTask(record["name"].asString())) {
        task->sync = std::max(0, toInt(static_cast<double>(task->sync) - count));
    }
}

// Local answers.

Value TasksManager::turboStartTask(const TaskData& definition) {
    RewardManager::getInstance().processDrop(definition.reward, RewardAction::START);
    return makeTaskReposense(Value::map({{"name", definition.name}, {"isFinished", false}, {"sync", 1}}));
}

Value TasksManager::turboProgressTask(UserTask& task) {
    task.sync = clampedSum(task.sync, 1);
    return makeTaskReposense(task.toDictionary());
}

Value TasksManager::turboFinishTask(UserTask& task) {
    if (!RewardManager::getInstance().processDrop(task.config->reward, RewardAction::FINISH)) {
        task.undoFinish();
        return {};
    }
    task.sync = clampedSum(task.sync, 1);
    Value record = task.toDictionary();
    record.set("isFinished", true);
    return makeTaskReposense(record);
}

Value TasksManager::makeTaskReposense(Value record) {
    record.set("updated", TimeUtil::instance().serverTimeMs());
    Value response = Value::map({{"builder", Value::map({{"tasks", Value::list({record})}})}});
    LocalGameManager::getInstance().addCommonDataToEmulatedResponse(response);
    Farm::getInstance().makeChanged();
    return response;
}

}  // namespace game::player
