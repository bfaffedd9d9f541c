/*
 * Wraps the mail panel in a dialog window. The panel does the loading and listing, while this code
 * wires the close button, gives Escape the same effect, and reports the number of mails when the
 * dialog opens and when it is destroyed.
 */
#include "dialogs/mail/MailDialog.h"

#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/social/mail/MailManager.h"
#include "player/user/M3User.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

namespace {

void trackMailCount(std::string_view event) {
    player::Analytics::trackDesign(event, static_cast<double>(player::MailManager::getInstance().list().size()),
                                   player::M3Analytics::areaLevel(player::M3User::instance().findLastLevel()));
}

}  // namespace

const ClassInfo& MailDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<MailDialog, DialogWindowScenery>("dialogs.MailDialog").bind(&MailDialog::_panel, "PopupCanvas");
    return info;
}

void MailDialog::construct() {
    DialogWindowScenery::construct();
    _analyticsKey = "MailDialog";
    setTemplates({.socialLandscape = "PopupMail"});
}

void MailDialog::initialize() {
    ui::whenClicked(this, _panel->getButton("ButtonClose"), [this] { close(); });
    _panel->initialize(nullptr);
    // The panel has just called checkMail, so this counts whatever the manager's list holds now,
    // whether or not the load has completed.
    trackMailCount("Mail:Quantity:OnOpen");
}

void MailDialog::onDesrtoying() {
    trackMailCount("Mail:Quantity:OnClose");
}

bool MailDialog::onEscapeButtonClicked() {
    close();
    return true;
}

}  // namespace game::dialogs
