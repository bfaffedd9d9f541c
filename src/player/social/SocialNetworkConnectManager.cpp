/*
 * Drives login and logout behind the connect dialog, and binds the game account to the social
 * account by a chain of server commands. A login change or a newly loaded player may start the
 * chain; from then on each reply handler sends the next command, waits for the player, finishes or
 * gives up. The repository's status moves from Connected to Syncing and then to SyncComplete, or
 * to Failed. `_binding` ties replies and dialog answers to the current attempt, while the stored
 * account changes only in the last step of an account change.
 */
#include "player/social/SocialNetworkConnectManager.h"

#include <fmt/format.h>

#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/trackers/KelvoraTracker.h"
#include "player/commands/SessionCommands.h"
#include "player/commands/SettingsCommands.h"
#include "player/commands/replyShapes.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/openDialog.h"
#include "player/dialogs/socialLoginDialogs.h"
#include "player/farm/Farm.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/session/applySyncDiff.h"
#include "player/social/SocialApi.h"
#include "player/social/saveStartParameter.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "shell/states/StateIds.h"

namespace game::player {

using net::ApiConnector;
using services::T;
using shell::ApplicationConfig;
using shell::SocNetStatus;

namespace {

// Applies only to calls with both flags false, where a double tap would undo the first tap.
constexpr double SHORTEST_TOGGLE_PAUSE_MS = 1000;

void logConnect(std::string_view line) {
    Cc::logch("SocialNetworkConnectManager", line);
}

SocNetStatus& socNetStatus() {
    return M3Repository::getInstance().socNetStatus;
}

// If the dialog is already open, `onClose` is dropped. The connect dialog therefore keeps its
// caller's callback in a field, where a later call can replace it.
void openOnce(shell::DialogKey<shell::DialogWindowParams> key, Delegate<void()> onClose) {
    if (!isDialogOpen(key.id)) {
        openDialog(key, make<shell::DialogWindowParams>(std::move(onClose)), {.top = true});
    }
}

void goToFarm() {
    M3Repository::getInstance().stateManager->manualStateRequest(shell::StateIds::FARM, {});
}

/// Without a connection "user.sync" answers itself, with the error inside its "response".
bool hasSyncFailed(const Value& reply) {
    return reply.has("error") || reply.has("local");
}

}  // namespace

SocialNetworkConnectManager& SocialNetworkConnectManager::getInstance() {
    return context::AppContext::get<SocialNetworkConnectManager>();
}

void SocialNetworkConnectManager::construct() {
    SocialApi& social = SocialApi::getInstance();
    social.addEventListener(SocialEvent::LOGIN_CHANGED, {this, &SocialNetworkConnectManager::onLoginChanged});
    social.addEventListener(SocialEvent::NETWORK_SWITCHED, {this, &SocialNetworkConnectManager::onNetworkSwitched});
    // An automatic login may be complete before the start has loaded the player.
    M3Repository::getInstance().addEventListener(
        UserEvent::USER_SETTED, events::Listener::closure(this, [this](events::Event&) { startSyncingIfDue(); }));
}

// What the player asks for.

void SocialNetworkConnectManager::logInOutAndShowDialog(bool doLogin, bool doLogout, Delegate<void()> onCloseCallback) {
    const double now = TimeUtil::localTime();
    // A refused call leaves the timestamp alone, so the pause counts from the last accepted call:
    // after one at 5000, a tap at 5600 is refused and one at 6000 passes. The absolute difference
    // keeps a clock that was set far back from blocking taps until it catches up.
    if (!doLogin && !doLogout && std::abs(now - _lastLogInOutCallTimestamp) < SHORTEST_TOGGLE_PAUSE_MS) {
        Cc::error("logInOutAndShowDialog :: don't tap too fast!");
        return;
    }
    _lastLogInOutCallTimestamp = now;
    _socNetConnectDialogCloseCallback = std::move(onCloseCallback);
    openOnce(SOCIAL_NETWORK_CONNECT_DIALOG, {this, &SocialNetworkConnectManager::onSocNetConnectDialogClosed});

    SocialApi& social = SocialApi::getInstance();
    // `doLogin` wins if both flags are set. With neither, a logged-in player is logged out and
    // anybody else is logged in.
    if (!doLogin && (doLogout || social.isLoginedIn())) {
        social.logout();
    } else {
        logIn();
    }
}

void SocialNetworkConnectManager::logIn() {
    if (!ConnectDialog::showIfOffline({this, &SocialNetworkConnectManager::logIn})) {
        SocialApi::getInstance().login();
    }
}

void SocialNetworkConnectManager::onSocNetConnectDialogClosed() {
    // The field is emptied before the callback runs, so a callback that opens the dialog again can
    // store a new one without losing it.
    std::exchange(_socNetConnectDialogCloseCallback, {})();
}

void SocialNetworkConnectManager::showSwitchNetworkDialog(Delegate<void()> onCloseCallback) {
    if (SocialApi::getInstance().isLoginedIn()) {
        // Both flags are false, so this takes the logout branch and is subject to the pause
        // between taps.
        logInOutAndShowDialog(false, false, std::move(onCloseCallback));
    } else {
        openOnce(CONNECT_DIFFERENT_NETWORK_DIALOG, std::move(onCloseCallback));
    }
}

void SocialNetworkConnectManager::switchNetwork(const std::string& newNetworkCode,
                                                Delegate<void()> onSwitchNetworkCompleted) {
    if (newNetworkCode == SocialApi::getInstance().networkCode()) {
        onSwitchNetworkCompleted();
        return;
    }
    // Stored before the switch starts, so it is in place even if NETWORK_SWITCHED arrives during
    // the call.
    _onSwitchNetworkCompleted = std::move(onSwitchNetworkCompleted);
    SocialApi::getInstance().switchNetwork(newNetworkCode);
}

void SocialNetworkConnectManager::onNetworkSwitched(events::Event& /*event*/) {
    std::exchange(_onSwitchNetworkCompleted, {})();
}

void SocialNetworkConnectManager::changeAppConfingSocialId(const std::string& newSocId) {
    if (!newSocId.empty()) {
        ApplicationConfig::getInstance().setSocialId(newSocId);
        saveStartParameter("socialId", newSocId);
    }
}

// Binding the account.

void SocialNetworkConnectManager::onLoginChanged(events::Event& /*event*/) {
    // A binding survives a login change only in these two states. In any other the login it
    // belonged to is gone, so its replies, token and wait screen go before the listeners are told.
    if (socNetStatus() != SocNetStatus::Connected && socNetStatus() != SocNetStatus::Syncing) {
        endBinding();
    }
    updateStatus();
}

void SocialNetworkConnectManager::updateStatus() {
    dispatchEvent(SocialEvent(SocialEvent::LOGIN_CHANGED));
    startSyncingIfDue();
}

void SocialNetworkConnectManager::startSyncingIfDue() {
    const SocialApi& social = SocialApi::getInstance();
    // Called on login changes and when the player is set, so whichever condition is met last
    // starts the binding. A running binding blocks a second one, and a finished one has left
    // Connected, so repeated events do no harm.
    if (_binding || socNetStatus() != SocNetStatus::Connected || social.currentUserId().empty() ||
        !User::instance().loaded()) {
        return;
    }
    logConnect("startSyncing");
    // Must exist before ask(), which ties the reply to it. The id is remembered because later
    // steps store the one that the server was told.
    _binding = make<Object>();
    _socialId = social.currentUserId();
    ask(make<MethodUserSetSocialId>(_socialId, social.accessToken(), social.networkCode()),
        &SocialNetworkConnectManager::onSetUserIdComplete);
}

/// The commands travel in batches, so the connector gives every failure to this one callback.
void SocialNetworkConnectManager::ask(const Ref<net::Method>& command, Step next) {
    const auto onReply = [this, next](const Value& reply) { (this->*next)(reply); };
    ApiConnector::getInstance().call(command, net::ReplyCallback::closure(_binding.get(), onReply));
}

// Releasing `_tokenOnTrial` gives the connector whatever token the configuration holds at that
// moment: the old one after a failure, the new one once onNewAccountFetched() has stored it.
void SocialNetworkConnectManager::endBinding() {
    _binding = nullptr;
    _newToken.clear();
    _tokenOnTrial.release();
    _waitScreen.release();
}

// The status is set after the logout, so that the logout cannot replace Failed. The binding is not
// ended here: that is left to onLoginChanged(), when it hears of the logout.
void SocialNetworkConnectManager::giveUp(std::string_view message) {
    logConnect(message);
    SocialApi::getInstance().logout();
    socNetStatus() = SocNetStatus::Failed;  // which the player is told of, and not only that nobody is logged in
    updateStatus();
}

void SocialNetworkConnectManager::onSetUserIdComplete(const Value& reply) {
    const Value& response = reply["response"];
    const std::string& result = response["result"].asString();
    // A "relogin" without a token names no account to change to, so it counts as a failure, like
    // any result other than "ok".
    const bool isOtherAccount = result == "relogin" && !response["token"].asString().empty();
    if (reply.has("error") || (result != "ok" && !isOtherAccount)) {
        giveUp("onSetUserIdComplete :: error...");
        return;
    }
    logConnect("onSetUserIdComplete :: result = " + result);
    // Set before the branches, because offerAccountChange() may give up at once and its Failed
    // must not be overwritten.
    socNetStatus() = SocNetStatus::Syncing;
    if (isOtherAccount) {
        offerAccountChange(reply);
    } else {
        M3Repository::getInstance().confirmSocialUser();
        ask(make<MethodUserSync>(true, true), &SocialNetworkConnectManager::onUserSyncCompeted);
        changeAppConfingSocialId(_socialId);
    }
    updateStatus();
}

void SocialNetworkConnectManager::onUserSyncCompeted(const Value& reply) {
    M3Repository::getInstance().resetTops();
    if (hasSyncFailed(reply)) {
        giveUp("onUserSyncCompeted error...");
        return;
    }
    logConnect("onUserSyncCompeted");
    endBinding();
    socNetStatus() = SocNetStatus::SyncComplete;
    const int mask = applySyncDiff(reply["response"]["diff"]);
    updateStatus();
    SocialApi::getInstance().dispatchEvent(SocialEvent(SocialEvent::UPDATE_AVATARS));

    // Each flag tests one bit of the mask. Only changed levels or locations restart the current
    // state; other differences are applied without it.
    const bool isLevelsUpdated = mask & LocalSyncProcessor::DIFF_LEVELS;
    const bool isLocationsUpdated = mask & LocalSyncProcessor::DIFF_LOCATIONS;
    logConnect(fmt::format("onUserSyncCompeted :: update mask = {}, isLevelsUpdated = {}, isLocationsUpdated = {}",
                           mask, isLevelsUpdated, isLocationsUpdated));
    if (shell::IStateManager* states = M3Repository::getInstance().stateManager;
        states && (isLevelsUpdated || isLocationsUpdated)) {
        states->requestRestartStateAfterSync();
    }
}

// Changing to another account. Nothing on the device is touched until the server has the old account's progress and
// the device has the new account's, so a lost connection or a restart at any point loses neither.

void SocialNetworkConnectManager::offerAccountChange(const Value& reply) {
    // Only kept for now. The connector goes on speaking for the old account until that account's
    // progress has been synchronised.
    _newToken = reply["response"]["token"].asString();
    const auto params = make<AccountSyncDialogParams>();
    // A copy, because the level set next is the other account's and must not reach the
    // repository's own record.
    params->user = M3Repository::getInstance().socialUser.clone();
    params->user.level = reply["response"]["level"].toInt();
    params->isWarning = ApplicationConfig::getInstance().socialId().empty();
    // Both answers are tied to the binding, so a dialog left open after a logout can no longer
    // change the account.
    params->onOk = Delegate<void()>::closure(_binding.get(), [this] { onChangeAccountOk(); });
    params->onCancel = Delegate<void()>::closure(_binding.get(), [] { SocialApi::getInstance().logout(); });
    params->rawResponse = reply;
    // Without a dialog no answer would come, and the status would stay at Syncing.
    if (!openDialog(ACCOUNT_SYNC_DIALOG, params, {.top = true})) {
        giveUp("nobody can be asked about the other account");
    }
}

void SocialNetworkConnectManager::onChangeAccountOk() {
    logConnect("onChangeAccountOk");
    // Replacing the object cuts off both answers of the dialog, and the next command is tied to
    // the new one.
    _binding = make<Object>();  // the dialog has no second answer
    _waitScreen = holdWaitScreen();
    // Still sent with the old account's token, so this uploads the progress that the change will
    // remove from the device.
    ask(make<MethodUserSync>(true, true), &SocialNetworkConnectManager::onOldAccountSynced);
}

void SocialNetworkConnectManager::onOldAccountSynced(const Value& reply) {
    if (hasSyncFailed(reply)) {
        giveUp("user.sync was not completed -> logout from SocNet");
        return;
    }
    if (Farm::getInstance().isSyncRunning()) {
        sendToFarm();
        return;
    }
    // The old account is still the stored one, and stays up to date if a later step gives up.
    applySyncDiff(reply["response"]["diff"]);
    ApiConnector& connector = ApiConnector::getInstance();
    // Cleared before the token changes, so that nothing waiting for the old account goes out under
    // the new token.
    connector.clear();
    connector.updateToken(_newToken);
    // The configuration still has the old token, so a restart during the trial comes back to the
    // old account.
    _tokenOnTrial =
        Hold(this, [] { ApiConnector::getInstance().updateToken(ApplicationConfig::getInstance().token()); });
    // Not MethodUserGet, which would store the reply, or answer offline with the old account's player.
    ask(make<net::Method>("user.get", net::Method::Params{},
                          net::MethodFlags{.customResponse = true, .updateLocalData = false, .versionCheck = false}),
        &SocialNetworkConnectManager::onNewAccountFetched);
}

/// The server has not taken the farm of the old account. There the player chooses between the two, and loses neither.
void SocialNetworkConnectManager::sendToFarm() {
    logConnect("the farm is not on the server yet -> logout from SocNet");
    // Not giveUp(), so the status is not set to Failed; the alert below tells the player why
    // instead.
    SocialApi::getInstance().logout();
    const auto alert = make<shell::AlertDialogParams>();
    alert->title = T::text("accountSync_farmFirst_title");
    alert->message = T::text("accountSync_farmFirst");
    alert->textOk = T::text("accountSync_toFarm");
    alert->textCancel = T::text("common_cancel");
    alert->onOk = &goToFarm;
    openDialog(shell::ALERT_DIALOG, alert, {.top = true});
}

void SocialNetworkConnectManager::onNewAccountFetched(const Value& reply) {
    // The last point of return: nothing of the new account has been stored yet, and an incomplete
    // record leaves the old one in place.
    if (!isWholeUserRecord(reply["response"])) {
        giveUp("user.get was not completed -> logout from SocNet");
        return;
    }
    // Emptied before the dialogs close, so that closing the connect dialog does not run a callback
    // from the old account's session.
    _socNetConnectDialogCloseCallback = {};
    if (shell::IDialogManager* dialogs = findDialogManager()) {
        dialogs->closeAll();
        _dialogLock = dialogs->addLockShow();  // until the next state removes all locks
    }
    ApplicationConfig& config = ApplicationConfig::getInstance();
    // Must precede endBinding(), which hands the configuration's token back to the connector.
    config.setAccount(_newToken, SocialApi::getInstance().networkCode(), _socialId);
    M3Repository::getInstance().confirmSocialUser();
    Trackers::getInstance().kelvora().setToken(_newToken);
    ApiConnector::getInstance().clear();

    LocalGameManager::getInstance().clearLocalUser();
    services::LocalDataUtil& store = M3Repository::getInstance().localDataUtil();
    store.updateSavedResponse(SAVED_LOGIN, Value::map({{"response", config.config()}}));
    // The progress loaded next comes from the server, so it is not marked as a local change.
    LocalSyncProcessor::instance().setLocalChanged(false);
    LocalGameManager::getInstance().loadFromResponse(reply.clone(), true);
    // The new player has to be written before ACCOUNT_CHANGED makes the application load the user
    // again.
    LocalGameManager::getInstance().flushAndWait();

    endBinding();
    // Set before the events go out: with Connected, loading the user again could start another
    // binding.
    socNetStatus() = SocNetStatus::SyncComplete;
    M3Repository::getInstance().resetTops();
    dispatchEvent(events::Event(ACCOUNT_CHANGED));
    updateStatus();
}

}  // namespace game::player
