/*
 * Gives the leaderboard panel a window: the element PopupCanvas of the template is the panel
 * itself. The dialog passes its initialization and the end of its opening movement on to the
 * panel, and closes by the button or the escape key.
 */
#include "dialogs/leaderboard/LeaderboardDialog.h"

#include "ui/elements/whenClicked.h"

namespace game::dialogs {

const ClassInfo& LeaderboardDialog::info() {
    static const ClassInfo info = ClassInfo::of<LeaderboardDialog, DialogWindowScenery>("dialogs.LeaderboardDialog")
                                      .bind(&LeaderboardDialog::_panel, "PopupCanvas");
    return info;
}

void LeaderboardDialog::construct() {
    DialogWindowScenery::construct();
    _analyticsKey = "LeaderboardDialog";
    setTemplates({.socialLandscape = "leaderboardDialog",
                  .mobileLandscape = "leaderboardDialog_mob_landscape",
                  .mobilePortrait = "leaderboardDialog_mob_portrait"});
}

void LeaderboardDialog::initialize() {
    ui::whenClicked(this, _panel->getButton("ButtonClose"), [this] { close(); });
    // Lets the panel return to its info row after a resize, if that row was in view.
    _panel->keepsInfoInView = true;
    // The panel takes the parameters of a menu tab but doesn't use them, so none are needed.
    _panel->initialize(nullptr);
}

void LeaderboardDialog::completeTweenOpen() {
    DialogWindowScenery::completeTweenOpen();
    // Until this call the panel holds back its info button.
    _panel->onOpen();
}

bool LeaderboardDialog::onEscapeButtonClicked() {
    close();
    return true;
}

}  // namespace game::dialogs
