/*
 * Builds the console commands that open dialogs on demand, outside the normal course of play. A
 * handler gathers or makes up the window's parameters and usually passes them with a typed dialog
 * key to openDialog(); a few steps go to the dialog manager directly, to close windows or to
 * create one by name. Commands that depend on the current screen are wrapped in onlyIn, which
 * supplies the map or level state. Where the data for a window is absent, the handlers log a line
 * or simply open nothing.
 */
#include <fmt/format.h>

#include <algorithm>
#include <span>

#include "devtools/commandTables.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/model/user/FarmUser.h"
#include "match3/boosters/BoosterNames.h"
#include "match3/levels/LocationManager.h"
#include "platform/base/random.h"
#include "platform/util/Cc.h"
#include "player/billing/BillingAction.h"
#include "player/billing/BillingItemManager.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/ComixDialogParams.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/dialogs/socialLoginDialogs.h"
#include "player/events/GameEventsManager.h"
#include "player/events/M3EventsManagerModule.h"
#include "player/locations/LocationFactory.h"
#include "player/locations/MailBoxInfo.h"
#include "player/quests/LeaderboardQuest.h"
#include "player/social/SocialApi.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/level/LevelState.h"
#include "screens/map/MapState.h"
#include "shell/config/ApplicationConfig.h"

