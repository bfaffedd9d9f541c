/*
 * Turns a tap on a named object of a map location into a dialog, a level's start or a move to
 * another location. processLocationClick() recognises the object by its name, reads a level or
 * location number from the rest of the name where there is one, and calls the helper for that
 * kind. The helpers ask M3User for the player's progress to decide what is open, already rewarded
 * or short of stars. The code here keeps no state of its own between taps.
 */
#include "screens/map/processLocationClick.h"

#include "match3/levels/LocationManager.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/billing/RewardEvent.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/openDialog.h"
#include "player/user/M3User.h"
#include "screens/map/StateDialogsHelper.h"
#include "screens/map/checkoutToLocation.h"
#include "services/sound/SoundManager.h"
#include "shell/dialogs/AlertDialogParams.h"

namespace game::screens {

namespace {

void openLevel(const Location& view, int level) {
    const LocationRoadPoint* const marker = view.findLabelOrEvent(level);
    // A level without a marker in this view is handled like a locked one: the tap is reported to
    // analytics, with no dialog and no sound.
    if (!marker || marker->isLocked()) {
        player::Analytics::trackDesign("Interface:MapIcons:LevelLocked", 1, player::M3Analytics::areaLevel(level));
        return;
    }
    StateDialogsHelper::getInstance().levelStarter().openGameStartDialog(level, view.location());
    services::SoundManager::getInstance()->playSound("click");
}

void openRewardEventDialog(int level) {
    if (const Ref<player::RewardEvent> stage = player::M3User::instance().chests().getRewardForLevel(level)) {
        // The mark is set on the very object that getRewardForLevel() returned, and it has to be
        // there before the dialog receives it.
        stage->isChest = true;
        const auto params = make<player::EventWindowParams>();
        params->reward = stage;
        player::openDialog(player::EVENT_DIALOG, params);
    }
}

void showStroryOnClick(int locationId) {
    const auto params = make<player::StorylineWindowParams>();
    params->items = player::M3GameConfig::instance().storyTexts.getStoryLine(locationId);
    // A location without story texts leaves here, before the click is reported, so analytics
    // counts only taps that open the dialog.
    if (params->items.empty()) {
        return;
    }
    // Location 1 shows just the first entry of its story. The list isn't empty at this point, so
    // resize(1) can only shorten it.
    if (locationId == 1) {
        params->items.resize(1);
    }
    params->level = player::M3User::instance().findLastLevelOnLocation(locationId);
    player::CategoryInterface::buttonClickState("Cat:" + player::M3Analytics::areaLocation(locationId));
    player::openDialog(player::STORYLINE_DIALOG, params);
}

void mailBoxClicked(const Location& view, display::DisplayObject& target) {
    const player::M3User& user = player::M3User::instance();
    const match3::LocationData& location = *view.location();
    LocationMailBox* const mailBox = view.locationMc()->getMailBox(location.location);
    const Ref<player::UserLocation> record = user.findLocation(location.location);
    // After the mailbox has been rewarded, a tap does nothing.
    if (!mailBox || (record && record->mailboxRewarded)) {
        return;
    }
    // Reaching the total exactly is enough: with 30 stars needed, 30 open the mailbox and 29
    // don't. Without a user record for the location the dialog about missing stars opens, whatever
    // the count is.
    if (record && user.getCurrentStarsByLocation(location) >= mailBox->totalStars()) {
        mailBox->openMailBoxDialog(target);
        mailBox->setMailBoxEmptyness(true);
    } else {
        mailBox->openMailBoxNoStarsDialog();
    }
}

void bonusLocationClick(const match3::LocationData& location) {
    // The number 0 means that no bonus location belongs to this one. The tap must end here,
    // because the lookup of needStars below dereferences the location it finds.
    if (location.numBonusLocation == 0) {
        const auto alert = make<shell::AlertDialogParams>();
        alert->message = "No bonus location for " + std::to_string(location.location);
        player::openDialog(shell::ALERT_DIALOG, alert);
        return;
    }
    const player::M3User& user = player::M3User::instance();
    const auto stars = make<player::NoStarsWindowParams>();
    stars->bonusLocation = location.numBonusLocation;
    // The player's stars are counted in the tapped location, while the number needed belongs to
    // the bonus location.
    stars->curStars = user.getCurrentStarsByLocation(location);
    stars->needStars = match3::LocationManager::getInstance().getLocationById(stars->bonusLocation)->needStars;
    stars->onSuccessCallback = &checkoutToLocation;
    // A user record for the bonus location lets the player in regardless of stars. With 10 stars
    // of 15 needed, the player goes there if such a record exists and gets the dialog otherwise.
    if (stars->curStars >= stars->needStars || user.findLocation(stars->bonusLocation)) {
        checkoutToLocation(stars->bonusLocation);
    } else {
        player::openDialog(player::NO_STARS_DIALOG, stars, {.top = true});
    }
}

}  // namespace

void processLocationClick(const Location& view, display::DisplayObject& target) {
    const std::string name = target.name();
    // The first match wins, so the order counts for a name that fits several tests. The mailbox's
    // mark may stand anywhere in the name, the prefixes only at its start, and the two chest names
    // must match as a whole.
    if (name.starts_with(LocationUI::BONUS_CLICK)) {
        bonusLocationClick(*view.location());
    } else if (name.starts_with(LocationUI::STORY_CLICK)) {
        showStroryOnClick(numberAfter(LocationUI::STORY_CLICK, name));
    } else if (name.find(LocationMailBox::ELEMENT) != std::string::npos) {
        mailBoxClicked(view, target);
    } else if (name.starts_with(Location::EVENT_PREFIX)) {
        // An event shares its number with a level, so one tap does both: it opens the reward's
        // dialog if the level has a reward, then tries to open the level itself.
        const int level = numberAfter(Location::EVENT_PREFIX, name);
        openRewardEventDialog(level);
        openLevel(view, level);
    } else if (name.starts_with(Location::LEVEL_PREFIX)) {
        openLevel(view, numberAfter(Location::LEVEL_PREFIX, name));
    } else if (name == Location::BONUS_CHEST || name == Location::CHEST ||
               name.starts_with(LocationUI::BONUS_CHARACTER_CLICK)) {
        StateDialogsHelper::getInstance().openChestPresentDialog(name);
    }
}

}  // namespace game::screens
