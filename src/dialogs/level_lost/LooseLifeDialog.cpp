/*
 * Shows the lost life for a moment, then opens the dialog whose id and data came in its own
 * params. The timer and the tap both end in goOn, which closes this dialog, so whichever comes
 * second finds it closed and does nothing.
 */
#include "dialogs/level_lost/LooseLifeDialog.h"

#include "platform/tween/Delayed.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/openDialog.h"
#include "services/text/T.h"

namespace game::dialogs {

const ClassInfo& LooseLifeDialog::info() {
    static const ClassInfo info = ClassInfo::of<LooseLifeDialog, DialogWindowScenery>("dialogs.LooseLifeDialog")
                                      .bind(&LooseLifeDialog::_tfLifeCount, "PopupCanvas.tfLifeCount.tfLifeCount")
                                      .bind(&LooseLifeDialog::_tfDescription, "PopupCanvas.tfDescr.tfDescr");
    return info;
}

void LooseLifeDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates({.socialLandscape = "PopupPreLoose"});
}

void LooseLifeDialog::initialize() {
    _tfLifeCount->setText("-1");
    _tfDescription->setText(services::T::domainText("looseLifeDialog", "description"));
    initTouch();
    addEventListener(display::Event::TRIGGERED, {this, &LooseLifeDialog::onCloseClick});
    tween::Delayed::call(1.5, this, &LooseLifeDialog::goOn);
}

void LooseLifeDialog::goOn() {
    // This also covers a close from outside: the timer may still fire, but no further dialog is
    // opened.
    if (!closed()) {
        const player::LooseLifeWindowParams& next = params(player::LOOSE_LIFE_DIALOG);
        player::openDialog(next.dialogLevelLose, next.dataLevelLose);
        close();
    }
}

}  // namespace game::dialogs
