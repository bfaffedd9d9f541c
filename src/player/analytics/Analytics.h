// The way into the analytics.
//
// Game code reports through static functions that take plain values: those of Analytics, of Trackers, and of the
// vocabulary (vocabulary/), which knows the names and parameters of the events. None of them fails, and before
// installAnalytics() has run they send nothing. Trackers holds one tracker for each service and decides who gets what;
// the services' SDKs are ports (sdk/).
#pragma once

#include <string_view>

#include "match3/statistics/SessionProgress.h"
#include "platform/base/Value.h"
#include "platform/events/EventDispatcher.h"
#include "player/analytics/Area.h"

namespace game::match3 {
class CategoryLevels;
}

namespace game::player {

/// The classic kinds of events. Each is logged, and sent to GameAnalytics if that is switched on.
class Analytics : public Object {
public:
    static Analytics& getInstance();

    Analytics();

    /// A web analytics event. No service takes these on a device: it is only logged.
    static void track(std::string_view category, std::string_view action, std::string_view label = {},
                      double value = 0);
    /// Describes the player, from the social user and the start parameters.
    static void trackUser();
    /// The event's name is a path whose parts are separated by colons.
    static void trackDesign(std::string_view event, double value, const Area& area = {}, double x = 0, double y = 0);
    static void trackBusiness(std::string_view event, double amount, const Area& area);
    static void trackError(std::string_view message, std::string_view severity, const Area& area, double x = 0,
                           double y = 0);
    /// The flow type is "Source" or "Sink". The item's type and id are null where they aren't known.
    static void trackResource(std::string_view flowType, std::string_view currency, const Value& itemType,
                              const Value& itemId, double amount, const Area& area);
    static void trackProgression(std::string_view status, const Value& progression, double value = 0,
                                 int attemptNum = 0);

    /// A load time in seconds, rounded to a multiple of 5, with four digits: "0125".
    static std::string loadLabel(double loadTimeMs);

    /// Logs the dispatcher's FULL_SCREEN events, and reports the screen's height at the first switch to full screen.
    void configureFullscreenAnalitics(events::EventDispatcher& dispatcher);

    /// The message of the last trackError().
    std::optional<std::string> lastError;
    /// The statistics of the level that is being played, or was played last. Never null.
    Ref<match3::CategoryLevels> levelStatistics;
    match3::SessionProgress sessionProgress;

private:
    void onFullScreen(events::Event& event);

    bool _isFullScreenReported = false;
};

}  // namespace game::player
