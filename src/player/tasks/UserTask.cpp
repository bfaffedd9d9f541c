#include "player/tasks/UserTask.h"

#include <algorithm>

#include "net/ApiConnector.h"
#include "player/commands/TaskCommands.h"
#include "player/tasks/TasksManager.h"
#include "player/time/TimeUtil.h"

namespace game::player {

UserTask::UserTask(TasksManager& manager, Ref<TaskData> definition) : config(std::move(definition)), _manager(manager) {
    for (const TaskDataGoal& goal : config->goal) {
        _counters.push_back({goal});
    }
}

void UserTask::parse(const Value& record) {
    _id = record["id"].asInt();
    _finished = record["isFinished"].asBool();
    sync = record["sync"].asInt();
    _status = record["status"].asString();
    _startTime = record["startTime"].asInt64();
    _updated = record["updated"].asDouble();
    for (size_t i = 0; record["counters"].isList() && i < _counters.size(); ++i) {
        _counters[i].value = record["counters"][i].asInt();
        if (_isNewTask) {
            _counters[i].viewValueLastSeen = _counters[i].value;
        }
    }
    _isNewTask = false;
}

Value UserTask::toDictionary() const {
    return Value::map({{"id", _id},
                       {"name", name()},
                       {"counters", getCountersData()},
                       {"isFinished", _finished},
                       {"status", _status.empty() ? Value() : Value(_status)},
                       {"startTime", _startTime},
                       {"updated", _updated},
                       {"sync", sync}});
}

bool UserTask::isActive() const {
    return !_finished && _startTime <= TimeUtil::instance().wholeServerSeconds();
}

Value UserTask::getCountersData() const {
    Value values = Value::list();
    for (const UserTaskCounter& counter : _counters) {
        values.append(counter.value);
    }
    return values;
}

const UserTaskCounter* UserTask::openCounter() const {
    const auto open = std::ranges::find_if_not(_counters, &UserTaskCounter::completed);
    return open == _counters.end() ? nullptr : &*open;
}

bool UserTask::areCountersCompleted() const {
    return std::ranges::all_of(_counters, &UserTaskCounter::completed);
}

int UserTask::countNeed() const {
    int sum = 0;
    for (const UserTaskCounter& counter : _counters) {
        sum = clampedSum(sum, counter.config.value);
    }
    return sum;
}

int UserTask::countCurrent() const {
    int sum = 0;
    for (const UserTaskCounter& counter : _counters) {
        sum = clampedSum(sum, counter.completed() ? counter.config.value : counter.value);
    }
    return sum;
}

RewardItem UserTask::getRewardFinishItem() const {
    return config->reward.getFirstReward(RewardAction::FINISH, RewardAction::Filter::Gains);
}

bool UserTask::inProgress() const {
    return _manager.inProgress(*this);
}

bool UserTask::userCanDoSomething() const {
    return _manager.userCanDoSomething(*this);
}

int UserTask::speedUpPrice() const {
    return _manager.speedUpPrice(*this);
}

void UserTask::doComplete() {
    _completed = true;
    availableToShowCompleteBtn = false;
}

void UserTask::trigerComplete() {
    _manager.trigerComplete(*this);
}

void UserTask::sendComplete(net::ReplyCallback onComplete) {
    if (_completed && !_finished) {
        finish(COMPLETED, std::move(onComplete));
        _manager.trigerFinished(*this);
    }
}

void UserTask::sendFailed() {
    if (!_finished) {
        finish(FAILED, {});
    }
}

void UserTask::finish(const char* status, net::ReplyCallback onComplete) {
    _finished = true;
    _status = status;
    net::ApiConnector::getInstance().call(makeCompleteCommand(), std::move(onComplete));
}

void UserTask::undoFinish() {
    _finished = false;
    _status.clear();
}

void UserTask::sendProgress() {
    net::ApiConnector::getInstance().call(make<MethodTaskProgress>(refTo(this)));
}

Ref<net::Method> UserTask::makeCompleteCommand() {
    return make<MethodTaskComplete>(refTo(this));
}

}  // namespace game::player
