// The tutorial. The configuration has a record for each lesson; the runner makes a TutorialActionStepsBase of each,
// which waits for its moment and then runs its actions. An action is a list of small helpers (TutorialActionUtil) that
// show things on the TutorialView and wait for the player. The kinds of lessons and helpers are in the module
// `lessons`.
#pragma once

#include <functional>
#include <vector>

#include "flow/StateEventProxy.h"
#include "flow/tutorial/TutorialActionStepsBase.h"
#include "shell/ITutorialGate.h"

namespace game::flow {

/// Owns all lessons. It gives them the first say over each request for a state, and tells them when the layout changes.
class TutorialConstructor : public Object, public shell::ITutorialGate, public IStateEventProxyProcessor {
public:
    /// Null for a type of lesson that it doesn't know.
    using TutorialStepsFactory = std::function<Ref<TutorialActionStepsBase>(const Ref<const player::TutorialData>&)>;

    static TutorialConstructor& getInstance() { return context::AppContext::get<TutorialConstructor>(); }

    explicit TutorialConstructor(TutorialStepsFactory stepsFactory) : _stepsFactory(std::move(stepsFactory)) {}
    ~TutorialConstructor() override = default;
    void dispose() override { stop(); }

    /// Makes the lessons of the present configuration, in place of earlier ones.
    void start();
    /// Ends a lesson that runs, and drops all.
    void stop();

    /// True from a lesson's "prepare" to its "clean".
    bool tutorialStarted() const override { return _tutorialStarted; }
    bool hitBlocker(Point stagePoint) const override { return TutorialView::getInstance().hitBlocker(stagePoint); }
    std::optional<int> levelLessonAction() const override;
    /// Whether any lesson wants to run on the map after the level that has just ended.
    bool needsMapAfterLevel() const;
    /// The lesson that has last taken over a request; may be null.
    TutorialActionStepsBase* currentStep() const { return _step; }
    const std::vector<Ref<TutorialActionStepsBase>>& steps() const { return _steps; }

private:
    bool processStateEvent(const StateEvent& event, StateEventProxy& proxy) override;
    void addSteps(const Ref<const player::TutorialData>& data);
    void resize();

    TutorialStepsFactory _stepsFactory;
    std::vector<Ref<TutorialActionStepsBase>> _steps;
    TutorialActionStepsBase* _step = nullptr;
    Subscriptions _subscriptions{*this};
    bool _tutorialStarted = false;
};

}  // namespace game::flow