namespace game::devtools {

using player::findDialogManager;
using player::M3User;
using player::openDialog;
using screens::MapState;

namespace {

constexpr int MOST_FOUND_ITEMS = 100;

// Params is deduced from the key, so a table row names just the dialog. The typed arguments are
// ignored.
template <class Params>
Command::Handler opens(shell::DialogKey<Params> key) {
    return [key](const Arguments&) { openDialog(key); };
}

/// A handler that opens a dialog whose parameters are made from the location on the screen.
template <class Params>
Command::Handler opensForLocation(shell::DialogKey<Params> key) {
    // The location is read when the command runs, not when the table is built, so it follows the
    // player across the map.
    return onlyIn<MapState>([key](MapState& map, const Arguments&) { openDialog(key, make<Params>(map.location())); });
}

// Opens one window per name, in list order, with the user's stock at the time of the command. The
// span does not copy the names, so the list behind it must outlive the handler.
Command::Handler showsUnlocksOf(std::span<const std::string_view> boosters) {
    return [boosters](const Arguments&) {
        for (const std::string_view name : boosters) {
            const int stock = M3User::instance().boosters().getCount(name);
            openDialog(player::BOOSTERS_UNLOCK_DIALOG,
                       make<player::BoosterUnlockWindowParams>(std::string(name), stock));
        }
    };
}

// Edits a clone, so the made-up level 123 stays out of the repository's user. Any text except 0
// selects the warning form: sync and sync 0 open the plain one, sync 1 and even sync false the
// warning.
void showAccountSync(const Arguments& arguments) {
    const auto params = make<player::AccountSyncDialogParams>();
    params->user = shell::Repository::getInstance()->socialUser.clone();
    params->user.level = 123;
    params->isWarning = !arguments.empty() && arguments.text() != "0";
    openDialog(player::ACCOUNT_SYNC_DIALOG, params, {.top = true});
}

void showBestResult(screens::LevelState& level, const Arguments&) {
    const auto params = make<player::BestResultWindowParams>();
    params->state = refTo(&level);
    params->friendInfo = std::make_shared<shell::SocialUser>(player::SocialApi::getInstance().adminSocialProfile());
    params->friendScore = 1000;
    params->myScore = 1001;
    openDialog(player::BEST_RESULT_DIALOG, params);
}

void showWelcomeBack(const Arguments&) {
    if (shell::ApplicationConfig::getInstance().isMobile()) {
        Cc::log("Welcomeback not avaliable on mobile");
        return;
    }
    // An id for which the billing manager returns nothing is skipped, so between zero and four
    // windows open.
    for (const char* name : {"email_special_offer_1_free_lives", "email_special_offer_2_payed",
                             "email_special_offer_2_whale", "email_special_offer_2_not_payed"}) {
        if (const auto item = player::BillingItemManager::getInstance().getItemById(name)) {
            const auto params = make<player::WelcomeBackWindowParams>();
            params->action = player::BillingAction::fakeComebackOffer(item);
            openDialog(player::WELCOME_BACK_DIALOG, params);
        }
    }
}

void showLocationComplete(MapState& map, const Arguments&) {
    openDialog(player::LOCATION_COMPLETE_DIALOG,
               make<player::LocationCompleteParams>(map.location(),
                                                    Delegate<void()>(&map, &MapState::onLocationCompleteClosed)));
}

// Covers the whole group of the current location, so one command may open several windows. Empty
// mailboxes are skipped early; those without rewards are dropped once MailBoxInfo has been built
// from them.
void showMailboxRewards(MapState& map, const Arguments&) {
    for (const auto& location : player::LocationFactory::getLocationGroupForLocationId(map.location()->location)) {
        if (location->mailBox.empty()) {
            continue;
        }
        const auto params = make<player::MailBoxDialogParams>();
        params->mailboxInfo = std::make_shared<player::MailBoxInfo>(location->mailBox);
        params->location = location->location;
        params->testDialog = true;
        if (params->mailboxInfo->hasRewards()) {
            openDialog(player::MAILBOX_DIALOG, params);
        }
    }
}

void showLeaderboardReward(const Arguments&) {
    // The quest may be null, and front() on an empty task list is undefined, so both are checked
    // first. If either fails, nothing opens.
    if (const auto& quest = M3User::instance().leaderboardQuest(); quest && !quest->tasks().empty()) {
        const auto params = make<player::LeaderboardRewardDialogParams>();
        params->data = quest->tasks().front();
        params->reward = true;
        openDialog(player::LEADERBOARD_REWARD_DIALOG, params);
    }
}

void showNoStars(const Arguments&) {
    const auto params = make<player::NoStarsWindowParams>();
    params->curStars = 5;
    params->needStars = 10;
    params->bonusLocation = match3::LocationData::BONUS_OFFSET + 2;
    // The unary plus turns the lambda into a plain function pointer, which works only while it
    // captures nothing.
    params->onSuccessCallback = +[](int location) { Cc::log(fmt::format("NO_STARS_DIALOG Callback {}", location)); };
    openDialog(player::NO_STARS_DIALOG, params, {.top = true});
}

// Missing numbers fall back to the user's last level and its location. The two are independent:
// showStory 12 3 pairs the scenario of level 12 with the story line of location 3. The last
// level's location is looked up even when both are typed, so it must exist.
void showStory(const Arguments& arguments) {
    const int lastLevel = M3User::instance().findLastLevel();
    const int lastLocation = match3::LocationManager::getInstance().getLocationFromLevel(lastLevel)->location;
    const player::ScenarioProcessor& story = player::M3GameConfig::instance().storyTexts;
    const auto params = make<player::StorylineWindowParams>();
    params->level = arguments.integer(1, lastLevel);
    params->storylineItem = story.getLevelSelectScenario(params->level);
    if (params->storylineItem) {
        params->items = story.getStoryLine(arguments.integer(2, lastLocation));
        openDialog(player::STORYLINE_DIALOG, params);
    }
}

void onComixComplete() {
    Cc::log("Comix Complete");
    findDialogManager()->closeWindow(player::COMIX_DIALOG.id);
}

// Windows are closed before the key is checked, so a mistyped key still clears the screen.
// findByKey() reports a miss by returning the NONE entry, hence the comparison of keys.
void showComix(const Arguments& arguments) {
    findDialogManager()->closeAll();
    const match3::ComixDialogData& comic = match3::ComixDialogData::findByKey(arguments.text());
    if (comic.key == match3::ComixDialogData::NONE.key) {
        Cc::log(fmt::format("Comix key: '{}' not found!", arguments.text()));
        return;
    }
    openDialog(player::COMIX_DIALOG, make<player::ComixDialogParams>(comic, &onComixComplete), {.force = true});
}

// The window's name comes from the user's billing action at run time, so the manager creates it by
// name, with null parameters, and no typed key is involved.
void showSaleAction(const Arguments&) {
    if (const auto& action = player::User::instance().billingAction(); action && action->available()) {
        Cc::log(fmt::format("UniversalAction dialog: {}", action->windowName()));
        findDialogManager()->createWindowById(action->windowName(), nullptr, {.top = true});
    }
}

// Walks the active events counting their field goals, then shows the reward of the first active
// event. A third word of 1 makes the walk change real progress: each counted goal gains a random
// amount and its event is completed. Without it the loop only counts.
void showEventReward(const Arguments& arguments) {
    findDialogManager()->closeAll();
    const auto active = player::User::instance().events().getActiveEvents();
    int goalsLeft = arguments.empty() ? randomInt(1, 5) : arguments.integer(2, 9999);
    for (const Ref<player::UserGameEvent>& event : active) {
        for (player::UserTaskCounter& counter : event->counters()) {
            if (counter.config.type != player::M3EventsManagerModule::FIELD_GOAL) {
                continue;
            }
            if (arguments.integer(3) == 1) {
                counter.addValue(randomInt(1, 200));
                event->doComplete();
            }
            --goalsLeft;
        }
        // Tested between events, so the goals of one event are handled together: with a limit of 1
        // and three goals in the first event, the count falls to -2 before the walk stops.
        if (goalsLeft < 1) {
            break;
        }
    }
    if (arguments.number(1, 2) < 0.01) {
        Cc::warn("nah, way too slow");
    }
    // Has to precede front(), which is undefined on an empty list.
    if (active.empty()) {
        Cc::warn("There is no active event");
        return;
    }
    openDialog(player::EVENT_REWARD_DIALOG, make<player::EventRewardDialogParams>(active.front()));
}

void showItemsFound(const Arguments& arguments) {
    Value found = Value::map();
    // sif 3 gives citem0 = 1, citem1 = 2 and citem2 = 3. The clamp raises zero and negative counts
    // to 1 and cuts 5000 down to 100.
    for (int index = 0; index < std::clamp(arguments.integer(1), 1, MOST_FOUND_ITEMS); ++index) {
        found.set(fmt::format("citem{}", index), index + 1);
    }
    openDialog(farm::ITEMS_FOUND_DIALOG, make<farm::ItemsFoundDialogParams>(found), {.top = true});
}

// Opens at most one window, for the first completed collection that also has an effect tied to its
// data. Completed collections without effects are passed over.
void showCollectionComplete(const Arguments&) {
    const farm::FarmUser& user = farm::FarmUser::instance();
    for (const Ref<farm::Collection>& collection : user.collection().collections()) {
        if (collection->completed &&
            !user.effectsManager().findEffectsByCollection(collection->collectionData).empty()) {
            openDialog(farm::COLLECTION_COMPLETED_DIALOG, make<farm::CollectionDialogParams>(collection),
                       {.top = true});
            return;
        }
    }
}

}  // namespace

Commands dialogCommands() {
    using match3::BoosterNames;
    return {
        {"closeAllDialogs", "", [](const Arguments&) { findDialogManager()->closeAll(); }},
        {"showInstallMob sim", "", opens(player::INSTALL_MOB_DIALOG)},
        {"rate", "", opens(player::GAME_RATE_DIALOG)},
        {"sync", "[warning]", showAccountSync},
        {"showBestResult sbr", "", onlyIn<screens::LevelState>(showBestResult)},
        {"showWelcomeBack swb", "", showWelcomeBack},
        {"showLocationComplete slc", "", onlyIn<MapState>(showLocationComplete)},
        {"showLocationReward slr", "", opensForLocation(player::BONUS_LOCATION_COMPLETE_DIALOG)},
        {"showBonusOpen", "", opensForLocation(player::BONUS_LOCATION_OPEN_DIALOG)},
        {"showMailboxReward smr", "", onlyIn<MapState>(showMailboxRewards)},
        {"showLeaderbordReward sleadr", "", showLeaderboardReward},
        {"showLeaderboard shlb", "", opens(player::LEADERBOARD_DIALOG)},
        {"showInvite", "", opens(player::FRIENDS_INVITE_DIALOG)},
        {"newPlayerPromo", "", opens(player::SALE_FREE_DIALOG)},
        {"gamechange", "", opens(player::GAME_CHANGE_DIALOG)},
        {"showComingSoon", "", opens(player::LAST_LOCATION_DIALOG)},
        {"showNoStars", "", showNoStars},
        {"showBoosterUnlock", "", showsUnlocksOf(BoosterNames::BOOSTERS_FIELD_LIST)},
        {"showStartBoosterUnlock", "", showsUnlocksOf(BoosterNames::START_BOOSTERS_LIST)},
        {"showStory", "[#level] [#location]", showStory},
        {"comix", "<key>", showComix},
        {"universalAction", "", showSaleAction},
        {"showEventPreLose", "[#speed] [#goals] [#apply]", showEventReward},
        {"sif", "[#count]", showItemsFound},
        {"scc", "", showCollectionComplete},
    };
}

}  // namespace game::devtools
