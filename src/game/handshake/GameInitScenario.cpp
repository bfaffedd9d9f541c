/*
 * Runs the handshake that leads to the first state. A chain of callbacks goes first: server time,
 * then asset versions, then loadUser, which starts the config, mail, social and user work
 * together. From there two branches, the user's data and the social permissions, each set a flag
 * and call checkComplete, and the later one dispatches COMPLETE. Replies to the server calls pass
 * through requireResponse, which reports an error and stops the handler if there is no response
 * map.
 */
#include "game/handshake/GameInitScenario.h"

#include <fmt/format.h>

#include "assets/CoreLoaderBase.h"
#include "game/start/BasePreloader.h"
#include "net/ApiConnector.h"
#include "platform/base/Log.h"
#include "platform/tween/Property.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/session/SessionManager.h"
#include "player/analytics/vocabulary/CategoryCommon.h"
#include "player/commands/Methods.h"
#include "player/config/GameConfig.h"
#include "player/social/SocialApi.h"
#include "player/social/mail/MailManager.h"
#include "player/time/TimeUtil.h"
#include "player/user/LivesRestorer.h"
#include "player/user/M3User.h"
#include "shell/Ticker.h"

namespace game::app {

using net::ApiConnector;
using player::M3Repository;
using player::SocialApi;
using shell::ApplicationConfig;

namespace {

constexpr const char* HANDSHAKE_CHANNEL = "GameInitScenario";

// The list of languages belongs to the game config, so this runs after setGameConfig. If the
// server language is "fr" and the list lacks it, "en" is set; a listed language is left alone.
void fixUnsupportedLang() {
    ApplicationConfig& config = ApplicationConfig::getInstance();
    if (!player::GameConfig::instance().languagesList().has(config.serverLang())) {
        Cc::log(fmt::format("Fix unsuported lang from {} to en", config.serverLang()));
        config.setServerLang("en");
    }
}

}  // namespace

void GameInitScenario::construct() {
    if (BasePreloader* preloader = BasePreloader::getInstance()) {
        constexpr auto PROGRESS = tween::property<&BasePreloader::currentProgress, &BasePreloader::updateProgress>;
        preloader->updateProgress(BasePreloader::PERCENT_BEFORE_MAIN);
        // The bar starts at PERCENT_BEFORE_MAIN and creeps towards 60 at a slowing pace, so it
        // keeps moving while replies are awaited.
        _creepingProgress = tween::to(preloader, 40, {{PROGRESS, 60}}).ease(tween::Ease::CubicOut);
    }
}

void GameInitScenario::initApi() {
    ApiConnector::getInstance().call(player::Methods::makeSyncTime(player::TimeUtil::localTime()),
                                     {this, &GameInitScenario::onSyncTime});
}

void GameInitScenario::reload() {
    // Flags left from the last login would mislead checkComplete: a stale _completed would keep it
    // from ever dispatching COMPLETE again.
    _userLoaded = _socialUserLoaded = _completed = false;
    startReload();
}

bool GameInitScenario::requireResponse(const Value& reply) {
    if (!reply["response"].isMap()) {
        M3Repository::getInstance().errorGame(reply["error"]["message"].asString(), "server");
    }
    return reply["response"].isMap();
}

void GameInitScenario::onSyncTime(const Value& reply) {
    if (!requireResponse(reply)) {
        return;
    }
    Cc::logch(HANDSHAKE_CHANNEL, "time synced");
    M3Repository::getInstance().syncTimeUtil(reply);
    assets::CoreLoaderBase& loader = *assets::CoreLoaderBase::getInstance();
    loader.addEventListener(events::Event::COMPLETE, {this, &GameInitScenario::completeLoadVersions});
    loader.loadVersions();
}

void GameInitScenario::completeLoadVersions(events::Event& event) {
    Cc::logch(HANDSHAKE_CHANNEL, "completeLoadVersions");
    // Removes itself, so that a later COMPLETE from the loader does not load the user again.
    event.currentTarget()->removeEventListener(event.type(), {this, &GameInitScenario::completeLoadVersions});
    loadUser();
}

void GameInitScenario::loadUser() {
    ApiConnector& connector = ApiConnector::getInstance();
    connector.call(player::Methods::makeGameConfig()->disableVersionCheck(), {this, &GameInitScenario::onGameConfig});
    player::MailManager::getInstance().checkMail(/*delayed=*/true, /*isDisableVersionCheck=*/true);
    userSocialParams();
    connector.call(player::Methods::makeUserGet()->disableVersionCheck(),
                   {this, &GameInitScenario::onUserDataReceived});
}

void GameInitScenario::onGameConfig(const Value& reply) {
    if (requireResponse(reply)) {
        Cc::logch(HANDSHAKE_CHANNEL, "config updated");
        M3Repository::getInstance().setGameConfig(reply["response"]);
        fixUnsupportedLang();
    }
}

void GameInitScenario::userSocialParams() {
    player::Analytics::track("init", "6.social user received");
    if (M3Repository::getInstance().socNetStatus == shell::SocNetStatus::Connected) {
        checkPermissions();
    } else {
        // Until the network connects, the social flag stays false and holds back the whole
        // handshake.
        SocialApi::getInstance().addEventListener(player::SocialEvent::SOCIAL_CONNECT,
                                                  {this, &GameInitScenario::onSocialConnect});
    }
}

void GameInitScenario::onSocialConnect(events::Event& event) {
    SocialApi::getInstance().removeEventListener(event.type(), {this, &GameInitScenario::onSocialConnect});
    checkPermissions();
}

void GameInitScenario::checkPermissions() {
    const ApplicationConfig& config = ApplicationConfig::getInstance();
    Cc::logch(HANDSHAKE_CHANNEL, fmt::format("firstSession:{}", config.firstSession()));
    Cc::logch(HANDSHAKE_CHANNEL, fmt::format("fromAppCenter:{}", config.fromAppCenter()));
    Cc::logch(HANDSHAKE_CHANNEL, fmt::format("appInstalled:{}", config.appInstalled()));
    SocialApi& social = SocialApi::getInstance();
    std::vector<std::string> missing = social.getRequiredAdditionalPermissions();
    std::erase_if(missing, [&](const std::string& name) { return social.havePermission(name); });
    // Asks for what is missing if the player came from the app center, or if neither firstSession
    // nor appInstalled is set. With all three values false it asks; with only firstSession true it
    // does not.
    if (!missing.empty() && (config.fromAppCenter() || (!config.firstSession() && !config.appInstalled()))) {
        social.getPermission(missing);
    }
    // Set whether or not a request was made, and without looking at its answer, so a refusal does
    // not hold back the login.
    _socialUserLoaded = true;
    checkComplete();
}

void GameInitScenario::onUserDataReceived(const Value& reply) {
    if (!requireResponse(reply)) {
        return;
    }
    // Comes before setUser, while the user from before a reload is still in place; at a first
    // login none is loaded.
    if (player::M3User::instance().loaded()) {
        player::M3User::instance().lives().removeUnlimitedLifeLastSession();
    }
    Cc::logch(HANDSHAKE_CHANNEL, "user data received");
    M3Repository::getInstance().setUser(reply["response"]);
    M3Repository::getInstance().dispatchUserUpdate();
    _userLoaded = true;
    player::CategoryCommon::getInstance().sendReturnRef();
    checkComplete();
    shell::Ticker::getInstance().addListenerSec1(&player::LivesRestorer::onTimerTick);
}

void GameInitScenario::initSession() {
    player::SessionManager::getInstance().initSessionEndParams();
}

void GameInitScenario::checkComplete() {
    // std::exchange runs only once both flags are true. If the user arrives first, the missing
    // social flag returns early and _completed stays false; the social branch then passes and sets
    // it, and a further call returns.
    if (!_userLoaded || !_socialUserLoaded || std::exchange(_completed, true)) {
        return;
    }
    // Stopped first, so that the tween no longer moves the bar once the listeners of COMPLETE take
    // over.
    _creepingProgress.kill();
    Cc::logch(HANDSHAKE_CHANNEL, "BILLING");
    SocialApi::getInstance().initBilling();
    initSession();
    dispatchEvent(events::Event(events::Event::COMPLETE));
}

}  // namespace game::app
