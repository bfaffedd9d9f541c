/*
 * Passes server replies on to the objects that own the data, raises user events, and answers
 * questions that combine the rules with the player's progress. The booster questions weigh the
 * required levels in _boostersAvailability against the levels recorded in M3User, so both have to
 * be filled before the answers mean anything. The map questions do the same with M3User and
 * LocationManager. The dialog methods pick a window by connection, billing, video and login, while
 * the error methods gather what is known at that moment.
 */
#include "player/M3Repository.h"

#include <algorithm>

#include "assets/AvatarCacheLoader.h"
#include "match3/levels/LocationManager.h"
#include "net/ApiConnector.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/util/Cc.h"
#include "player/ads/VideoAdManager.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/session/SessionManager.h"
#include "player/billing/BillingItemManager.h"
#include "player/checkedEntries.h"
#include "player/config/GameConfig.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/openDialog.h"
#include "player/social/SocialApi.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/social/tops/LeaderboardTopHelper.h"
#include "player/social/tops/LevelTopHelper.h"
#include "player/support/SupportUtil.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "shell/ITutorialGate.h"
#include "shell/states/StateIds.h"

namespace game::player {

using context::AppContext;
using match3::LocationManager;
using shell::StateIds;

namespace {

// The names are the keys for getReqLevel(), and their order is the order of getLockBoosters(). A
// booster left out of this list is never reported as locked.
constexpr std::string_view ALL_BOOSTERS[] = {
    "wand",      "move",         "paw",           "bonusMoves", "bonusAskedMoves", "lollipop",
    "makeSuper", "makeIceCream", "explodeSquare", "makeLine",   "makeBomb"};
// The order settles ties in getNextUnLockBooster(): of two boosters with the same required level,
// the earlier one is named.
constexpr std::string_view FIELD_BOOSTERS[] = {"wand", "move", "paw", "lollipop"};

}  // namespace

events::EventDispatcher& M3Repository::eventDispatcher() const {
    return *AppContext::current().injector().get<events::EventDispatcher>();
}

// Data from the server.

void M3Repository::setGameConfig(const Value& data) {
    parseEntry("billingItems", [&] { BillingItemManager::getInstance().parse(listEntry(data, "billingItems")); });
    setBoostersAvailability(mapEntry(data, "boostersAvailability"));
    // Raised once the billing items and booster levels are in place, but before GameConfig parses
    // the reply, so a listener that reacts at once must not count on the new configuration.
    dispatchEvent(UserEvent(UserEvent::COINS_DATA_CHANGED));
    GameConfig::instance().parse(data);
}

void M3Repository::setUser(const Value& data) {
    // Clearing first keeps fields of the previous player from surviving where the new data has
    // none. The event comes last, so that listeners find the new player complete.
    User::instance().clear();
    User::instance().parse(data);
    dispatchEvent(UserEvent(UserEvent::USER_SETTED));
}

void M3Repository::syncTimeUtil(const Value& data) {
    TimeUtil::instance().setDiffWithServerTimeMs(data);
}

void M3Repository::updateTimeUtil(double newServerTime) {
    TimeUtil::instance().updateWithServerTimeMs(newServerTime);
}

void M3Repository::setSocialUser(shell::SocialUser user) {
    // The assignment has to come first, because socialIdOnServer() reads socialUser. For a user
    // who isn't an actual one, the generator gets the id kept from before the logout.
    socialUser = std::move(user);
    net::ApiConnector::getInstance().randGeneratorSynced().setUserIdString(socialIdOnServer());
}

void M3Repository::dispatchUserUpdate() {
    dispatchEvent(UserEvent(UserEvent::USER_UPDATED));
}

void M3Repository::dispatchProfileTypeUpdate() {
    dispatchEvent(UserEvent(UserEvent::PROFILE_TYPE_CHANGED));
}

void M3Repository::dispatchShopProfileTypeUpdate() {
    dispatchEvent(UserEvent(UserEvent::SHOP_PROFILE_TYPE_CHANGED));
}

// Unlocking boosters.

std::vector<std::string_view> M3Repository::getLockBoosters() const {
    std::vector<std::string_view> locked;
    std::ranges::copy_if(ALL_BOOSTERS, std::back_inserter(locked), [this](std::string_view booster) {
        // A required level below 1 means that the booster is never locked. With a required level
        // of 12, it stays in the list until level 12 itself is completed; progress elsewhere
        // doesn't count.
        const int level = _boostersAvailability.getReqLevel(booster);
        return level >= 1 && !M3User::instance().isCompleteConcreteLevel(level);
    });
    return locked;
}

bool M3Repository::availableBooster(std::string_view boosterId) const {
    // The list is built anew for each call, so a win counts at once. An id that isn't in
    // ALL_BOOSTERS counts as available.
    return std::ranges::count(getLockBoosters(), boosterId) == 0;
}

std::optional<std::string_view> M3Repository::getNextUnLockBooster() const {
    // The lower bound of 1 also keeps out boosters whose required level is 0.
    const int firstLevelToCome = std::max(M3User::instance().findLastLevel(), 1);
    std::optional<std::string_view> next;
    for (const std::string_view booster : FIELD_BOOSTERS) {
        const int level = _boostersAvailability.getReqLevel(booster);
        // Example: with firstLevelToCome 10 and required levels wand 8, move 15, paw 12 and
        // lollipop 12, wand is passed over, move is taken, paw replaces it, and lollipop doesn't,
        // since 12 is not below 12. The result is paw; it is empty when every required level lies
        // behind the player.
        if (level >= firstLevelToCome && (!next || level < _boostersAvailability.getReqLevel(*next))) {
            next = booster;
        }
    }
    return next;
}

std::optional<std::string> M3Repository::unlockBoosterOnCurrentLevel(int level) const {
    const Ref<UserLevel> record = M3User::instance().findLevel(level);
    // A level without a record, or one that wasn't completed for the first time, gives no booster.
    return record && record->completedFirstTime() ? _boostersAvailability.getBonusFromLevel(level) : std::nullopt;
}

void M3Repository::setStarBonus(const Value& data) {
    // The new list replaces the old one, so taking the map's data twice doesn't double the
    // bonuses.
    _starBonuses.clear();
    for (const Value& bonus : listEntry(data, "bonuses").items()) {
        _starBonuses.push_back({bonus["count"].asInt(), bonus["item"].asString(), bonus["stars"].asInt()});
    }
}

// The map.

int M3Repository::nextLocationId() const {
    // The player's progress may be ahead of the locations this game has. If location 7 was opened
    // but only 1 to 5 exist, the loop steps 7, 6, 5 and stops. At 1 it stops without asking
    // whether that location exists.
    int id = std::max(M3User::instance().findLastOpenedLocation(), 1);
    while (id > 1 && !LocationManager::getInstance().isLocationExist(id)) {
        --id;
    }
    return id;
}

shell::GameStateData M3Repository::lastLocationStateData() const {
    return {.stateName = StateIds::MAP,
            .location = LocationManager::getInstance().getLocationById(nextLocationId()),
            .fastOpenLevelStartDialog = true};
}

void M3Repository::gotoLastLocation() {
    if (!stateManager) {
        return;
    }
    const shell::GameStateData data = lastLocationStateData();
    stateManager->manualStateRequest(data.stateName, data);
}

// Dialogs and social networks.

bool M3Repository::showCoinsDialog(ShopCoinsWindowParams::CloseCallback onClose, bool lacksCoins) {
    // The purchase that lacked coins has ended by then.
    const auto retry = Delegate<void()>::closure(this, [this] { showCoinsDialog(); });
    // The connection is checked before billing and videos. When this dialog opens, onClose is
    // dropped, which is why the result is false.
    if (ConnectDialog::showIfOffline(retry, lacksCoins ? "coins_are_missing" : "shop_needs_connection")) {
        return false;
    }
    const bool canBuy = SocialApi::getInstance().isBillingSupported();
    // A shop that can sell opens whether or not there is a video; videos matter only where billing
    // isn't supported.
    if (!canBuy && !VideoAdManager::getInstance().isAvaliable()) {
        openDialog(AD_NOT_AVAILABLE_DIALOG, nullptr, {.top = true});
        return false;
    }
    return openDialog(canBuy ? SHOP_COIN_DIALOG : SHOP_COIN_VIDEO_DIALOG,
                      make<ShopCoinsWindowParams>(std::move(onClose)), {.top = true});
}

void M3Repository::showInviteDialog() {
    SocialApi& social = SocialApi::getInstance();
    const std::string code = social.networkCode();
    // The two FB codes skip the friend list even when requests to several users are allowed: a
    // logged-in player gets the network's invite box there, anyone else the offer to switch
    // networks.
    if (social.isAllowedMultiUserRequests() && code != NetworkCodes::FB && code != NetworkCodes::FB_INSTANT) {
        social.openFriendListDialog(make<FriendsListParams>(/*isEmpty=*/false));
    } else if (social.isLoginedIn()) {
        social.showInviteBox();
    } else {
        SocialNetworkConnectManager::getInstance().showSwitchNetworkDialog();
    }
}

void M3Repository::onSocialNetworkLogout() {
    assets::AvatarCacheLoader::getInstance().unloadAll();
    resetTops();
}

void M3Repository::resetTops() {
    GameTopHelper::getInstance().resetCache();
    LeaderboardTopHelper::getInstance().resetCache();
    LevelTopHelper::getInstance().resetCache();
}

void M3Repository::socialAcivateApp() {
    if (SocialApi* socialApi = AppContext::find<SocialApi>()) {
        socialApi->onAcivateApp();
    }
}

bool M3Repository::isSoftUpdateWindowAllowedToShowNow() const {
    const std::string_view state = getCurrentStateName();
    // A level state that is still being set up doesn't block the window; only an initialized one
    // does.
    return (state != StateIds::LEVEL && state != StateIds::TUTORIAL_LEVEL) || !isCurrentStateInitialized();
}

bool M3Repository::openSoftUpdate(std::string_view updateType) {
    if (updateType == "static_reload") {
        const LocationManager::Location last = LocationManager::getInstance().getLastExistingLocation();
        // If the map ends at location 9, a player whose last opened one is 8 passes, since 8 + 1 =
        // 9, while 7 or 9 is refused. Other update types skip this test.
        if (!last || last->location != M3User::instance().findLastOpenedLocation() + 1) {
            return false;
        }
    }
    return Repository::openSoftUpdate(updateType);
}

// Error reports. An error may come before the player's members are installed.

std::string M3Repository::getAboutData() const {
    Value about = Value::map();
    if (currentState()) {
        about.set("state", getCurrentStateName());
    }
    // find() is used because the gate may be absent, and its mere presence sets "tutor". User is
    // read only inside this branch, so a report without a tutorial doesn't depend on it.
    if (const shell::ITutorialGate* const tutorial = context::AppContext::find<shell::ITutorialGate>()) {
        about.set("tutor", true);
        about.set("step", User::instance().tutorial().step);
        if (const std::optional<int> action = tutorial->levelLessonAction()) {
            about.set("action", *action);
        }
    }
    // A null level in the report means that none was chosen yet.
    about.set("level", selectedLevel.empty() ? Value() : selectedLevel);
    return writeJson(about);
}

void M3Repository::additionalDataToLog() {
    if (!replay.empty()) {
        Cc::log("Replay: " + replay);
    }
}

void M3Repository::sendErrorLog() const {
    SupportUtil::sendLog("err", /*withScreenshot=*/true);
}

void M3Repository::trackError(const std::string& error, const std::string& place) const {
    // One error goes out three ways: to the session's end record, as a critical error with the
    // state from getAboutData(), and as a count by place, such as "Error:map" for the place "map".
    SessionManager::sendErrorForSessionEnd(error);
    Analytics::trackError(error, "critical", getAboutData());
    Analytics::trackDesign("Error:" + place, 1);
}

}  // namespace game::player
