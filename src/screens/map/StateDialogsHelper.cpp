/*
 * Chooses the dialogs that follow the map's entry sequence and the order in which they are
 * requested. showDialogs() resets what belongs to one visit, picks a sequence by what came before
 * (the first visit, an ended level, an event's level or nothing) and then turns to the start
 * dialog of the next level. The steps rely on the conditions at the end and open their dialogs
 * mainly through request(), which counts them, so that less important steps can hold back once
 * something has been requested. The steps share the repository's level result, which may be
 * cleaned only after they have read it.
 */
#include "screens/map/StateDialogsHelper.h"

#include <fmt/format.h>

#include <algorithm>

#include "farm/model/tasks/FarmTaskManagerModule.h"
#include "farm/model/user/FarmUser.h"
#include "flow/tutorial/TutorialEvent.h"
#include "match3/levels/LocationManager.h"
#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/billing/RewardEvent.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/events/GameEventsManager.h"
#include "player/quests/QuestManager.h"
#include "player/social/SocialApi.h"
#include "player/social/mail/MailManager.h"
#include "player/social/tops/LeaderboardTopHelper.h"
#include "player/support/AppRating.h"
#include "player/time/localDate.h"
#include "player/user/DailyBonusHelper.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/level/afterLevel.h"
#include "screens/map/location/Location.h"
#include "services/sound/SoundManager.h"
#include "services/storage/LocalData.h"
#include "shell/config/ApplicationConfig.h"

