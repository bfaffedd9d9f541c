/*
 * Makes the lessons from the configuration and stands between them and the application. start()
 * builds and subscribes them and registers this object with the state proxy, which then passes
 * each request through processStateEvent(), where a lesson may replace it. PREPARE and CLEAN on
 * the shared dispatcher switch _tutorialStarted, and size changes go to the active lessons and
 * then to the view. stop() undoes all of this, and start() begins with it.
 */
#include "flow/tutorial/TutorialConstructor.h"

#include <algorithm>

#include "flow/StateManager.h"
#include "flow/tutorial/TutorialEvent.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/config/M3GameConfig.h"

namespace game::flow {

void TutorialConstructor::start() {
    stop();
    player::M3Repository& repository = player::M3Repository::getInstance();
    events::EventDispatcher& ed = repository.eventDispatcher();
    // The short wait comes before lessons and view measure their targets again.
    const auto resizeSoon = [this] { _subscriptions.after(0.05, [this] { resize(); }); };
    _subscriptions.on(ed, TutorialEvent::PREPARE, [this] { _tutorialStarted = true; });
    _subscriptions.on(ed, TutorialEvent::CLEAN, [this] { _tutorialStarted = false; });
    _subscriptions.on(ed, TutorialEvent::FIELD_RESIZE_COMPLETE, resizeSoon);
    _subscriptions.on(*repository.resizer(), shell::GameResizer::GAME_RESIZE_FINISH, resizeSoon);

    StateEventProxy& proxy = StateManager::getInstance().eventProxy();
    proxy.addProcessor(*this);
    // Ties the registration to the subscriptions: clearing them in stop() also takes this object
    // out of the proxy.
    _subscriptions.hold(Hold(&proxy, [&proxy] { proxy.removeProcessor(); }));
    for (const Ref<const player::TutorialData>& data : player::M3GameConfig::instance().tutorialConfig.listData()) {
        if (data->enable > 0) {
            addSteps(data);
        }
    }
}

void TutorialConstructor::addSteps(const Ref<const player::TutorialData>& data) {
    const Ref<TutorialActionStepsBase> steps = _stepsFactory(data);
    if (!steps) {
        Cc::error("Tutorial factory not found: " + data->stepData.tutorialType);
        return;
    }
    try {
        steps->subscribe();
        // Reached only if subscribe() didn't throw. A lesson that fails never enters the list, and
        // disposing it below ends whatever it had already subscribed to.
        _steps.push_back(steps);
    } catch (const std::exception& error) {
        Cc::errorch("Tutorial", data->stepData.tutorialType + " is left out: " + error.what());
        steps->dispose();
    }
}

void TutorialConstructor::stop() {
    // This is a bare pointer into the lessons, so it goes before they do.
    _step = nullptr;
    // With the list emptied first, a request for a state that arrives during the clean-up finds no
    // lesson to take it over.
    const std::vector<Ref<TutorialActionStepsBase>> all = std::exchange(_steps, {});
    // The idle lessons are disposed first, so that none of them starts when the running one ends.
    for (const bool isPrepared : {false, true}) {
        for (const Ref<TutorialActionStepsBase>& steps : all) {
            if (steps->prepared() == isPrepared) {
                if (isPrepared) {
                    steps->clean();
                }
                steps->dispose();
            }
        }
    }
    // Cleared only now, because clean() above still sends CLEAN to these subscriptions.
    _subscriptions.clear();
    _tutorialStarted = false;
}

bool TutorialConstructor::processStateEvent(const StateEvent& event, StateEventProxy& proxy) {
    // Both loops go over copies, as a lesson's answer may lead to stop(), which empties the list.
    // The first loop finishes before the second starts, so every lesson has heard of the request
    // by then.
    for (const Ref<TutorialActionStepsBase>& steps : std::vector(_steps)) {
        steps->onStateRequest();
    }
    for (const Ref<TutorialActionStepsBase>& steps : std::vector(_steps)) {
        // The first lesson in the order of the configuration wins, and the later ones aren't
        // asked. True tells the proxy that the request has been dealt with.
        if (std::optional<StateEvent> replacement = steps->wantStartImmediately(event)) {
            // Set before the replacement is sent, so currentStep() is right for whoever handles
            // it.
            _step = steps.get();
            proxy.dispatchEvent(*replacement);
            return true;
        }
    }
    return false;
}

std::optional<int> TutorialConstructor::levelLessonAction() const {
    // _step stays set after its lesson has ended, so a finished "level" lesson can still answer,
    // with -1 once its actions are used up. No value means that the last lesson to take over was
    // of another type, or that there was none.
    return _step && _step->stepData().tutorialType == "level" ? std::optional(_step->actionIndex()) : std::nullopt;
}

bool TutorialConstructor::needsMapAfterLevel() const {
    return std::ranges::any_of(_steps, &TutorialActionStepsBase::needsMapAfterLevel);
}

void TutorialConstructor::resize() {
    for (const Ref<TutorialActionStepsBase>& steps : std::vector(_steps)) {
        // Lessons that only wait have nothing on the screen to move.
        if (steps->active()) {
            steps->resize();
        }
    }
    TutorialView::getInstance().resize();
}

}  // namespace game::flow
