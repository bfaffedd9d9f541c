/*
 * Carries a farm lesson from waiting to its end. subscribe() waits for the farm to start, and the
 * subclass's metagameStateHandler() then decides when to try a start. By default the gate has
 * three stages, no dialogs, no scene and a free screen, before prepareAndStart() runs the actions;
 * a failed last stage starts over after a while. The groups _waiting, _visit, _gate and _pause
 * hold the listeners and timers of their phase, and clearing a group cancels them. Leaving the
 * farm or an unexpected dialog ends a running lesson through clean().
 */
#include "lessons/farm/TutorialMetaSteps.h"

#include <algorithm>

#include "farm/model/config/FarmGameConfig.h"
#include "lessons/farm/metaActions.h"
#include "player/UIEvent.h"
#include "player/analytics/vocabulary/CategoryTutorial.h"
#include "player/triggers/TriggerManager.h"
#include "shell/ITutorialGate.h"
#include "shell/dialogs/DialogEvent.h"
#include "ui/dialogs/DialogManager.h"

namespace game::lessons {

using player::CategoryTutorial;
using shell::DialogEvent;
using ui::DialogManager;

namespace {

// The member pointer picks the field to search: contracts "", "wheat" and "corn" give "wheat", and
// a record with none gives "".
std::string firstNamed(const player::TutorialStepData& stepData, std::string player::TutorialActionsData::* name) {
    const auto found =
        std::ranges::find_if(stepData.actions, [name](const auto& action) { return !(action.*name).empty(); });
    return found == stepData.actions.end() ? "" : *found.*name;
}

}  // namespace

// The result refers into stepData, which has to outlive it.
const player::TutorialActionBuildingData& bildingData(const player::TutorialStepData& stepData) {
    for (const player::TutorialActionsData& action : stepData.actions) {
        if (action.buildingData) {
            return *action.buildingData;
        }
    }
    throw std::invalid_argument("Building data not setted tutorialType: " + stepData.tutorialType);
}

const farm::ContractData* contractData(const player::TutorialStepData& stepData) {
    const std::string name = firstNamed(stepData, &player::TutorialActionsData::contract);
    return name.empty() ? nullptr : farm::FarmGameConfig::instance().listContractsData.getByName(name);
}

std::string getTaskName(const player::TutorialStepData& stepData) {
    return firstNamed(stepData, &player::TutorialActionsData::task);
}

// Waiting.

void TutorialMetaSteps::subscribe() {
    // A step that was completed meanwhile drops its listeners here, this one included.
    _waiting.on(ed(), farm::BuilderState::METAGAME_STARTED,
                [this] { isStepCompete() ? removeHandlers() : metagameStateHandler(); });
}

void TutorialMetaSteps::onStateRequest() {
    if (prepared()) {
        clean();
    }
    // Without a run to clean, _waiting stays, so the next start of the farm tries again.
    _visit.clear();
    _gate.clear();
    _waitScreen.release();
}

void TutorialMetaSteps::removeHandlers() {
    for (flow::Subscriptions* const subscriptions : {&_waiting, &_visit, &_gate, &_pause}) {
        subscriptions->clear();
    }
    _waitScreen.release();
}

void TutorialMetaSteps::dispose() {
    removeHandlers();
    TutorialActionStepsBase::dispose();
}

void TutorialMetaSteps::afterWaitScreen(double seconds, std::function<void()> step) {
    _waitScreen = DialogManager::getInstance().showWaitScreen(shell::WaitScreen::Invisible);
    // The timer belongs to _visit. Code that clears this group must also release _waitScreen, as
    // the callback that would do it no longer comes.
    _visit.after(seconds, [this, step = std::move(step)] {
        _waitScreen.release();
        step();
    });
}

// The gate.

void TutorialMetaSteps::tryStartTutorial() {
    player::TriggerManager::getInstance().dispatchTrigger("beforeTutorial", stepData().tutorialType);
    startWhenAllDialogsClosed();
}

void TutorialMetaSteps::startWhenAllDialogsClosed() {
    _gate.clear();
    // Subscribed before the manager is asked, since the answer is an event that may come during
    // the call.
    _gate.on(ed(), DialogEvent::EMPTY_DIALOGS, [this] { checkEmptyScenario(); });
    DialogManager::getInstance().checkDialogsEmpty();
}

void TutorialMetaSteps::checkEmptyScenario() {
    _gate.clear();
    // Off the farm the gate stays empty, and nothing is pending until the farm starts again.
    if (isMetaState()) {
        _gate.on(ed(), player::UIEvent::EMPTY_SCENARIO, [this] { startWhenScreenIsFree(); });
        farm::BuilderState::instance()->animations().dispatchIfEmptyScenario();
    }
}

/// The last scene may have opened a dialog, and several lessons may pass the first two stages in one call.
void TutorialMetaSteps::startWhenScreenIsFree() {
    _gate.clear();
    if (!isMetaState() || prepared()) {
        return;
    }
    const DialogManager& dialogs = DialogManager::getInstance();
    const DialogManager::Dialog* const top = dialogs.currentWindow();
    // Queued dialogs count only while they may be shown: two in the queue under a lock don't hold
    // the lesson back.
    const bool isAboutToOpen = dialogs.queueWindowsCount() > 0 && !dialogs.lockedShow();
    // A lesson about a dialog needs that one on top, fully open and not closing; the others need
    // no dialog at all.
    const bool isFree = hostDialog().empty() ? !top && !isAboutToOpen
                                             : top && top->name() == hostDialog() && top->opened() && !top->closed();
    if (isFree && !field().isToolInUse() && !shell::ITutorialGate::isLessonRunning()) {
        prepareAndStart();
    } else {
        // Goes back to the virtual first stage, so a subclass with its own gate repeats that one.
        _gate.after(LOOK_AGAIN_SECONDS, [this] { startWhenAllDialogsClosed(); });
    }
}

// Running.

Ref<flow::TutorialActionItem> TutorialMetaSteps::getAction(const player::TutorialActionsData& actionsData) {
    const std::optional<MetaAction> action = createMetaAction(stepData(), actionsData);
    return action ? itemFactory(actionsData, action->utils, action->delays) : nullptr;
}

void TutorialMetaSteps::prepare() {
    TutorialActionStepsBase::prepare();
    CategoryTutorial::sendMetaEvent(stepData().tutorialType, 0, "MetaStart");
    onDialog(_running, DialogEvent::OPEN_DIALOG, [this](std::string_view id) { yieldToDialog(id); });
}

void TutorialMetaSteps::prepareAndStart() {
    prepare();
    view().setIsTutorial(true);
    if (!startTutorial()) {
        _running.after(0, [this] { clean(); });  // once the subclass has added its listeners
    }
}

/// Clearing the view between two actions also removes the skip button.
void TutorialMetaSteps::execute() {
    skipUtils();
    TutorialActionStepsBase::execute();
}

void TutorialMetaSteps::nextWhenOpened(std::vector<std::string_view> dialogIds) {
    constexpr double OPENING_SECONDS = 0.4;
    _expectedDialogs = std::move(dialogIds);
    onDialog(_running, DialogEvent::OPEN_DIALOG, [this](std::string_view id) {
        // yieldToDialog() reads the same list, so an expected dialog advances the lesson and
        // doesn't end it as an intruder.
        if (std::ranges::count(_expectedDialogs, id) > 0) {
            view().hideAll();
            _pause.clear();
            // Held by _pause, the wait screen stays until the dialog has finished opening, and
            // clearing the group takes it away.
            _pause.hold(DialogManager::getInstance().showWaitScreen(shell::WaitScreen::Invisible));
            _pause.after(OPENING_SECONDS, [this] { nextWhenDialogStands(); });
        }
    });
}

void TutorialMetaSteps::nextWhenDialogStands() {
    const DialogManager::Dialog* const top = DialogManager::getInstance().currentWindow();
    // A dialog that is still opening gets another look. One that is already closed or gone
    // advances the lesson too, which would otherwise wait without end.
    if (top && !top->opened() && !top->closed()) {
        _pause.after(LOOK_AGAIN_SECONDS, [this] { nextWhenDialogStands(); });
    } else {
        _pause.clear();
        next();
    }
}

/// The overlay would keep the player from closing the dialog. The delay lets the lesson end in its own way, where the
/// player's last action has also opened the dialog.
void TutorialMetaSteps::yieldToDialog(std::string_view id) {
    constexpr double GRACE_SECONDS = 0.5;
    if (std::ranges::count(_expectedDialogs, id) == 0) {
        // Copies the id, as the view may not outlast the event.
        _running.after(GRACE_SECONDS, [this, name = std::string(id)] {
            const DialogManager::Dialog* const dialog = DialogManager::getInstance().getWindow(name);
            // A dialog that was closed within the delay no longer matters.
            if (dialog && !dialog->isInTopLayer()) {
                clean();
            }
        });
    }
}

void TutorialMetaSteps::onTimerEnd(bool isTooEarly) {
    if (!isTooEarly) {
        _pause.clear();
        next();
        return;
    }
    // Taking the action out means that analyticsSendDoneStep() can't report the same one as done.
    // A key "well" is sent as "well_no_boosted".
    if (const player::TutorialActionsData* const action = std::exchange(currentStartedData, nullptr)) {
        CategoryTutorial::sendMetaEvent(stepData().tutorialType, action->actionId,
                                        action->analyticsKey.value_or("") + "_no_boosted");
    }
    clean();
}

void TutorialMetaSteps::analyticsSendDoneStep() {
    if (const player::TutorialActionsData* const action = std::exchange(currentStartedData, nullptr)) {
        CategoryTutorial::sendMetaEvent(stepData().tutorialType, action->actionId,
                                        action->analyticsKey.value_or("") + "_Done");
    }
}

void TutorialMetaSteps::next() {
    // The index is negative before the first action. Saving at this point means that a lesson
    // broken off later isn't repeated.
    if (prepared() && actionIndex() < 0) {
        saveStepCompete();
    }
    TutorialActionStepsBase::next();
}

void TutorialMetaSteps::skipTutorial() {
    saveStepCompete();
    TutorialActionStepsBase::skipTutorial();
    CategoryTutorial::skipMeta(stepData().tutorialType, actionIndex());
}

void TutorialMetaSteps::clean() {
    // Drops _waiting too, so the farm's next start doesn't bring the lesson back unless
    // subscribe() is called again.
    removeHandlers();
    TutorialActionStepsBase::clean();
    // Sent last, when this lesson has already dropped its own listeners.
    player::TriggerManager::getInstance().dispatchTrigger("afterTutorial", stepData().tutorialType);
}

// The farm.

bool TutorialMetaSteps::isMetaState() {
    const farm::BuilderState* const state = farm::BuilderState::instance();
    return state && state->active() && state->getField();
}

TutorialMetaSteps::FieldObject TutorialMetaSteps::building() const {
    // Null off the farm as well as for a building that isn't there.
    return isMetaState() ? field().getObject(farm::NameSelector{_buildingData->name}) : nullptr;
}

bool TutorialMetaSteps::cheskBuilding(const FieldObject& object) const {
    if (!isNamed(object)) {
        return false;
    }
    const farm::BuildingDO* const upgrade = object->data().upgradeInfo;
    // A building with an upgrade must have the named one, with no time remaining; a building
    // without one matches a record that names none. The right upgrade with 5 still to go doesn't
    // match.
    return upgrade ? upgrade->name == _buildingData->upgradeName && object->timeRemain() == 0
                   : _buildingData->upgradeName.empty();
}

void TutorialMetaSteps::onField(flow::Subscriptions& subscriptions, const char* type,
                                std::function<void(const FieldObject&)> handler) {
    // Needs the farm's field, so this may be called only once the farm has started.
    subscriptions.on(field().events(), type, [handler = std::move(handler)](events::Event& event) {
        handler(event.data().asObject<farm::BuilderObjectBase>());
    });
}

void TutorialMetaSteps::onDialog(flow::Subscriptions& subscriptions, events::EventOf<DialogEvent> type,
                                 DialogHandler handler) {
    subscriptions.on(ed(), type,
                     [handler = std::move(handler)](DialogEvent& event) { handler(event.queueNode->windowName); });
}

}  // namespace game::lessons
