/*
 * Describes the dialogs of the map as table rows: completed and bonus locations, missing stars,
 * the mailbox, the storyline, presents and notices. Location data is looked up by number in the
 * LocationManager, and other parameters are filled in by hand. Where a dialog reads rewards from
 * the player's data, giveRewards stores them there beforehand.
 */
#include "match3/levels/LocationManager.h"
#include "player/M3Repository.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/user/User.h"
#include "tests/game/dialogs/DialogRow.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::test {
namespace {

Ref<const match3::LocationData> locationNumber(int id) {
    return match3::LocationManager::getInstance().getLocationById(id);
}

// The player holds 21 of 30 stars and so lacks nine. Only the location differs between the rows
// that use this.
Ref<player::NoStarsWindowParams> missingStarsOf(int location) {
    const auto params = make<player::NoStarsWindowParams>();
    params->curStars = 21;
    params->needStars = 30;
    params->bonusLocation = location;
    return params;
}

Ref<player::MailBoxDialogParams> sampleLetter() {
    const auto params = make<player::MailBoxDialogParams>();
    // The dialog gets a MailBoxInfo of its own, made from the one in location 3, because the
    // location itself is shared and const.
    params->mailboxInfo = std::make_shared<player::MailBoxInfo>(locationNumber(3)->mailBox);
    params->testDialog = true;
    return params;
}

// Makes two story items, for levels 1 and 2, that are alike in everything else. The window's own
// level is 2, the same as the last item's.
Ref<player::StorylineWindowParams> sampleStory() {
    const auto params = make<player::StorylineWindowParams>();
    for (const int level : {1, 2}) {
        params->items.push_back(std::make_shared<player::StorylineItem>(player::StorylineItem{
            level, "location2", player::StorylineItem::LEVEL_START, "3", "title_location2", "granny"}));
    }
    params->level = 2;
    return params;
}

// Stores one list of rewards in two places, as adminRewards in the repository's user and as
// bonusRewards in the player's data. That way a single step prepares both the bonus location row
// and the admin reward row.
void giveRewards(EmptyGame& /*game*/) {
    const Value rewards = json(R"([{"name": "coins", "count": 500}, {"name": "makeSuper", "count": 2},
                                   {"name": "unlimitedLives", "count": 3600}])");
    // Works on a clone, so the user held by LocalUserProcessor doesn't gain the extra field. The
    // changed clone takes effect only through setUser.
    Value user = player::LocalUserProcessor::instance().getUser().clone();
    user.set("adminRewards", rewards);
    player::M3Repository::getInstance().setUser(user);
    player::User::instance().updateData(Value::map({{"bonusRewards", rewards}}));
}

// The bonus location rows use number 1002 throughout, also in the missing stars row, while 1
// stands for an ordinary location. A row with an empty closeButton, like the mailbox, has no
// button named for closing it.
const DialogRows MAP_ROWS{
    {.sample = {player::LOCATION_COMPLETE_DIALOG,
                [] { return make<player::LocationCompleteParams>(locationNumber(1)); }},
     .closesOnBack = true},
    {.sample = {player::BONUS_LOCATION_COMPLETE_DIALOG,
                [] { return make<player::LocationCompleteParams>(locationNumber(1002)); }},
     .closesOnBack = true,
     .prepare = giveRewards},
    {.sample = {player::BONUS_LOCATION_OPEN_DIALOG,
                [] { return make<player::BonusLocationOpenDialogParams>(locationNumber(1002)); }},
     .closeButton = "PopupCanvas.ButtonOk"},
    {.sample = {player::NO_STARS_DIALOG, [] { return missingStarsOf(1002); }}, .prepare = &EmptyGame::openStore},
    {.sample = {player::MAILBOX_NO_STARS_DIALOG, [] { return missingStarsOf(1); }}},
    {.sample = {player::MAILBOX_DIALOG, sampleLetter}, .closeButton = ""},
    {.sample = {player::STORYLINE_DIALOG, sampleStory},
     .closeButton = "PopupCanvas.ButtonContinue",
     .closesOnBack = true},
    {.sample = {player::LAST_LOCATION_DIALOG}},
    {.sample = {player::PRESENT_DIALOG}},
    {.sample = {player::ADMIN_REWARD_DIALOG}, .prepare = giveRewards},
    {.sample = {player::POLICY_CHANGE_DIALOG}, .closeButton = "PopupCanvas.ButtonAccept"},
};

}  // namespace
}  // namespace game::test
