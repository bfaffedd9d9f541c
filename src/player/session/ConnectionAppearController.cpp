#include "player/session/ConnectionAppearController.h"

#include "net/ApiConnector.h"
#include "platform/base/Log.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Trackers.h"
#include "player/commands/SessionCommands.h"
#include "player/session/applySyncDiff.h"
#include "player/social/SocialApi.h"
#include "player/support/SupportUtil.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using net::ApiConnector;

void ConnectionAppearController::onConnectionAppear() {
    SocialApi& social = SocialApi::getInstance();
    social.isBillingReady() ? social.verifyPendingPayments() : social.initBilling();
    M3Repository::getInstance().eventDispatcher().dispatchEvent(events::Event(CONNECTION_APPEAR));
    syncUser();
    SupportUtil::checkOldLog();
}

void ConnectionAppearController::syncUser() {
    tween::Delayed::killCallsTo(this, &ConnectionAppearController::syncUser);
    ApiConnector& connector = ApiConnector::getInstance();
    if (!connector.hasToken()) {
        connector.addUrgentCommand(make<MethodMobileLogin>(), {this, &ConnectionAppearController::onMobileLogin});
    } else if (M3Repository::getInstance().gameStarted) {
        queueSync();
    } else {
        tween::Delayed::call(SYNC_DELAY, this, &ConnectionAppearController::syncUser);
    }
}

void ConnectionAppearController::queueSync() {
    const net::ReplyCallback onReply(this, &ConnectionAppearController::onUserSyncCompeted);
    ApiConnector::getInstance().addUrgentCommand(make<MethodUserSync>(false, false, onReply));
}

void ConnectionAppearController::onMobileLogin(const Value& reply) {
    if (!reply["response"].isMap()) {
        return;
    }
    shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    config.init(reply["response"]);
    ApiConnector::getInstance().updateToken(config.token());
    Trackers::getInstance().updateUserIdFrovServerVars(config.config());
    if (ApiConnector::getInstance().hasToken()) {
        queueSync();
    }
}

void ConnectionAppearController::onUserSyncCompeted(const Value& reply) {
    Cc::log("ConnectionAppearController :: onUserSyncCompeted");
    if (User::instance().loaded()) {  // during the start, "user.get" brings the merged record
        applySyncDiff(reply["response"]["diff"]);
    }
}

}  // namespace game::player
