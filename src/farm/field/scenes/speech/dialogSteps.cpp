/*
 * Plays the steps of a speech that show a dialog. openDialog() lifts the speech's dialog lock,
 * asks for the dialog and waits for its opening; then the lock is restored and watchDialog() waits
 * for the closing, which ends the step. If the dialogs run out before it has opened, the step
 * gives up, so that the speech doesn't hang. Talk and fade steps can also take over a dialog that
 * is already open.
 */
#include "farm/field/scenes/speech/dialogSteps.h"

#include "farm/field/BuilderState.h"
#include "farm/field/scenes/speech/speechDialogs.h"
#include "platform/util/Cc.h"
#include "player/config/GameConfig.h"
#include "player/dialogs/mapDialogs.h"
#include "services/text/T.h"

namespace game::farm {

using shell::DialogEvent;
using ui::DialogManager;

void DialogStepScenario::openDialog(std::string_view id, const Ref<Object>& params,
                                    shell::DialogRequestOptions options) {
    // The name alone isn't enough, since other code may ask for the same dialog; the parameter
    // object tells the requests apart. Where params is null, it matches a request of that name
    // without parameters.
    const auto isOwn = [name = std::string(id), params](const DialogEvent& event) {
        const shell::DialogQueueNode& node = *event.queueNode;
        return node.windowName == name && node.windowParam == params;
    };
    const auto onDropped = [this, name = std::string(id)] {
        // Once the dialog has opened, an empty queue is no failure, and its closing ends the step
        // instead.
        if (!_isOpen && !aborted()) {
            state().animations().speechLock().restoreDialogLock();
            giveUp("the dialog \"" + name + "\" doesn't open");
        }
    };
    on(ed(), DialogEvent::OPEN_DIALOG, [this, isOwn](DialogEvent& event) {
        if (isOwn(event) && !_isOpen) {
            state().animations().speechLock().restoreDialogLock();
            watchDialog(*DialogManager::getInstance().currentWindow());
        }
    });
    on(ed(), DialogEvent::EMPTY_DIALOGS, [onDropped](events::Event&) { onDropped(); });
    // The listeners above must be in place before this, because the dialog may open while
    // createWindowById() is still running.
    state().animations().speechLock().liftDialogLock();
    DialogManager::getInstance().createWindowById(id, params, options);
    // If the dialog has already opened, _isOpen is set and onDropped() does nothing; otherwise the
    // request was turned down and no event need follow.
    if (!DialogManager::getInstance().windowInQueue(id)) {
        onDropped();
    }
}

void DialogStepScenario::watchDialog(ui::DialogWindowScenery& dialog) {
    _isOpen = true;
    // The queue node is compared so that the closing of another dialog doesn't end this step.
    on(ed(), DialogEvent::CLOSE_DIALOG, [this, node = dialog.queueNode()](DialogEvent& event) {
        if (event.queueNode == node) {
            gotoNextStep();
        }
    });
    onDialogOpened(dialog);
}

// Talking.

void AnimationSpeakCharacterTalkScenario::play() {
    const auto line = make<SpeechDialogParam>(player::ScenarioData::Steps{_step});
    ui::DialogWindowScenery* const open = DialogManager::getInstance().getWindow(SPEECH_DIALOG.id);
    // The cast gives null both when no window is open and when the window isn't a speech dialog; a
    // new one is then requested.
    if (auto* const speaking = dynamic_cast<ISpeechDialog*>(open); speaking && !open->closed()) {
        // Watched before the new line is set, so that the step already hears the dialog when the
        // line begins.
        watchDialog(*open);
        speaking->initializeSpeech(*line);
    } else {
        openDialog(SPEECH_DIALOG.id, line, {.top = act()->speech().forceShow});
    }
}

void AnimationSpeakCharacterTalkScenario::onDialogOpened(ui::DialogWindowScenery& dialog) {
    on(dialog, ISpeechDialog::CLOSING,
       [this, &dialog](display::Event& event) { onSpeechDialogClosing(dialog, event.data().asBool()); });
}

void AnimationSpeakCharacterTalkScenario::onSpeechDialogClosing(ui::DialogWindowScenery& dialog, bool skipsAll) {
    // Held for the whole call, because closing the dialog may end this step and with it the act.
    const Ref<AnimationSpeakActScenario> parent = act();
    // If a character talks next, the dialog stays open for that step to take over. After step 2
    // that means a talk in step 3 of this act or in step 0 of the next one. Otherwise the dialog
    // is closed, and its CLOSE_DIALOG event moves the speech on.
    if (!skipsAll && (parent->hasTalk(_step.step + 1) || (parent->nextAct && parent->nextAct->hasTalk(0)))) {
        gotoNextStep();
        return;
    }
    if (!dialog.closed()) {
        dialog.close();
    }
    if (skipsAll) {
        parent->skipScenario();
    }
}

// Other dialogs.

void AnimationMailboxScenario::play() {
    if (const auto task = player::GameConfig::instance().tasks.getByName(_step.text("buildingName"))) {
        openDialog(player::MAILBOX_TASK_DIALOG.id, make<player::MailBoxDialogWithTaskParams>(task), {.top = true});
    } else {
        // Without a task of that name there is nothing to show, and the speech goes on at once.
        gotoNextStep();
    }
}

void ScreenFadeScenario::play() {
    const auto onFaded = Delegate<void()>::closure(this, [this] { gotoNextStep(); });
    ui::DialogWindowScenery* const open = DialogManager::getInstance().getWindow(SCREEN_FADE_DIALOG.id);
    if (!_step.isSet("fadeOut")) {
        const auto params = make<shell::DialogWindowParams>(onFaded);
        params->message = services::T::text(_step.text("textId"));
        // Besides the delegate, the closing of the dialog also leads to gotoNextStep(), through
        // watchDialog().
        openDialog(SCREEN_FADE_DIALOG.id, params, {.top = true, .force = true});
    } else if (auto* const fade = dynamic_cast<IScreenFadeDialog*>(open)) {
        // A step with "fadeOut" opens nothing itself: it needs the fade dialog that is already
        // there, and without one it ends at once.
        watchDialog(*open);
        fade->fadeOut(onFaded);
    } else {
        gotoNextStep();
    }
}

void ShowDialogScenario::play() {
    const std::string name = _step.text("dilalogName");
    Cc::log("ShowDialogScenario open dialog: " + name);
    // As no parameters are passed, openDialog() recognises this dialog by its name and the null
    // parameter.
    openDialog(name, nullptr, {.top = true, .force = true});
}

}  // namespace game::farm
