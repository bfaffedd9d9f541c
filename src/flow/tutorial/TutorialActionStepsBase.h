#pragma once

#include <optional>
#include <vector>

#include "flow/StateEvent.h"
#include "flow/tutorial/TutorialActionItem.h"
#include "player/tutorial/TutorialConfig.h"

namespace game::flow {

/// A lesson: the running form of one tutorial record. It lives as long as the runner, and may run many times:
///
///     subscribe        once; it waits for its moment, or takes over a request in wantStartImmediately()
///     prepare          builds the queue of actions, and dispatches "prepare"
///     startTutorial    when its screen is ready; then next() after each action
///     clean            after the last action, on a skip or from outside; dispatches "clean"
class TutorialActionStepsBase : public Object {
public:
    using Utils = std::vector<Ref<TutorialActionUtil>>;

    explicit TutorialActionStepsBase(Ref<const player::TutorialData> tutorialData)
        : _tutorialData(std::move(tutorialData)) {}

    const player::TutorialData& tutorialData() const { return *_tutorialData; }
    const player::TutorialStepData& stepData() const { return _tutorialData->stepData; }

    // For the runner.

    /// May throw for a record that it can't run; the lesson is left out then.
    virtual void subscribe() {}
    /// Every lesson hears of a request for a state, before any of them may take it over.
    virtual void onStateRequest() {}
    /// Whether it wants to run on the map after the level that has just ended, so that the farm mustn't open instead.
    virtual bool needsMapAfterLevel() const { return false; }
    /// Sees each request for a state. It answers with another request to take that one's place.
    virtual std::optional<StateEvent> wantStartImmediately(const StateEvent& /*request*/) { return {}; }
    /// Only called while it is active.
    virtual void resize();
    /// The runner stops: a lesson that is prepared has been cleaned before this. Ends `_waiting`.
    void dispose() override;

    // Running.

    virtual void prepare();
    /// Runs the first action. Returns false if there is none.
    virtual bool startTutorial();
    /// Runs the next action, or cleans up after the last.
    virtual void next();
    /// The message's OK button.
    virtual void dialogClosed() { next(); }
    virtual void skipTutorial();
    /// Ends `_running`, disposes the actions and clears the view.
    virtual void clean();

    /// True from prepare() to clean().
    bool prepared() const { return _isPrepared; }
    /// True while an action runs.
    bool active() const { return _action != nullptr; }
    /// The number of actions after the next one; -1 when none is left.
    int actionIndex() const { return _actionIndex; }
    /// Null unless it is active.
    const player::TutorialActionsData* currentAction() const { return _action ? &_action->actionsData() : nullptr; }
    /// Makes the next call of next() end the lesson.
    void dropQueue() { _actionIndex = -1; }
    /// Shows the skip button if the record allows it, and else hides it.
    void skipUtils();

    /// The action whose start has been reported to the analytics, and whose end has not.
    const player::TutorialActionsData* currentStartedData = nullptr;
    virtual void analyticsSendDoneStep() {}

    /// Marks the lesson as completed in the player's record, and tells the server.
    void saveStepCompete() const;
    bool isStepCompete() const;

protected:
    /// Null for a type of action that this kind of lesson doesn't have; the action is logged and left out.
    virtual Ref<TutorialActionItem> getAction(const player::TutorialActionsData& actionsData) = 0;
    /// The delays are in seconds, for the helpers in their order; missing ones are 0.
    Ref<TutorialActionItem> itemFactory(const player::TutorialActionsData& actionsData, const Utils& utils,
                                        const std::vector<double>& delays = {});
    virtual void execute();
    /// A helper has set the action up, and now the player has to act.
    virtual void applyActionCallback() {}
    void dispatchPrepeare();

    static TutorialView& view() { return TutorialView::getInstance(); }
    /// The application's shared dispatcher.
    static events::EventDispatcher& ed();

    /// What it waits for in order to start, and what it waits for and holds during one run.
    Subscriptions _waiting{*this};
    Subscriptions _running{*this};

private:
    /// Its name in the player's record: lessons of one type differ by their "replay".
    std::string recordName() const;
    void disposeQueue();

    Ref<const player::TutorialData> _tutorialData;
    std::vector<Ref<TutorialActionItem>> _actionQueue;  // the last action first
    Ref<TutorialActionItem> _action;
    int _actionIndex = -1;
    bool _isPrepared = false;
};

}  // namespace game::flow
