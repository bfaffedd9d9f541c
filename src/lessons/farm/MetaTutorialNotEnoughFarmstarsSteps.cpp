/*
 * Explains one dialog while it stays open. Since hostDialog() names that dialog, the shared gate
 * demands it on top instead of a screen without dialogs. Its opening starts the gate, and its
 * closing moves the lesson on.
 */
#include "lessons/farm/MetaTutorialNotEnoughFarmstarsSteps.h"

#include "player/dialogs/missingItemDialogs.h"
#include "shell/dialogs/DialogEvent.h"
#include "ui/dialogs/DialogManager.h"

namespace game::lessons {

using shell::DialogEvent;

std::string_view MetaTutorialNotEnoughFarmstarsSteps::hostDialog() const {
    return player::LACKS_STARS_DIALOG.id;
}

void MetaTutorialNotEnoughFarmstarsSteps::metagameStateHandler() {
    _visit.hold(Hold([this] { _lastDialog.clear(); }));
    onDialog(_visit, DialogEvent::OPEN_DIALOG, [this](std::string_view id) {
        if (id == hostDialog()) {
            tryStartTutorial();
        }
    });
}

void MetaTutorialNotEnoughFarmstarsSteps::startWhenAllDialogsClosed() {
    _lastDialog.clear();
    onDialog(_lastDialog, DialogEvent::LASTONE_DIALOGS, [this](std::string_view id) {
        if (id == hostDialog()) {
            _lastDialog.clear();
            startWhenScreenIsFree();
        }
    });
    // Asked after subscribing, as the answer comes as the event above.
    ui::DialogManager::getInstance().checkDialogsEmpty();
}

void MetaTutorialNotEnoughFarmstarsSteps::prepareAndStart() {
    // Saved before the start, so an explanation that is cut short isn't given again.
    saveStepCompete();
    TutorialMetaSteps::prepareAndStart();
    onDialog(_running, DialogEvent::START_CLOSING_DIALOG, [this](std::string_view id) {
        if (id == hostDialog()) {
            next();
        }
    });
    next();
}

}  // namespace game::lessons
