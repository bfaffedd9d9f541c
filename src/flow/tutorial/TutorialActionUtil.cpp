/*
 * Gives the helpers their common life: init() hands over the lesson, the data and the container,
 * executeInternal() does the work, and dispose() undoes it. The flags keep this order true even
 * when a helper is disposed in the middle of its own work.
 */
#include "flow/tutorial/TutorialActionUtil.h"

#include "player/M3Repository.h"

namespace game::flow {

events::EventDispatcher& TutorialActionUtil::ed() {
    return player::M3Repository::getInstance().eventDispatcher();
}

void TutorialActionUtil::init(TutorialActionStepsBase& steps, const player::TutorialActionsData& data,
                              TutorialActionItem* container) {
    _steps = &steps;
    _actionsData = &data;
    _container = container;
    // Comes last, because overrides may already use the three pointers set above.
    postConstruct();
}

void TutorialActionUtil::executeInternal(Delegate<void()> onApplied) {
    const Ref<Object> keptAlive = shared_from_this();
    callback = std::move(onApplied);
    execute();
    // execute() may have disposed this helper; it must not count as executed then, or it would
    // still be resized.
    _executed = !_isDisposed;
}

void TutorialActionUtil::dispose() {
    _executed = false;
    _subscriptions.clear();
    // The flag is set before onDispose() runs, so a second or nested call does nothing more. A
    // helper that was never set up has no data to clean up with, and skips it.
    if (!std::exchange(_isDisposed, true) && inited()) {
        onDispose();
    }
}

void ArrowUtil::execute() {
    if (const auto& arrow = actionsData().arrowData; arrow && !arrow->direction.empty()) {
        view().showArrow({{*arrow, _target}});
    }
}

}  // namespace game::flow
