/*
 * Takes and gives back the two locks of a speech. The dialog lock can be lifted for a moment and
 * taken again while the blocker stays, and _isLocked decides whether it may be taken again.
 */
#include "farm/field/scenes/speech/SpeechLock.h"

#include "farm/field/scenes/speech/speechDialogs.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/templates/BlackLinesUI.h"

namespace game::farm {

using ui::DialogManager;

void SpeechLock::lock() {
    _isLocked = true;
    _blocker = ui::BlockerManager::getInstance().createBlockerWithDisplay(make<ui::BlackLinesUI>());
    restoreDialogLock();
}

void SpeechLock::unlock() {
    if (!_isLocked) {
        return;
    }
    // It must come before _isLocked is cleared, as it does nothing afterwards.
    restoreDialogLock();  // so that its end runs the queue
    _isLocked = false;
    _blocker.destroy();
    if (DialogManager::getInstance().isWindowOpened(SPEECH_DIALOG.id)) {
        DialogManager::getInstance().closeWindow(SPEECH_DIALOG.id);
    }
    _dialogLock.release();
}

void SpeechLock::liftDialogLock() {
    // This lock overlaps the old one and goes last, at the end of the function, so the release of
    // the old one doesn't run the queue.
    const Hold lastLock = DialogManager::getInstance().addLockShow(/*isCheckQueueAfterwards=*/false);
    _dialogLock.release();
}

void SpeechLock::restoreDialogLock() {
    if (_isLocked) {
        _dialogLock = DialogManager::getInstance().addLockShow();
    }
}

}  // namespace game::farm
