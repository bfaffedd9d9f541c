/*
 * Runs one load step and reports its end exactly once, whether it had work to do or not.
 * Subclasses finish through dispatchCompleteEvent() or completeStep(), and dispose() cuts off
 * whatever they still wait for.
 */
#include "flow/loading/AbstractLoadTask.h"

#include "platform/tween/Tweens.h"
#include "player/analytics/vocabulary/CategoryInitialization.h"
#include "shell/IPreloader.h"

namespace game::flow {

void AbstractLoadTask::load() {
    if (needLoad()) {
        loadInternal();
    } else {
        dispatchCompleteEvent();
    }
}

void AbstractLoadTask::dispose() {
    _isDisposed = true;
    _listening.clear();
    tween::Tweens::killTweensOf(this);
}

void AbstractLoadTask::dispatchProgressEvent(double progress) {
    _progress = progress;
    dispatchEvent(events::Event(events::Event::PROGRESS));
}

void AbstractLoadTask::dispatchCompleteEvent() {
    // The flag is set before the event goes out, so a second completion, even from inside a
    // listener, is dropped. A disposed task returns earlier and stays uncompleted.
    if (_isDisposed || std::exchange(_completed, true)) {
        return;
    }
    _progress = 1;
    dispatchEvent(events::Event(events::Event::COMPLETE));
}

void AbstractLoadTask::completeStep(std::string_view analyticsEvent) {
    shell::IPreloader::getInstance()->reserStateStackTimer();
    player::CategoryInitialization::sendEvent(std::string(analyticsEvent));
    dispatchCompleteEvent();
}

void AbstractLoadTask::on(events::EventDispatcher& dispatcher, std::string_view type, std::function<void()> handler) {
    const auto listener = [step = unlessDisposed(std::move(handler))](events::Event&) { step(); };
    _listening.push_back(dispatcher.listen(type, events::Listener::closure(this, listener)));
}

Delegate<void()> AbstractLoadTask::unlessDisposed(std::function<void()> step) {
    return Delegate<void()>::closure(this, [this, step = std::move(step)] {
        // Checked when the callback runs, not when it is made: a dialog may answer long after the
        // load was abandoned.
        if (!_isDisposed) {
            step();
        }
    });
}

}  // namespace game::flow
