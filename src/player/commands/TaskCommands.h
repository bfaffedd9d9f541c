// The commands of a task's life. All are answered on the device, by the user's TasksManager.
#pragma once

#include "player/commands/MethodFarm.h"
#include "player/tasks/UserTask.h"

namespace game::player {

/// The base of the commands of tasks and of live events: the server's reply confirms one local change.
class MethodTaskBase : public MethodFarm {
protected:
    MethodTaskBase(TasksManager& manager, std::string method, Params params)
        : MethodFarm(std::move(method), params), _manager(manager) {}

    void checkServerResponse(Value& reply) override;

    TasksManager& _manager;
};

class MethodTaskStart : public MethodTaskBase {
public:
    explicit MethodTaskStart(const std::string& name);

private:
    Value emulateServerResponse() override;
};

class MethodTaskProgress : public MethodTaskBase {
public:
    explicit MethodTaskProgress(Ref<UserTask> task);

private:
    Value emulateServerResponse() override;

    Ref<UserTask> _task;
};

/// Sent for a failed task too; the status is not sent.
class MethodTaskComplete : public MethodTaskBase {
public:
    explicit MethodTaskComplete(Ref<UserTask> task);

private:
    Value emulateServerResponse() override;

    Ref<UserTask> _task;
};

}  // namespace game::player
