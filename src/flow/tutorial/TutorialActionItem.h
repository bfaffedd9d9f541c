#pragma once

#include <vector>

#include "flow/tutorial/TutorialActionUtil.h"

namespace game::flow {

/// One action of a lesson, with the helpers that carry it out.
class TutorialActionItem : public Object {
public:
    TutorialActionItem(const player::TutorialActionsData& actionsData, TutorialActionStepsBase& steps)
        : _actionsData(actionsData), _steps(steps) {}

    /// A helper that another one adds while it is set up is set up at once.
    void addUtil(const Ref<TutorialActionUtil>& util, bool intitImidiatly = false);
    /// Sets all helpers up, and then executes each after its delay. Stops when a helper has ended the action.
    void apply(const Delegate<void()>& callback);
    void resize();
    void dispose() override;

    const player::TutorialActionsData& actionsData() const { return _actionsData; }

private:
    const player::TutorialActionsData& _actionsData;
    TutorialActionStepsBase& _steps;
    std::vector<Ref<TutorialActionUtil>> _utils;
    Subscriptions _delayed{*this};
    bool _isDisposed = false;
};

}  // namespace game::flow
