/*
 * Runs the helpers of one action in two rounds: first all are set up, then each is executed, at
 * once or after its delay. Helpers may add others or dispose the action meanwhile, so the loops go
 * over copies of the list.
 */
#include "flow/tutorial/TutorialActionItem.h"

namespace game::flow {

void TutorialActionItem::addUtil(const Ref<TutorialActionUtil>& util, bool intitImidiatly) {
    _utils.push_back(util);
    if (intitImidiatly) {
        util->init(_steps, _actionsData, this);
    }
}

void TutorialActionItem::apply(const Delegate<void()>& callback) {
    // A helper may make the lesson drop this action, which must outlive the loops.
    const Ref<Object> keptAlive = shared_from_this();
    // The copy misses helpers added during this round, so they must be added with intitImidiatly.
    // The next loop copies the list again and executes them as well.
    for (const Ref<TutorialActionUtil>& util : std::vector(_utils)) {
        if (!_isDisposed && !util->inited()) {
            util->init(_steps, _actionsData, this);
        }
    }
    for (const Ref<TutorialActionUtil>& util : std::vector(_utils)) {
        if (_isDisposed) {
            return;
        }
        if (util->delay > 0) {
            _delayed.after(util->delay, [raw = util.get(), callback] { raw->executeInternal(callback); });
        } else {
            util->executeInternal(callback);
        }
    }
}

void TutorialActionItem::resize() {
    for (const Ref<TutorialActionUtil>& util : std::vector(_utils)) {
        if (util->executed()) {
            util->resize();
        }
    }
}

void TutorialActionItem::dispose() {
    _isDisposed = true;
    // The delayed calls hold bare pointers to the helpers, so they end before the helpers are
    // disposed.
    _delayed.clear();
    for (const Ref<TutorialActionUtil>& util : std::vector(_utils)) {
        util->dispose();
    }
}

}  // namespace game::flow
