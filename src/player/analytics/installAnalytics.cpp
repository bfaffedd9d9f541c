/*
 * Puts the analytics objects into the application's context in a fixed order.
 */
#include "player/analytics/installAnalytics.h"

#include "player/analytics/Trackers.h"
#include "player/analytics/commands/M3AnalyticsExtension.h"
#include "player/analytics/sdk/StandInAnalyticsSdks.h"
#include "player/analytics/session/M3SessionManagerModule.h"
#include "player/analytics/session/SessionManager.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

void installAnalytics(context::AppContext& context) {
    // Runs first, so that the SDK ports are in the context before Trackers is started.
    StandInAnalyticsSdks::install();
    context.add<Trackers>()->init(shell::ApplicationConfig::getInstance().config());
    context.add<SessionManager>()->addModule(make<M3SessionManagerModule>());
    // The extension is registered under both of its interfaces.
    context.add<M3AnalyticsExtension, match3::ILevelAnalytics, match3::IReplayKeeper>();
}

}  // namespace game::player
