/*
 * Puts a device login in front of the shared handshake. The login's reply fills the application's
 * configuration, from which the trackers and the connector are then set up. If offline play is
 * waiting to be uploaded, a sync runs next, and the base class's handshake starts when it has
 * answered. A reload repeats the login and then goes straight to loadUser(). A login reply that is
 * an error ends the chain in both cases.
 */
#include "game/handshake/GameInitScenarioMobile.h"

#include <fmt/format.h>

#include "net/ApiConnector.h"
#include "platform/base/Log.h"
#include "platform/util/Cc.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/session/SessionManager.h"
#include "player/commands/SessionCommands.h"
#include "player/notifications/NotificationsManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/social/SocialApi.h"
#include "player/support/SupportUtil.h"
#include "services/device/VersionExtension.h"
#include "shell/config/ApplicationConfig.h"

namespace game::app {

using net::ApiConnector;
using player::Trackers;

namespace {

void identifyToTrackers(const shell::ApplicationConfig& config) {
    Trackers::getInstance().updateUserIdFrovServerVars(config.config());
    // An empty id, or one that contains "Builder", isn't set as a property; the group and the
    // bundle version are set regardless.
    if (const std::string id = config.socialId(); !id.empty() && id.find("Builder") == std::string::npos) {
        Trackers::setUserProperty("SocialId", id);
    }
    Trackers::setUserProperty("Group", config.testAB());
    Trackers::setUserProperty("BundleId", services::VersionExtension::bundleVersion());
}

}  // namespace

void GameInitScenarioMobile::initApi() {
    ApiConnector::getInstance().call(make<player::MethodMobileLogin>(), {this, &GameInitScenarioMobile::onMobileLogin});
}

void GameInitScenarioMobile::startReload() {
    ApiConnector::getInstance().call(make<player::MethodMobileLogin>(),
                                     {this, &GameInitScenarioMobile::onReloadMobileLogin});
}

void GameInitScenarioMobile::onMobileLogin(const Value& reply) {
    if (!parseLoginResponse(reply)) {
        return;
    }
    player::SocialApi::getInstance().checkAutoLogin();
    if (player::LocalSyncProcessor::instance().needSync()) {  // the login may have been to another account
        // The base handshake waits for this call's answer: onSyncComplete() starts it without
        // looking at the reply.
        ApiConnector::getInstance().call(make<player::MethodUserSync>(false, true),
                                         {this, &GameInitScenarioMobile::onSyncComplete});
    } else {
        GameInitScenario::initApi();
    }
}

void GameInitScenarioMobile::onReloadMobileLogin(const Value& reply) {
    if (parseLoginResponse(reply)) {
        loadUser();
    }
}

bool GameInitScenarioMobile::parseLoginResponse(const Value& reply) {
    if (!requireResponse(reply)) {
        return false;
    }
    const Value& parameters = reply["response"];
    shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    // This must come first, because the trackers and the connector below read the user, the token
    // and the host from the configuration.
    config.init(parameters);
    // Cc masks the token and the keys.
    Cc::log(fmt::format("GameInitScenarioMobile parseLoginResponse with flashVars={}, where mobile={}",
                        parameters.toText(), parameters["mobile"].toText()));
    identifyToTrackers(config);
    ApiConnector::getInstance().configure(config.token(), config.apiHost());
    player::SocialApi::getInstance().requestInstallParams();
    return true;
}

void GameInitScenarioMobile::onUserDataReceived(const Value& reply) {
    // A phone doesn't wait for a social network, so that side counts as loaded before the base
    // class handles the player's data.
    _socialUserLoaded = true;
    GameInitScenario::onUserDataReceived(reply);
    player::SupportUtil::checkOldLog();
    player::NotificationsManager::getInstance().registerForRemoteNotifications(
        {this, &GameInitScenarioMobile::onNotificationsRegistered});
}

void GameInitScenarioMobile::initSession() {
    player::SessionManager::getInstance().startSession();
}

void GameInitScenarioMobile::onNotificationsRegistered(const std::string& token) {
    // Without a token there is nothing to tell the server, so no call is made.
    if (!token.empty()) {
        ApiConnector::getInstance().call(make<player::MethodSetNotifToken>(token));
    }
}

}  // namespace game::app
