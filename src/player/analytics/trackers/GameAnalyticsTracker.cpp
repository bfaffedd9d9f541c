/*
 * Checks the configuration, builds the player's id and starts the GameAnalytics client, whose log
 * lines come back through onLogEvent(). Until that start has succeeded, client() gives null and so
 * keeps events away from the service.
 */
#include "player/analytics/trackers/GameAnalyticsTracker.h"

#include <fmt/format.h>

#include "player/analytics/trackers/trackerRules.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/config/PlatformInfo.h"

namespace game::player {

void GameAnalyticsTracker::configure() {
    const shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    // Players pass in every mode. For administrators the rule is narrower than
    // maySendNamedEvents(), which also admits "RC".
    const bool isAllowed = !config.isAdmin() || config.mode() == "QA" || config.mode() == "DEV";
    if (!isAllowed || config.analyticsSecretKey().empty() || config.analyticsGameKey().empty()) {
        return;
    }
    // The user id leaves out the system's version, so that an update of the system doesn't make a new player.
    const std::string userId = config.isMobile() ? std::string(shell::PlatformInfo::RUNTIME_PLATFORM) + config.userId()
                                                 : config.network() + config.socialId();
    // Capturing the locals by reference works because callSdk() runs the lambda before it returns.
    callSdk("GameAnalytics error: ", [&] {
        _client.initGameAnalytics({.secretKey = config.analyticsSecretKey(),
                                   .gameKey = config.analyticsGameKey(),
                                   .gameBuild = fmt::format("{}_group{}", config.version(), config.testAB()),
                                   .userId = userId,
                                   .onLog = {this, &GameAnalyticsTracker::onLogEvent}});
        // Comes after the start inside the guarded call, so an exception leaves the tracker off.
        _enabled = true;
    });
}

void GameAnalyticsTracker::onLogEvent(std::string_view text) {
    Cc::logch("GameAnalytics", text);
}

}  // namespace game::player
