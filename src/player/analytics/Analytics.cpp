/*
 * Turns calls from the game into log lines and GameAnalytics events. A report is logged first and
 * then handed to the client that gameAnalyticsClient() finds at that moment, so with the service
 * off the log line is still written and nothing is sent. The reports are static and keep no state,
 * except that trackError() stores its message in the shared instance. That instance also carries
 * the level statistics and the listener that reports the first switch to full screen.
 */
#include "player/analytics/Analytics.h"

#include <fmt/format.h>

#include <cmath>

#include "match3/board/Utils.h"
#include "match3/statistics/CategoryLevels.h"
#include "platform/base/Numbers.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Screen.h"
#include "platform/util/Cc.h"
#include "platform/util/IntToString.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/trackers/GameAnalyticsTracker.h"
#include "player/social/SocialApi.h"
#include "shell/DisplayState.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

namespace {

constexpr const char* ANALYTICS_CHANNEL = "Analytics";

/// Null while GameAnalytics is switched off, or the trackers don't exist yet.
IGameAnalyticsClient* gameAnalyticsClient() {
    // The lookup is repeated for each report, so events start to flow as soon as the trackers
    // exist, and no caller has to hold on to a client.
    const Trackers* trackers = context::AppContext::find<Trackers>();
    return trackers ? trackers->gameAnalytics().client() : nullptr;
}

}  // namespace

// Creates the instance on first use, so trackError() can store its message before other code has
// asked for Analytics.
Analytics& Analytics::getInstance() {
    return context::AppContext::getOrAdd<Analytics>();
}

// Starts with fresh statistics, so that code reading them before the first level finds an object.
// AnalyticsLevelCommands::levelStart() later swaps in those of the level being played.
Analytics::Analytics() : levelStatistics(make<match3::CategoryLevels>()) {}

void Analytics::track(std::string_view category, std::string_view action, std::string_view label, double value) {
    Cc::logch(ANALYTICS_CHANNEL, "google analytics:", category, action, label, value);
}

void Analytics::trackUser() {
    const shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    const shell::SocialUser& socialUser = shell::Repository::getInstance()->socialUser;
    // The friends go out as a count, not as a list. The object is built before the client is
    // looked up because the log line needs that count even when nothing is sent.
    const IGameAnalyticsClient::User user{.gender = socialUser.gender,
                                          .year = socialUser.year,
                                          .friends = static_cast<int>(SocialApi::getInstance().getAppFriends().size()),
                                          .facebookId = socialUser.userId,
                                          .installCampaign = config.adCampaign(),
                                          .referrer = config.referrer()};
    // Logs are uploaded, so nothing of the player's profile goes into them.
    Cc::logch(ANALYTICS_CHANNEL,
              fmt::format("TrackUser firstSession:{}, friends: {}", config.firstSession(), user.friends));
    if (IGameAnalyticsClient* client = gameAnalyticsClient()) {
        client->newUserEvent(user);
    }
}

void Analytics::trackDesign(std::string_view event, double value, const Area& area, double x, double y) {
    // A missing area is logged as the word null, which keeps it apart from an area that is an
    // empty string.
    Cc::logch(ANALYTICS_CHANNEL,
              fmt::format("Design event:{}, value: {},area:{}", event, numberToText(value), area.value_or("null")));
    if (IGameAnalyticsClient* client = gameAnalyticsClient()) {
        client->newDesignEvent(event, value, {area, x, y});
    }
}

void Analytics::trackBusiness(std::string_view event, double amount, const Area& area) {
    Cc::logch(ANALYTICS_CHANNEL, fmt::format("Business event:{},amount:{},area:", event, numberToText(amount)),
              area.value_or("null"));
    if (IGameAnalyticsClient* client = gameAnalyticsClient()) {
        // The log has the amount as it was passed, while the client gets it through toInt(), so
        // the two can differ for a fractional amount. The currency is fixed, so callers must pass
        // roubles.
        client->newBusinessEvent(event, toInt(amount), "RUB", {area});
    }
}

void Analytics::trackError(std::string_view message, std::string_view severity, const Area& area, double x, double y) {
    // Stored before the client is looked up, so the last error is known even while GameAnalytics
    // is off.
    getInstance().lastError = message;
    Cc::logch(ANALYTICS_CHANNEL,
              fmt::format("Error message:{}, severity: {}, area: {}", message, severity, area.value_or("null")));
    if (IGameAnalyticsClient* client = gameAnalyticsClient()) {
        client->newErrorEvent(message, severity, {area, x, y});
    }
}

void Analytics::trackResource(std::string_view flowType, std::string_view currency, const Value& itemType,
                              const Value& itemId, double amount, const Area& area) {
    Cc::logch(ANALYTICS_CHANNEL, "Resource flowType:", flowType, "currency:", currency, "itemType:", itemType,
              "itemId:", itemId, "amount:", amount, "area:", area.value_or("null"));
    if (IGameAnalyticsClient* client = gameAnalyticsClient()) {
        client->newResourceEvent(flowType, currency, itemType, itemId, amount, area);
    }
}

void Analytics::trackProgression(std::string_view status, const Value& progression, double value, int attemptNum) {
    Cc::logch(ANALYTICS_CHANNEL, fmt::format("Progression status: {}, progression: {} value: {} attemptNum {}", status,
                                             progression.toText(), numberToText(value), attemptNum));
    if (IGameAnalyticsClient* client = gameAnalyticsClient()) {
        client->newProgressionEvent(status, progression, value, attemptNum);
    }
}

void Analytics::configureFullscreenAnalitics(events::EventDispatcher& dispatcher) {
    // A switch that happens before this call goes unseen, so the listener has to be attached
    // early.
    dispatcher.addEventListener(shell::DisplayState::CHANGED, {this, &Analytics::onFullScreen});
}

void Analytics::onFullScreen(events::Event& event) {
    const bool isFullScreen = event.data().asBool();
    Cc::log(fmt::format("Full screen changed: fullScreen={}", isFullScreen));
    // The order of the two tests matters: leaving full screen stops at the first and doesn't use
    // up the flag. With the events false, true, false, true, the height is reported at the second
    // event and not again.
    if (isFullScreen && !std::exchange(_isFullScreenReported, true)) {
        trackDesign(fmt::format("Screen:FullScreenHeight:{}", engine::Engine::current().screen().height()), 1);
    }
}

std::string Analytics::loadLabel(double loadTimeMs) {
    // Adding 0.5 before floor() rounds to the nearest whole second, and round5() then works on
    // that. For 124600 ms the sum is 125.1, which gives 125 seconds, already a multiple of 5, and
    // so "0125".
    const auto seconds = static_cast<float>(std::floor(loadTimeMs / 1000 + 0.5));
    return IntToString::intToString(toInt(match3::Utils::round5(seconds)), 4);
}

}  // namespace game::player
