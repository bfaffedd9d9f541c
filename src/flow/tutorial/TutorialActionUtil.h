#pragma once

#include "flow/Subscriptions.h"
#include "flow/tutorial/TutorialView.h"

namespace game::flow {

class TutorialActionItem;
class TutorialActionStepsBase;

/// Does one thing of a lesson's action: cuts a hole, shows the message, waits for a tap. Its action item sets it up,
/// executes it and disposes it; it is used once.
class TutorialActionUtil : public Object {
public:
    /// Seconds from the action's start to execute().
    double delay = 0;

    /// For a helper that is driven without an action item, `container` is null.
    void init(TutorialActionStepsBase& steps, const player::TutorialActionsData& data, TutorialActionItem* container);
    /// The callback tells the lesson that the action is set up, and waits for the player.
    void executeInternal(Delegate<void()> onApplied = {});
    /// The layout has changed. Only called on a helper that has been executed.
    virtual void resize() {}
    /// Ends its subscriptions, and calls onDispose() if it was set up.
    void dispose() final;

    bool inited() const { return _steps != nullptr; }
    bool executed() const { return _executed; }

protected:
    /// All helpers of an action are set up before the first is executed. It may add helpers to container().
    virtual void postConstruct() {}
    virtual void execute() = 0;
    virtual void onDispose() {}

    const player::TutorialActionsData& actionsData() const { return *_actionsData; }
    TutorialActionStepsBase& steps() const { return *_steps; }
    TutorialActionItem* container() const { return _container; }
    static TutorialView& view() { return TutorialView::getInstance(); }
    /// The application's shared dispatcher.
    static events::EventDispatcher& ed();

    Delegate<void()> callback;
    Subscriptions _subscriptions{*this};

private:
    TutorialActionStepsBase* _steps = nullptr;
    const player::TutorialActionsData* _actionsData = nullptr;
    TutorialActionItem* _container = nullptr;
    bool _executed = false;
    bool _isDisposed = false;
};

/// Shows the action's arrow, if it has one, until it is disposed.
class ArrowUtil : public TutorialActionUtil {
public:
    explicit ArrowUtil(Ref<display::DisplayObject> target = nullptr) : _target(std::move(target)) {}

private:
    void execute() override;
    void onDispose() override { view().hideArrow(); }

    Ref<display::DisplayObject> _target;
};

}  // namespace game::flow
