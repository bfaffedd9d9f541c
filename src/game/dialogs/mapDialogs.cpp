/*
 * Binds the map's dialogs to their keys: finished locations, missing stars, mail, story, presents
 * and policy changes.
 */
#include "player/dialogs/mapDialogs.h"

#include "dialogs/map/AdminRewardDialog.h"
#include "dialogs/map/BonusLocationCompleteDialog.h"
#include "dialogs/map/LocationCompleteDialog.h"
#include "dialogs/map/MailBoxDialog.h"
#include "dialogs/map/MailBoxNoStarsDialog.h"
#include "dialogs/map/NoStarsDialog.h"
#include "dialogs/map/mapNotices.h"
#include "dialogs/story/StorylineDialog.h"
#include "dialogs/system/PolicyChangeDialog.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"

namespace game::app {

void registerMapDialogs(ui::DialogManager& manager) {
    manager.registerDialog<dialogs::LocationCompleteDialog>(player::LOCATION_COMPLETE_DIALOG);
    manager.registerDialog<dialogs::BonusLocationCompleteDialog>(player::BONUS_LOCATION_COMPLETE_DIALOG);
    // BonusLocationOpenDialog, ComingSoonDialog and PresentDialog have no include of their own
    // name, so headers above with other names supply them.
    manager.registerDialog<dialogs::BonusLocationOpenDialog>(player::BONUS_LOCATION_OPEN_DIALOG);
    manager.registerDialog<dialogs::NoStarsDialog>(player::NO_STARS_DIALOG);
    manager.registerDialog<dialogs::MailBoxDialog>(player::MAILBOX_DIALOG);
    manager.registerDialog<dialogs::MailBoxNoStarsDialog>(player::MAILBOX_NO_STARS_DIALOG);
    manager.registerDialog<dialogs::StorylineDialog>(player::STORYLINE_DIALOG);
    // LAST_LOCATION_DIALOG leads to ComingSoonDialog, so look for the key and the class
    // separately.
    manager.registerDialog<dialogs::ComingSoonDialog>(player::LAST_LOCATION_DIALOG);
    manager.registerDialog<dialogs::PresentDialog>(player::PRESENT_DIALOG);
    manager.registerDialog<dialogs::AdminRewardDialog>(player::ADMIN_REWARD_DIALOG);
    // PolicyChangeDialog is kept under dialogs/system, but its row belongs to this list and not to
    // registerSystemDialogs.
    manager.registerDialog<dialogs::PolicyChangeDialog>(player::POLICY_CHANGE_DIALOG);
}

}  // namespace game::app
