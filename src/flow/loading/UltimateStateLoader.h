#pragma once

#include "flow/loading/LoadTasksController.h"
#include "ui/dialogs/BlockerManager.h"

namespace game::flow {

class StateManager;

/// Runs one switch from the request to the start of the new state: blocks touches, shows a load view, and runs the
/// state's tasks between LoadStart and a task that makes the switch.
class UltimateStateLoader : public Object {
public:
    explicit UltimateStateLoader(StateManager& manager) : _manager(manager) {}
    void dispose() override { killOldTasks(); }

    /// Abandons a load that is running. The tasks begin in the next frame.
    void startLoad(const Ref<GameState>& newState, const Ref<GameState>& oldState);

    /// For GameState::createLoadTasks(): adds the task to the chain, if it has something to load.
    template <std::derived_from<AbstractLoadTask> Task>
    void createTask() {
        addTask(make<Task>());
    }

private:
    void addTask(const Ref<AbstractLoadTask>& task);
    void killOldTasks();
    void unlockClicks();
    void progressLoad(events::Event& event);
    void completeLoad(events::Event& event);

    StateManager& _manager;
    AbstractLoadTask::Load _load;
    Ref<LoadTasksController> _loadTasks;
    std::optional<ui::Blocker> _clickOverlayScenery;
    bool _hasCompletedALoad = false;
};

}  // namespace game::flow