namespace game::screens {

using match3::LocationManager;
using player::LevelResultDO;
using player::M3Repository;
using player::M3User;
using player::User;

namespace {

// The two limits have the same value but are compared differently: sales begin at level 10 itself,
// while the request for a rating needs a higher level, so 11 is the first.
constexpr int FIRST_LEVEL_WITH_SALES = 10;
constexpr int LAST_LEVEL_WITHOUT_RATING = 10;

// A reference into the repository, so what is changed through it is also seen by MapState and on
// the next visit.
LevelResultDO& lastResult() {
    return M3Repository::getInstance().levelResult;
}

bool isPhone() {
    return shell::ApplicationConfig::getInstance().isMobile();
}

void tellTutorial(const char* type) {
    M3Repository::getInstance().eventDispatcher().dispatchEvent(flow::TutorialEvent(type));
}

// Needs a player with at least one offer, since it reads the end of the list. Both callers have
// just taken the action from that list.
Ref<player::WelcomeBackWindowParams> offerParams(const Ref<player::BillingAction>& action) {
    const auto params = make<player::WelcomeBackWindowParams>();
    params->action = action;
    params->isLast = action == M3User::instance().specialOffer()->data().back();
    return params;
}

}  // namespace

template <class Params>
void StateDialogsHelper::request(shell::DialogKey<Params> key,
                                 const Ref<typename shell::DialogKey<Params>::Parameters>& params,
                                 shell::DialogRequestOptions options) {
    // isFirstDialog() goes by this count, so a dialog requested here keeps the optional ones after
    // it away. Dialogs that are opened through player::openDialog() directly leave the count
    // alone.
    ++_windowCount;
    player::openDialog(key, params, options);
}

// The sequences.

void StateDialogsHelper::showDialogs(Visit visit) {
    const M3User& user = M3User::instance();
    // The visit, the count and the flag are set before any step runs. A count left over from the
    // last map would silence the optional dialogs of this one.
    _visit = std::move(visit);
    _windowCount = 0;
    _leaveMapState = false;
    // The switch to this map has closed whatever had been offered before, perhaps unseen.
    for (const Ref<player::UserGameEvent>& event : User::instance().events().getCompletedEvents()) {
        // With the flag cleared, showEventsRewardDialog() may offer the event's reward again.
        event->rewardDialogStacked = false;
    }
    // On a bonus location the player's progress there counts, elsewhere the progress on the main
    // road. The location celebration and the sale's condition use this value.
    _lastLevel =
        _visit.location->isBonus ? user.findLastLevelOnLocation(_visit.location->location) : user.findLastLevel();

    // A visit that opens a start dialog at once puts the first-visit dialogs off rather than
    // dropping them: _firstShow stays true, and they come on a later visit. Otherwise they take
    // precedence over the dialogs that follow a level.
    if (_firstShow && !_visit.fastOpenLevelStartDialog) {
        showFirstVisitDialogs();
        _firstShow = false;
    } else if (!lastResult().result.empty()) {
        showAfterLevelDialogs();
    } else if (lastResult().isEventLevel) {
        showEventsRewardDialog();
    } else {
        showScenarioDialog();
    }
    showStartDialog();
    // Set after showStartDialog(), which offers the next level of an event only while the result
    // hasn't been shown.
    lastResult().isShown = true;
    tellTutorial(flow::TutorialEvent::MAP_WINDOWS_ADDED);
}

void StateDialogsHelper::showFirstVisitDialogs() {
    // The steps that don't look at the count come first. showUnlimitedExpired() and
    // showInvitations() at the end do look at it, and open something only if nothing was requested
    // before them.
    if (const Ref<player::DailyBonusData> bonus = player::DailyBonusHelper::getInstance().check()) {
        request(player::DAILY_BONUS_DIALOG, make<player::DailyBonusWindowParams>(bonus));
    }
    if (!isPhone() && User::instance().isNeedToAcceptPolicy()) {
        request(player::POLICY_CHANGE_DIALOG);
    }
    for (const Ref<player::WelcomeBackWindowParams>& params : welcomeBackParams()) {
        request(player::WELCOME_BACK_DIALOG, params, {.top = true});
    }
    if (adminRewards()) {
        request(player::ADMIN_REWARD_DIALOG);
    }
    showActionDialog(true);
    // The free sale is for eligible players without a running sale; a running one has been dealt
    // with by the line above.
    if (M3Repository::getInstance().socialUser.isEligiblePromo && !User::instance().billingAction()->available()) {
        request(player::SALE_FREE_DIALOG);
    }
    showScenarioDialog();
    showRewardFromEvent();  // of a level that was won offline, or just before the game ended
    showPendingRewards();
    showUnlimitedExpired();
    showInvitations();
}

void StateDialogsHelper::showAfterLevelDialogs() {
    // What the level itself has brought comes first: story, gifts, celebration, rewards and
    // unlocked things. The rating, the invitations and the sale ask isFirstDialog() and so fill
    // the gap when there was nothing of that kind.
    showScenarioDialog();
    showGiftDialog();
    showLocationCompleteDialog();
    showRewardFromEvent();
    if (bonusLocationOpened(lastResult())) {
        request(player::BONUS_LOCATION_OPEN_DIALOG, make<player::BonusLocationOpenDialogParams>(_visit.location));
    }
    if (completeQuest(lastResult())) {
        request(player::QUEST_DIALOG);
    }
    showOpenBoosters();
    showPendingRewards();
    showUnlimitedExpired();
    showRateDialog();
    // Offered only when the result has no ended level and nothing else has been requested.
    if (isFirstDialog() && !lastResult().endedLevel() && M3User::instance().canOpenChangeWindow()) {
        request(player::GAME_CHANGE_DIALOG);
    }
    showInvitations();
    showActionDialog(false);
}

/// After a level of an event without a map of its own, the next one is offered here, so that "Try again" does that.
bool StateDialogsHelper::showNextEventLevel() {
    const player::LevelResultDO& result = lastResult();
    // takeLevelResult() leaves goesOn true only for an event's level, and that requires a
    // lastEndedLevel, so the dereference here needs no test of its own. An event with a location
    // is left to the start dialog on its own map.
    const auto event = result.goesOn && !result.isShown && !_visit.location->isEvent
                           ? getCurLevelEvent(result.lastEndedLevel->level)
                           : nullptr;
    // An event that is completed or out of time isn't offered, and showStartDialog() goes on to
    // the ordinary choice. Exactly zero time left still passes.
    if (!event || event->completed() || event->timeLeft() < 0) {
        return false;
    }
    request(player::EVENT_LEVELS_DIALOG, make<player::EventRewardDialogParams>(event));
    return true;
}

void StateDialogsHelper::showStartDialog() {
    // The dialog of the event takes the place of a start dialog, so neither a delay nor the
    // cleaning of the result below is reached.
    if (showNextEventLevel()) {
        return;
    }
    const M3User& user = M3User::instance();
    const match3::LocationData& location = *_visit.location;
    const int lastLevel = user.findLastLevel();
    // Bonus and event locations have a road of their own, so the level to start is looked up
    // there. Elsewhere it is the player's last level overall.
    const int startLevel =
        location.isBonus || location.isEvent ? user.findLastLevelOnLocation(location.location) : lastLevel;
    Cc::logch(LevelStarter::CHANNEL,
              fmt::format("last level: {}, locationLevelEnd: {}", startLevel, location.levelEnd()));
    // The player is already past this location, so it has no next level to offer. If it ended at
    // level 40, a last level of 41 would return here, while 40 would go on.
    if (location.levelEnd() < lastLevel) {
        return;
    }

    // On an event's own map the next level is offered without a wait after one that goes on, but
    // once only, as isShown is set after this method.
    const bool isNextTry = location.isEvent && lastResult().goesOn && !lastResult().isShown;
    const bool isAtOnce = _visit.fastOpenLevelStartDialog || isNextTry;
    // From a certain level on, a player who can do something on the farm isn't hurried into the next level.
    const int disableLevel = shell::ApplicationConfig::getInstance().disableAutoStartPopup();
    // A limit below 1 switches the rule off. With a limit of 30, a player at level 30 still gets
    // the start dialog; at 31 it is withheld if there are enough stars and an open task on the
    // farm. A start that is wanted at once isn't held back.
    if (disableLevel >= 1 && lastLevel > disableLevel && !isAtOnce && userHaveStarsForMeta() &&
        User::instance().tasks().haveAvailableTasks()) {
        Cc::logch(LevelStarter::CHANNEL,
                  fmt::format("disableAutoStartPopup userLastLevel: {}, disableLevel: {}", lastLevel, disableLevel));
        tellTutorial(flow::TutorialEvent::DISABLE_SHOW_START_DIALOG);
    } else if (location.hasLevel(startLevel)) {
        const bool isWon = user.isCompleteConcreteLevel(startLevel);
        // The last level of the last location has been won, so there is nothing further to start.
        if (isWon && startLevel == LocationManager::getInstance().getLastExistingLocation()->levelEnd()) {
            return;
        }
        // A finished bonus location doesn't offer its last level again. In the other cases the
        // level is handed to LevelStarter, whose delay MapState restarts on touches and drops when
        // the map is left.
        if (!(isWon && location.isBonus && startLevel == location.levelEnd())) {
            _levelStarter->addStartDialogDelay(startLevel, _visit.location, isAtOnce);
        }
    }
    // Comes after the decisions above, which still read the result. Without it the next visit
    // could take the same level for a new one.
    lastResult().clean();
}

// Their steps.

void StateDialogsHelper::showActionDialog(bool onStart) {
    const Ref<player::BillingAction>& sale = User::instance().billingAction();
    // At the start an available sale is enough from level 10 on. After a level the dialog must be
    // the first of this visit, and actionBillingItem() must find an occasion.
    const bool isDue = onStart ? sale->available() && M3User::instance().findLastLevel() >= FIRST_LEVEL_WITH_SALES
                               : isFirstDialog() && actionBillingItem();
    if (isDue && player::SocialApi::getInstance().isBillingReady()) {
        request(shell::DialogKey<>{sale->windowName()});
    }
}

void StateDialogsHelper::showScenarioDialog() {
    if (const Ref<player::StorylineWindowParams> params = storyline(_visit.location)) {
        request(player::STORYLINE_DIALOG, params);
    }
}

void StateDialogsHelper::showGiftDialog() {
    const Ref<player::UserSpecialOffer>& offers = M3User::instance().specialOffer();
    if (!offers) {
        return;
    }
    // Goes through a copy of the list, so that the loop stays valid if the player's offers change
    // while the dialogs are requested. Special offers are skipped, since welcomeBackParams()
    // collects them for the first visit.
    for (const Ref<player::BillingAction>& action : std::vector(offers->data())) {
        if (action->isSpecialOffer()) {
            continue;
        }
        request(player::WELCOME_BACK_DIALOG, offerParams(action));
        // This gift ends the round: offers behind it in the list aren't requested this time.
        if (action->isLevel1000Gift()) {
            return;
        }
    }
}

void StateDialogsHelper::showLocationCompleteDialog() {
    const match3::LocationData& location = *_visit.location;
    if (checkCompleteLocation(lastResult(), location.levelEnd())) {
        openLocationCompleteDialog(_visit.location, _visit.onLocationCompleteClosed);
        // checkCompleteLocation() tests this flag, so the same win isn't celebrated twice.
        lastResult().locationCompleteShown = true;
        return;
    }
    // The map may already show the location after the one that was completed.
    const bool hasEvent = User::instance().events().getLocationEventByLocationId(location.location, false) != nullptr;
    // If this location begins at level 41, the level just won must be 40, and the player's last
    // level must lie on this map. Then the location with the number before this one is celebrated.
    // A location that belongs to an event is left out.
    if (!hasEvent && checkCompleteLocation(lastResult(), location.levelBegin() - 1) && location.hasLevel(_lastLevel)) {
        openLocationCompleteDialog(LocationManager::getInstance().getLocationById(location.location - 1),
                                   _visit.onPreviousLocationCompleteClosed);
    }
}

void StateDialogsHelper::openLocationCompleteDialog(const Location& location, const Delegate<void()>& callback) {
    request(_visit.location->isBonus ? player::BONUS_LOCATION_COMPLETE_DIALOG : player::LOCATION_COMPLETE_DIALOG,
            make<player::LocationCompleteParams>(location, callback));
    // Tells MapState that the map is about to be left, so that it postpones the mailbox's hint for
    // a won level.
    _leaveMapState = true;
}

void StateDialogsHelper::showRewardFromEvent() {
    // A reward stays claimable, and is offered again, until its dialog has claimed it. Offline it can't, so once is
    // enough.
    std::vector<Ref<player::RewardEvent>> rewards = rewardFromEvent();
    if (!net::ApiConnector::getInstance().online()) {
        std::erase_if(rewards, [](const Ref<player::RewardEvent>& reward) { return reward->wasOffered; });
    }
    for (const Ref<player::RewardEvent>& reward : rewards) {
        Cc::logch(LevelStarter::CHANNEL, "showRewardFromEvent: " + reward->actionType());
        reward->wasOffered = true;
        const auto params = make<player::EventWindowParams>();
        params->reward = reward;
        // Compared with the end of the filtered list, so the mark falls on the last dialog that is
        // really requested.
        params->isLast = reward == rewards.back();
        request(player::GET_EVENT_DIALOG, params);
    }
}

void StateDialogsHelper::showOpenBoosters() {
    constexpr int UNKNOWN_COUNT = -999;
    const std::optional<std::string> booster = openBooster(lastResult());
    if (!booster) {
        return;
    }
    const player::Rewards& gifts = player::M3GameConfig::instance().rewardsForUser;
    const auto gift = std::ranges::find(gifts, *booster, &player::Reward::name);
    // The number shown comes from the configured gifts for the player. A booster that isn't among
    // them is passed with UNKNOWN_COUNT in place of a number.
    request(player::BOOSTERS_UNLOCK_DIALOG,
            make<player::BoosterUnlockWindowParams>(*booster, gift == gifts.end() ? UNKNOWN_COUNT : gift->count));
}

/// The rewards of the leaderboard, of a bonus location's chest and of live events.
void StateDialogsHelper::showPendingRewards() {
    // The leaderboard opens its dialogs without request(), so its return value is added here to
    // keep the count right for the later steps.
    _windowCount += player::LeaderboardTopHelper::getInstance().showLeaderboardReward();
    if (chestPresent(*_visit.location)) {
        openChestPresentDialog(screens::Location::BONUS_CHEST);
        // Not reset by showDialogs(), so the chest is offered once in the lifetime of this helper
        // and not on each visit.
        _presentDialogShowed = true;
    }
    showEventsRewardDialog();
}

void StateDialogsHelper::openChestPresentDialog(std::string_view targetName) {
    services::SoundManager::getInstance()->playSound("chest_close");
    // The name of the tapped object selects the dialog: CHEST has its own, and any other name,
    // BONUS_CHEST included, gets the common one.
    request(targetName == screens::Location::CHEST ? player::PRESENT_1000_DIALOG : player::PRESENT_DIALOG);
}

/// These dialogs don't count as requested, so they don't silence the later steps.
void StateDialogsHelper::showEventsRewardDialog() {
    const auto offer = [](const auto& key, const Ref<player::UserGameEvent>& event) {
        // Marked before it is opened, so that a second call doesn't stack the same reward again.
        // Such calls do come, as MapState repeats this method whenever a task is completed.
        event->rewardDialogStacked = true;
        player::openDialog(key, make<player::EventRewardDialogParams>(event));
    };
    const player::GameEventsManager::Events completed = User::instance().events().getCompletedEvents();
    // At most one event with a location is offered per call; others of that kind wait for a
    // further call.
    const auto withLocation = std::ranges::find_if(completed, [](const Ref<player::UserGameEvent>& event) {
        return event->eventConfig().isLevelOfLocation() && !event->rewardDialogStacked;
    });
    if (withLocation != completed.end()) {
        offer(player::EVENT_REWARD_DIALOG, *withLocation);
        // On an event's map its reward stands alone. Suppose a location event, a silent one and a
        // plain one are completed: an ordinary map offers the first and the third, an event's map
        // only the first.
        if (_visit.location && _visit.location->isEvent) {
            return;
        }
    }
    for (const Ref<player::UserGameEvent>& event : completed) {
        const player::GameEventData& definition = event->eventConfig();
        // A tournament's reward isn't offered offline. Its flag stays unset, so a later call can
        // still do it.
        if (definition.isTournamentEvent() && !net::ApiConnector::getInstance().online()) {
            continue;
        }
        if (!definition.isParamSet("silent") && !definition.isLevelOfLocation() && !event->rewardDialogStacked) {
            offer(player::EVENT_SINGLE_DIALOG, event);
        }
    }
}

void StateDialogsHelper::showUnlimitedExpired() {
    player::UserLives& lives = M3User::instance().lives();
    // If another dialog came first, or the player is offline, the flag is kept and the notice can
    // follow on a later visit. If lives are unlimited again, it isn't due.
    if (isFirstDialog() && lives.showUnlimitedExpired && !lives.hasUnlimitedLife() &&
        net::ApiConnector::getInstance().online()) {
        lives.showUnlimitedExpired = false;
        request(player::UNLIMITED_LIFE_EXPIRED_DIALOG);
    }
}

void StateDialogsHelper::showRateDialog() {
    const Ref<player::UserLevel>& ended = lastResult().endedLevel();
    // The order of the tests matters: ended may be null, and isWon() stands before its level is
    // read. AppRating is asked last, only when everything else allows the dialog.
    if (isFirstDialog() && player::SocialApi::getInstance().isAllowedAppRate() && lastResult().isWon() &&
        ended->level > LAST_LEVEL_WITHOUT_RATING && player::AppRating::getInstance().needToShowDialog()) {
        request(player::GAME_RATE_DIALOG);
    }
}

/// Requests at most one of these dialogs: the chest event, a live event, the mail, the mobile app, the quest, the
/// friends.
void StateDialogsHelper::showInvitations() {
    // A request raises the count, so the isFirstDialog() tests further down fail after the first
    // dialog. The order of the steps is therefore their priority.
    if (isFirstDialog() && eventCall()) {
        request(player::EVENT_CALL_DIALOG);
        player::FirebaseEventSender::eventStart(M3User::instance().chests().actionType());
    }
    // takeUnannounced() is called only when its dialog can be shown now. Otherwise an event could
    // be taken without the player hearing of it.
    if (const Ref<player::UserGameEvent> event =
            isFirstDialog() ? User::instance().events().takeUnannounced() : nullptr) {
        request(player::CONTEST_INFO_DIALOG, make<player::EventRewardDialogParams>(event));
    }
    if (isFirstDialog() && mailDialog()) {
        request(player::MAP_MENU_DIALOG, make<player::MapMenuDialogParams>(player::MapMenuDialogParams::MAIL));
    }
    // This step may decide to request nothing, and then the quest below still gets its turn.
    if (isFirstDialog() && !isPhone()) {
        showInstallMobDialog();
    }
    const player::QuestManager& quests = player::QuestManager::getInstance();
    if (isFirstDialog() && !isPhone() && quests.openDialogAtStart() && !quests.showed) {
        request(player::QUEST_DIALOG);
    }
    if (isFirstDialog() && lastResult().isWon()) {
        showFriendsInvite();
    }
}

/// Once a day, and not to beginners.
void StateDialogsHelper::showFriendsInvite() {
    constexpr const char* SHOWN_DATE = "friends_invite_dialog_shown_date";
    constexpr int FIRST_LEVEL = 20;
    const player::SocialApi& social = player::SocialApi::getInstance();
    services::LocalData& preferences = services::LocalData::getInstance();
    // The date of the last showing is stored as text and compared for being different, not for
    // being later. A device whose clock is set back therefore also starts a new day.
    if (M3User::instance().findLastLevel() >= FIRST_LEVEL && social.isLoginedIn() &&
        !social.getNotAppFriendsInfo().empty() && preferences.getString(SHOWN_DATE) != player::todayOnDevice()) {
        preferences.setString(SHOWN_DATE, player::todayOnDevice());
        request(player::FRIENDS_INVITE_DIALOG);
    }
}

void StateDialogsHelper::showInstallMobDialog() {
    constexpr const char* SHOWN_DATE = "install_mob_dialog_shown_date";
    const std::string network = player::SocialApi::getInstance().network();
    services::LocalData& preferences = services::LocalData::getInstance();
    // Two networks and players with a linked account are left out. The date has its own key, so
    // this dialog and the friends' invitation don't use up each other's day.
    if (network != player::NetworkCodes::YM && network != player::NetworkCodes::FB_INSTANT &&
        !User::instance().hasLinkedAccount && shell::ApplicationConfig::getInstance().hasMobileVersion() &&
        preferences.getString(SHOWN_DATE) != player::todayOnDevice()) {
        preferences.setString(SHOWN_DATE, player::todayOnDevice());
        request(player::INSTALL_MOB_DIALOG);
    }
}

// The conditions.

std::vector<Ref<player::WelcomeBackWindowParams>> StateDialogsHelper::welcomeBackParams() {
    // Stays empty if the player has no offers. Offers that aren't special are left to
    // showGiftDialog().
    std::vector<Ref<player::WelcomeBackWindowParams>> list;
    if (const Ref<player::UserSpecialOffer>& offers = M3User::instance().specialOffer()) {
        for (const Ref<player::BillingAction>& action : offers->data()) {
            if (action->isSpecialOffer()) {
                list.push_back(offerParams(action));
            }
        }
    }
    return list;
}

bool StateDialogsHelper::adminRewards() {
    return !M3User::instance().adminRewards().empty();
}

Ref<player::StorylineWindowParams> StateDialogsHelper::storyline(const Location& location) {
    const M3User& user = M3User::instance();
    if (!location || !user.showStoryline) {
        return nullptr;
    }
    const player::ScenarioProcessor& story = player::M3GameConfig::instance().storyTexts;
    const LevelResultDO& result = lastResult();
    const bool isLastOpened = location->location == user.findLastOpenedLocation();
    const auto params = make<player::StorylineWindowParams>();
    params->items = story.getStoryLine(location->location);

    // After a first win the text for completing that level goes first. If it has none and this is
    // the last opened location, the text for the newly opened level is taken: for a won level 20
    // that opens 21, the one for completing 20, or else the one for selecting 21.
    if (result.isFirstWin()) {
        params->level = result.endedLevel()->level;
        params->storylineItem = story.getLevelCompleteScenario(params->level);
        if (!params->storylineItem && isLastOpened && result.openedLevel) {
            params->level = result.openedLevel->level;
            params->storylineItem = story.getLevelSelectScenario(params->level);
        }
    } else if (isLastOpened && result.result.empty()) {
        params->level = user.findLastLevel();
        const Ref<player::UserLevel> record = user.findLevel(params->level);
        if (record && record->attempts == 0 && params->level == location->levelBegin()) {
            params->storylineItem = story.getLevelSelectScenario(params->level);
        }
    }
    // Null means that no dialog is requested. That is so without a text for the moment, and also
    // if the location's storyline is empty.
    return params->storylineItem && !params->items.empty() ? params : nullptr;
}

bool StateDialogsHelper::chestPresent(const match3::LocationData& location) const {
    return !_presentDialogShowed && location.isBonus &&
           !M3User::instance().isCompleteEndLevelOnLocation(location.location);
}

bool StateDialogsHelper::eventCall() {
    const player::UserRewardEvent& chests = M3User::instance().chests();
    return chests.available() && !chests.eventCallWindowShowed;
}

bool StateDialogsHelper::mailDialog() {
    return net::ApiConnector::getInstance().online() && player::MailManager::getInstance().needOpenDialog() &&
           !player::MailManager::getInstance().showed;
}

std::vector<Ref<player::RewardEvent>> StateDialogsHelper::rewardFromEvent() {
    return M3User::instance().chests().getRewardsCanClaim();
}

bool StateDialogsHelper::checkCompleteLocation(const LevelResultDO& levelResult, int levelEnd) {
    // isFirstWin() is tested before the ended level is dereferenced. The caller gives the number
    // of the level that closes a location, either this one's end or the level before its
    // beginning.
    return levelResult.isFirstWin() && levelResult.endedLevel()->level == levelEnd &&
           !levelResult.locationCompleteShown;
}

bool StateDialogsHelper::bonusLocationOpened(const LevelResultDO& levelResult) {
    // Without new stars this level can't have been the one that opened the bonus location.
    if (levelResult.gainedStars() <= 0 || !levelResult.bonusLocationOpened) {
        return false;
    }
    const M3User& user = M3User::instance();
    const Location location = LocationManager::getInstance().getLocationFromLevel(levelResult.endedLevel()->level);
    const Ref<player::UserLocation> bonus = user.findLocation(location->numBonusLocation);
    // The stars are counted on the location of the level, while the number needed comes from the
    // bonus location's record. If that asks for 30, then 30 is enough and 29 isn't. A bonus
    // location that doesn't exist in the configuration isn't announced.
    return bonus && bonus->locationData->exist &&
           user.getCurrentStarsByLocation(*location) >= bonus->locationData->needStars;
}

bool StateDialogsHelper::completeQuest(const LevelResultDO& levelResult) {
    const player::QuestManager& quests = player::QuestManager::getInstance();
    return quests.enabled() && (quests.progressAndShowed() || levelResult.firstQuest);
}

std::optional<std::string> StateDialogsHelper::openBooster(const LevelResultDO& levelResult) {
    return levelResult.isFirstWin()
               ? M3Repository::getInstance().unlockBoosterOnCurrentLevel(levelResult.endedLevel()->level)
               : std::nullopt;
}

bool StateDialogsHelper::tutorialMailbox(int level) const {
    const auto starsToOpen = [](const Location& location) { return player::MailBoxInfo(location->mailBox).needStars; };
    const M3User& user = M3User::instance();
    const std::vector<Location>& locations = LocationManager::getInstance().sortLocation();
    // The hint belongs to the first location in the sorted order whose mailbox needs stars; zero
    // stands for one without a condition. Levels of other locations get no hint, even if their
    // mailbox could be opened.
    const auto first = std::ranges::find_if(locations, [&](const Location& each) { return starsToOpen(each) > 0; });
    if (_noMailTutorInThisSession || first == locations.end() || !(*first)->hasLevel(level)) {
        return false;
    }
    const Ref<player::UserLocation> record = user.findLocation((*first)->location);
    // Due when the mailbox hasn't been rewarded yet and the stars suffice; reaching the exact
    // number is enough.
    return record && !record->mailboxRewarded && user.getCurrentStarsByLocation(**first) >= starsToOpen(*first);
}

Ref<player::BillingAction> StateDialogsHelper::actionBillingItem() const {
    const Ref<player::BillingAction>& sale = User::instance().billingAction();
    const M3User& user = M3User::instance();
    // The first occasion is a lost level from level 10 on with too few coins. With a configured
    // minimum of 900, a player with 899 qualifies and one with 900 doesn't.
    const bool hasLostWithoutCoins =
        user.findLastLevel() >= FIRST_LEVEL_WITH_SALES && lastResult().result == LevelResultDO::LEVEL_FAILED &&
        User::instance().currency().coins < player::M3GameConfig::instance().availableActionMinCoins;
    const Ref<player::UserLevel> record = user.findLevel(FIRST_LEVEL_WITH_SALES);
    // The second occasion is arriving at level 10 without having tried it. At least one attempt in
    // this session is required, so merely starting the game there isn't enough.
    const bool hasJustArrived = _lastLevel == FIRST_LEVEL_WITH_SALES && record && record->attempts == 0 &&
                                player::Analytics::getInstance().sessionProgress.attemptsBySession >= 1;
    return sale && sale->available() && (hasLostWithoutCoins || hasJustArrived) ? sale : nullptr;
}

bool StateDialogsHelper::userHaveStarsForMeta() {
    const int needed = User::instance().tasks().getModule<farm::FarmTaskManagerModule>()->getNeedStarsForTasks();
    // Zero means that no task asks for stars, and it must give false, as any number of stars would
    // satisfy it. If 2 are needed, 2 are enough.
    return needed > 0 && farm::FarmUser::instance().farmStars() >= needed;
}

}  // namespace game::screens
