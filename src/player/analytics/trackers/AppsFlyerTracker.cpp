/*
 * Starts the AppsFlyer SDK and reports the launch when a key is given, then turns purchases in
 * cents into revenue events in dollars. init() has to come first, because purchases are dropped
 * without a word until it has found a key.
 */
#include "player/analytics/trackers/AppsFlyerTracker.h"

#include <fmt/format.h>

#include "platform/base/Numbers.h"
#include "player/analytics/trackers/trackerRules.h"

namespace game::player {

void AppsFlyerTracker::init(const Value& startParameters) {
    constexpr std::string_view PACKAGE_ID = "com.kelvora.dovizudiv";
    const std::string& apiKey = startParameters["appsFlyerKey"].asString();
    if (apiKey.empty()) {
        return;
    }
    // Set before the SDK is called, so purchases are still reported after a start that threw.
    _initialized = true;
    callSdk("AppsFlyer error: ", [&] {
        _sdk.initAppsFlyer(apiKey, PACKAGE_ID);
        _sdk.trackAppLaunch();
    });
}

void AppsFlyerTracker::trackPurchase(std::string_view goodId, int cents) {
    if (!_initialized) {
        return;
    }
    try {
        // Dividing by 100.0 keeps the cents: 499 gives 4.99, where a whole-number division would
        // give 4.
        _sdk.trackRichEvent("af_purchase", Value::map({{"af_revenue", numberToText(cents / 100.0)},
                                                       {"af_content_id", goodId},
                                                       {"af_currency", "USD"}}));
    } catch (const std::exception& error) {
        Cc::error(fmt::format("AppsFlyerExtension.trackPurchase() exception: {}", error.what()));
    }
}

}  // namespace game::player
