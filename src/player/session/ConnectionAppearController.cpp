/*
 * Brings player and server together once a connection is there. onConnectionAppear() starts
 * billing, announces the connection and calls syncUser(), which logs in when there is no token,
 * queues the sync when the game runs, and otherwise tries again later. A login continues in
 * onMobileLogin(), which queues the sync itself. Both ways meet in queueSync(), where the stored
 * data decides between fetching the user and syncing.
 */
#include "player/session/ConnectionAppearController.h"

#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "player/M3Repository.h"
#include "player/analytics/Trackers.h"
#include "player/commands/SessionCommands.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/session/applySyncDiff.h"
#include "player/social/SocialApi.h"
#include "player/support/SupportUtil.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using net::ApiConnector;

namespace {

bool isPlayerOfOtherAccounts() {
    // Asks the data in the offline store, not the user in memory, because that is what a sync
    // would build on.
    const Value stored = LocalGameManager::getInstance().loadFromLocalData();
    return LocalSyncProcessor::instance().isOfOtherAccounts(stored["response"]);
}

void onUserGet(const Value& reply) {
    // A reply without a user map leaves the present user in place.
    if (reply["response"].isMap()) {
        M3Repository::getInstance().setUser(reply["response"]);
    }
}

}  // namespace

void ConnectionAppearController::onConnectionAppear() {
    SocialApi& social = SocialApi::getInstance();
    // Payments can be verified only once billing is ready; until then this starts it.
    social.isBillingReady() ? social.verifyPendingPayments() : social.initBilling();
    M3Repository::getInstance().eventDispatcher().dispatchEvent(events::Event(CONNECTION_APPEAR));
    syncUser();
    SupportUtil::checkOldLog();
}

void ConnectionAppearController::syncUser() {
    // Drops a retry that is still waiting. Otherwise a connection that appears again during the
    // delay would leave two chains of calls, and each would queue a sync.
    tween::Delayed::killCallsTo(this, &ConnectionAppearController::syncUser);
    ApiConnector& connector = ApiConnector::getInstance();
    if (!connector.hasToken()) {
        connector.addUrgentCommand(make<MethodMobileLogin>(), {this, &ConnectionAppearController::onMobileLogin});
    } else if (M3Repository::getInstance().gameStarted) {
        queueSync();
    } else {
        // Repeats after each delay until the game has started or the token is gone.
        tween::Delayed::call(SYNC_DELAY, this, &ConnectionAppearController::syncUser);
    }
}

void ConnectionAppearController::queueSync() {
    if (isPlayerOfOtherAccounts()) {
        // Progress stored for other accounts must not be merged into this one, so the user is
        // fetched whole and replaces what is there.
        ApiConnector::getInstance().addUrgentCommand(make<MethodUserGet>(), &onUserGet);
    } else {
        ApiConnector::getInstance().addUrgentCommand(make<MethodUserSync>(false, false, &applySyncReply));
    }
}

void ConnectionAppearController::onMobileLogin(const Value& reply) {
    // A failed login ends here without a retry; the next call of syncUser() logs in again.
    if (!reply["response"].isMap()) {
        return;
    }
    shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    // Must come before the token is passed on, since config.token() reads what this stores.
    config.init(reply["response"]);
    ApiConnector::getInstance().updateToken(config.token());
    Trackers::getInstance().updateUserIdFrovServerVars(config.config());
    // Without the configuration nobody can tell a new player from one with wins. The start asks for the player after
    // it.
    const bool isTooEarly = !User::instance().loaded() && isPlayerOfOtherAccounts();
    // The login may have brought no token, and then a sync could not be sent for this player.
    if (ApiConnector::getInstance().hasToken() && !isTooEarly) {
        queueSync();
    }
}

}  // namespace game::player
