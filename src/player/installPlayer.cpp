/*
 * Builds the player module in dependency order: clock, analytics and levels, then configuration,
 * user and notifications, and finally the offline record, connector, economy and social parts.
 * General members are created first and then extended with match-3 modules, which are added to the
 * context as well as to their owner. The user has to be complete before the economy is installed,
 * since that step adds modules to the user's task and event managers.
 */
#include "player/installPlayer.h"

#include "match3/levels/LevelsManager.h"
#include "match3/levels/LevelsSettings.h"
#include "match3/levels/LocationManager.h"
#include "player/M3Repository.h"
#include "player/analytics/installAnalytics.h"
#include "player/config/GameConfig.h"
#include "player/config/M3GameConfig.h"
#include "player/config/RemoteConfigController.h"
#include "player/config/StandInRemoteConfig.h"
#include "player/installEconomy.h"
#include "player/locations/LocationFactory.h"
#include "player/notifications/M3NotificationsModule.h"
#include "player/notifications/NotificationsManager.h"
#include "player/notifications/StandInPushService.h"
#include "player/offline/InterruptedLevel.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/offline/M3LocalSyncModule.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/portOrStandIn.h"
#include "player/session/ApiHost.h"
#include "player/social/installSocial.h"
#include "player/time/TimeUtil.h"
#include "player/user/DailyBonusHelper.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "shell/LevelLibraries.h"
#include "shell/config/PlatformInfo.h"

namespace game::player {

using context::AppContext;

namespace {

void installLevels(AppContext& context) {
    // The settings learn the platform at once, before the other level members are added.
    context.add<match3::LevelsSettings>()->platform = shell::PlatformInfo::getSocialPlatform();
    context.add<match3::LocationManager>();
    // Ties the shell's level libraries to the match-3 type LevelArchives.
    context.add<shell::LevelLibraries, match3::LevelArchives>();
    context.add<match3::LevelsManager>();
    context.add<LocationFactory>();
    // A board raises its QuestEvents on the repository, whose class it can't know.
    context.injector().map<events::EventDispatcher>("M3Repository").toValue(&M3Repository::getInstance());
}

// Builds a tree with two levels: the manager holds four modules, and two of those, the user and
// sync processors, take a match-3 module of their own.
void installOfflineRecord(AppContext& context) {
    const auto manager = context.add<LocalGameManager>();
    const auto userProcessor = context.add<LocalUserProcessor>();
    const auto syncProcessor = context.add<LocalSyncProcessor>();
    // The manager receives its modules in the order user, levels, sync, interrupted level. Keep
    // that order when adding another.
    manager->addModule(userProcessor);
    manager->addModule(context.add<M3LocalLevelsProcessor>());
    manager->addModule(syncProcessor);
    manager->addModule(context.add<InterruptedLevel>());
    // These two extend a processor and not the manager, so they are reached only through their
    // processor.
    userProcessor->addModule(context.add<M3LocalUserModule>());
    syncProcessor->addModule(context.add<M3LocalSyncModule>());
}

}  // namespace

void installPlayer(AppContext& context) {
    context.add<TimeUtil>();
    installAnalytics(context);
    installLevels(context);

    const auto gameConfig = context.add<GameConfig>();
    gameConfig->addModule(context.add<M3GameConfig>());
    context.add<RemoteConfigController>(portOrStandIn<IRemoteConfigService, StandInRemoteConfig>(context));

    const auto user = context.add<User>();
    // M3User must be in place before installEconomy() runs, which counts on a user that has it.
    user->addModule(context.add<M3User>());
    context.add<DailyBonusHelper>();

    const auto notifications =
        context.add<NotificationsManager>(portOrStandIn<IPushService, StandInPushService>(context));
    notifications->addModule(context.add<M3NotificationsModule>());

    installOfflineRecord(context);
    installConnector(context);
    installEconomy(context);
    installSocial(context);
}

}  // namespace game::player
