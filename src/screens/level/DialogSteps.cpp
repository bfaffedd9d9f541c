#include "screens/level/DialogSteps.h"

#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "player/M3Repository.h"
#include "screens/level/LevelState.h"
#include "shell/dialogs/DialogEvent.h"

namespace game::screens {

void DialogSteps::dispose() {
    _hearingClose.release();
    _next = nullptr;
    cancelDelayed();
}

void DialogSteps::open(std::string_view id, const Ref<Object>& params, Step next, shell::DialogRequestOptions options) {
    player::M3Repository& repository = player::M3Repository::getInstance();
    if (!repository.dialogManager->isDialogRegistered(id)) {
        next();
        return;
    }
    _awaitedDialog = id;
    _next = std::move(next);
    _hearingClose =
        repository.eventDispatcher().listen(shell::DialogEvent::CLOSE_DIALOG, {this, &DialogSteps::onCloseDialog});
    repository.dialogManager->createWindowById(id, params, options);
}

void DialogSteps::onCloseDialog(shell::DialogEvent& event) {
    onDone(event.queueNode->windowName);
}

/// The next step waits a frame: a request for another state closes all dialogs before it replaces the current state.
void DialogSteps::onDone(std::string_view id) {
    if (_next && id == _awaitedDialog) {
        _hearingClose.release();
        after(0, std::exchange(_next, nullptr));
    }
}

void DialogSteps::after(double seconds, Step next) {
    tween::Delayed::call(seconds, this, [this, next = std::move(next)] {
        if (_state.isCurrent()) {
            next();
        }
    });
}

void DialogSteps::cancelDelayed() {
    tween::Tweens::killTweensOf(this);
}

}  // namespace game::screens
