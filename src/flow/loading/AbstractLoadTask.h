#pragma once

#include <string_view>
#include <vector>

#include "flow/GameState.h"
#include "flow/views/ILoadView.h"
#include "platform/base/Hold.h"

namespace game::flow {

/// One step of loading a state. It dispatches "progress" and "complete" on itself, also from inside load().
class AbstractLoadTask : public events::EventDispatcher {
public:
    /// What the loader gives each task.
    struct Load {
        Ref<GameState> state;
        Ref<GameState> oldState;  ///< null in the first load
        Ref<ILoadView> view;
    };

    void setLoad(Load load) { _load = std::move(load); }

    /// The task's weight in the progress of the whole load.
    virtual double percents() const { return 0; }
    /// Asked when the chain is built, and again when the task's turn comes.
    virtual bool needLoad() const { return true; }

    void load();
    double progress() const { return _progress; }
    bool completed() const { return _completed; }

    /// Stops listening and waiting. A task that is disposed before it has completed never continues.
    void dispose() override;

protected:
    virtual void loadInternal() = 0;

    void dispatchProgressEvent(double progress);
    void dispatchCompleteEvent();
    /// Completes, after telling the preloader's watchdog and the analytics of a first session that the step is done.
    void completeStep(std::string_view analyticsEvent);

    /// Listens until the task is disposed.
    void on(events::EventDispatcher& dispatcher, std::string_view type, std::function<void()> handler);
    /// A callback for a view or a dialog, which does nothing once the task is disposed.
    Delegate<void()> unlessDisposed(std::function<void()> step);
    bool isDisposed() const { return _isDisposed; }

    GameState& state() const { return *_load.state; }
    GameState* oldState() const { return _load.oldState.get(); }
    ILoadView& view() const { return *_load.view; }

private:
    Load _load;
    std::vector<Hold> _listening;
    double _progress = 0;
    bool _completed = false;
    bool _isDisposed = false;
};

}  // namespace game::flow
