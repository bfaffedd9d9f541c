/*
 * Puts a translated caption on a leaderboard button and opens the leaderboard dialog on a tap.
 * Initialization runs the same caption code as a language change.
 */
#include "widgets/menu/UILeaderboardLabelButton.h"

#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/openDialog.h"
#include "services/text/T.h"

namespace game::widgets {
const ClassInfo& UILeaderboardLabelButton::info() {
    static const ClassInfo info =
        ClassInfo::of<UILeaderboardLabelButton, UILeaderboardButton>("widgets.UILeaderboardLabelButton")
            .bind(&UILeaderboardLabelButton::_tfTitle, "tfTitle");
    return info;
}

void UILeaderboardLabelButton::onUIInitialized() {
    UILeaderboardButton::onUIInitialized();
    onLangChanged();
}

void UILeaderboardLabelButton::onLangChanged() {
    _tfTitle->setText(services::T::domainText("common", "top"));
}

// The base class handles the tap first, so its own reaction still happens before the dialog opens.
void UILeaderboardLabelButton::triggered() {
    UILeaderboardButton::triggered();
    player::openDialog(player::LEADERBOARD_DIALOG);
}

}  // namespace game::widgets
