#include "player/analytics/trackers/GameAnalyticsTracker.h"

#include <fmt/format.h>

#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "player/analytics/trackers/trackerRules.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

void GameAnalyticsTracker::configure() {
    const shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    const bool isAllowed = !config.isAdmin() || config.mode() == "QA" || config.mode() == "DEV";
    if (!isAllowed || config.analyticsSecretKey().empty() || config.analyticsGameKey().empty()) {
        return;
    }
    const std::string userId = config.isMobile() ? engine::Engine::current().device().systemVersion + config.userId()
                                                 : config.network() + config.socialId();
    callSdk("GameAnalytics error: ", [&] {
        _client.initGameAnalytics({.secretKey = config.analyticsSecretKey(),
                                   .gameKey = config.analyticsGameKey(),
                                   .gameBuild = fmt::format("{}_group{}", config.version(), config.testAB()),
                                   .userId = userId,
                                   .onLog = {this, &GameAnalyticsTracker::onLogEvent}});
        _enabled = true;
    });
}

void GameAnalyticsTracker::onLogEvent(std::string_view text) {
    Cc::logch("GameAnalytics", text);
}

}  // namespace game::player
