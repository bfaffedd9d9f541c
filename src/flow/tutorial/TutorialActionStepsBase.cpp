/*
 * Drives one lesson through its actions and keeps its record of completion. prepare() turns the
 * configured actions into a queue, startTutorial() runs the first, and next() runs one more each
 * time until none is left and clean() ends the run. _actionIndex points at the action to run next
 * and counts down to -1. The shared dispatcher tells the rest of the application when a run is
 * prepared, cleaned or skipped.
 */
#include "flow/tutorial/TutorialActionStepsBase.h"

#include <fmt/format.h>

#include <ranges>

#include "flow/tutorial/TutorialEvent.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/user/User.h"

namespace game::flow {

events::EventDispatcher& TutorialActionStepsBase::ed() {
    return player::M3Repository::getInstance().eventDispatcher();
}

void TutorialActionStepsBase::dispose() {
    _waiting.clear();
    _running.clear();
    disposeQueue();
}

void TutorialActionStepsBase::disposeQueue() {
    _action = nullptr;
    // The queue is emptied before its items are disposed, so a call that comes back here meanwhile
    // finds nothing to dispose twice.
    for (const Ref<TutorialActionItem>& item : std::exchange(_actionQueue, {})) {
        item->dispose();
    }
}

void TutorialActionStepsBase::resize() {
    // The local reference keeps the action alive even if its resize() ends the lesson.
    if (const Ref<TutorialActionItem> action = _action) {
        action->resize();
    }
}

// The queue.

void TutorialActionStepsBase::prepare() {
    disposeQueue();
    // The queue is filled backwards because it is used from its end: of three actions, the first
    // lands at index 2, where the index starts.
    for (auto action = stepData().actions.rbegin(); action != stepData().actions.rend(); ++action) {
        if (const Ref<TutorialActionItem> item = getAction(*action)) {
            _actionQueue.push_back(item);
        } else {
            Cc::warnch("Tutorial", "Unknown action type: " + action->actionType);
        }
    }
    _actionIndex = static_cast<int>(_actionQueue.size()) - 1;
    dispatchPrepeare();
}

void TutorialActionStepsBase::dispatchPrepeare() {
    // Set before the event goes out, so that listeners already see prepared() as true and next()
    // works for them.
    _isPrepared = true;
    Cc::logch("Tutorial", "dispatchPrepeare by " + stepData().tutorialType);
    ed().dispatchEvent(TutorialEvent(TutorialEvent::PREPARE));
}

Ref<TutorialActionItem> TutorialActionStepsBase::itemFactory(const player::TutorialActionsData& actionsData,
                                                             const Utils& utils, const std::vector<double>& delays) {
    const auto item = make<TutorialActionItem>(actionsData, *this);
    for (size_t i = 0; i < utils.size(); ++i) {
        // With two helpers and the delays {0.5}, the first waits half a second and the second gets
        // 0.
        utils[i]->delay = i < delays.size() ? delays[i] : 0;
        item->addUtil(utils[i]);
    }
    return item;
}

// Running.

bool TutorialActionStepsBase::startTutorial() {
    if (_actionQueue.empty()) {
        return false;
    }
    // Set again here, so a queue that is still there is run from its first action.
    _actionIndex = static_cast<int>(_actionQueue.size()) - 1;
    execute();
    return true;
}

void TutorialActionStepsBase::execute() {
    if (_actionIndex < 0 || _actionQueue.empty()) {
        return;
    }
    // The previous action goes first, so that what its helpers take down on disposal isn't
    // something the new action has just shown.
    if (_action) {
        _action->dispose();
    }
    // The index moves on before apply(), because a helper may call next() from within it. The
    // local reference is needed as such a call can replace _action or clear the queue.
    const Ref<TutorialActionItem> action = _action = _actionQueue[static_cast<size_t>(_actionIndex--)];
    action->apply(_running.callback([this] { applyActionCallback(); }));
}

void TutorialActionStepsBase::next() {
    // A late call from a button or helper after the end of the run is ignored.
    if (!_isPrepared) {
        return;
    }
    analyticsSendDoneStep();
    if (_actionIndex >= 0) {
        execute();
    } else {
        clean();
    }
}

void TutorialActionStepsBase::skipUtils() {
    if (stepData().skip) {
        view().showSkip({this, &TutorialActionStepsBase::skipTutorial});
    } else {
        view().hideSkip();
    }
}

void TutorialActionStepsBase::skipTutorial() {
    // clean() leaves the index alone, so it is set here to show that no action is left.
    _actionIndex = -1;
    // The action under way is forgotten, so it no longer counts as started.
    currentStartedData = nullptr;
    clean();
    ed().dispatchEvent(TutorialEvent(TutorialEvent::SKIP));
}

void TutorialActionStepsBase::clean() {
    // All lessons share the view. A lesson may be cleaned again long after its end, when the view shows another one.
    if (!std::exchange(_isPrepared, false)) {
        _running.clear();
        return;
    }
    view().setIsTutorial(false);
    view().hideAll();
    disposeQueue();
    _running.clear();
    // Sent last: listeners find the lesson no longer prepared and without an action, and may
    // prepare another one. On a skip, this event comes before SKIP.
    ed().dispatchEvent(TutorialEvent(TutorialEvent::CLEAN));
}

// The player's record.

std::string TutorialActionStepsBase::recordName() const {
    const player::TutorialStepData& lesson = stepData();
    // The type "level" with a replay of 2 gives "level_replay2"; with 0 it stays "level".
    return lesson.replay > 0 ? fmt::format("{}_replay{}", lesson.tutorialType, lesson.replay) : lesson.tutorialType;
}

void TutorialActionStepsBase::saveStepCompete() const {
    player::UserTutorialParams& params = player::User::instance().tutorial().params;
    params.updateCompleted(recordName(), true);
    params.saveData();
}

bool TutorialActionStepsBase::isStepCompete() const {
    const auto* const progress = player::User::instance().tutorial().params.getUserParamData(recordName());
    // A lesson without a record counts as not completed.
    return progress && progress->completed;
}

}  // namespace game::flow
