#pragma once

#include "platform/context/AppContext.h"
#include "platform/context/ModuleContainer.h"
#include "player/tasks/UserTask.h"

namespace game::player {

/// Carries out, for one layer of the game, what the player asks for on a task's screen.
class ITaskHelper : public Object {
public:
    virtual void startTask(UserTask& task) = 0;
    virtual void speedUpTask(UserTask& task) = 0;
    virtual void completeTask(UserTask& task) = 0;
    virtual bool canStartTask(const UserTask& task) const = 0;
};

/// Hands the buttons of the task screens to every helper.
class TasksHelper : public context::ModuleContainer<ITaskHelper> {
public:
    static TasksHelper& getInstance() { return context::AppContext::get<TasksHelper>(); }

    void startTask(UserTask& task) {
        forEachModule([&](ITaskHelper& helper) { helper.startTask(task); });
    }
    void speedUpTask(UserTask& task) {
        forEachModule([&](ITaskHelper& helper) { helper.speedUpTask(task); });
    }
    void completeTask(UserTask& task) {
        forEachModule([&](ITaskHelper& helper) { helper.completeTask(task); });
    }
    /// True unless some helper refuses.
    bool canStartTask(const UserTask& task) const {
        return !firstAnswer([&](const ITaskHelper& helper) { return !helper.canStartTask(task); });
    }
};

}  // namespace game::player
