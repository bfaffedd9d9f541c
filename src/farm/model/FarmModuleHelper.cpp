/*
 * Creates the farm's modules and hands each to the player container that will drive it: user,
 * configuration, notifications, tasks, events, session and offline play. Most are also registered
 * in the context, where they can be looked up by type. The player's singletons are used right
 * away, so they must exist before this runs.
 */
#include "farm/model/FarmModuleHelper.h"

#include "farm/model/FarmForPlayer.h"
#include "farm/model/commands/FarmSyncController.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/notifications/FarmNotificationsModule.h"
#include "farm/model/offline/FarmLocalUserModule.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/statistics/FarmSessionManagerModule.h"
#include "farm/model/tasks/FarmTaskManagerModule.h"
#include "farm/model/tasks/FarmTasksHelper.h"
#include "farm/model/tasks/farmRequirements.h"
#include "farm/model/user/FarmUser.h"
#include "platform/context/AppContext.h"
#include "player/analytics/session/SessionManager.h"
#include "player/config/GameConfig.h"
#include "player/events/GameEventsManager.h"
#include "player/notifications/NotificationsManager.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/tasks/GlobalChecker.h"
#include "player/user/User.h"

namespace game::farm {

void FarmModuleHelper::installFarmModules(context::AppContext& context) {
    player::User::instance().addModule(context.add<FarmUser>());
    player::GameConfig::instance().addModule(context.add<FarmGameConfig>());
    // Registered under the interface, so that code asking the context for player::Farm gets this
    // object.
    context.add<FarmForPlayer, player::Farm>();

    addFarmRequirements(player::GlobalChecker::instance());
    player::NotificationsManager::getInstance().addModule(context.add<FarmNotificationsModule>());
    player::User& user = player::User::instance();
    // The task and event modules are made directly, not added to the context, and are given the
    // manager that they extend.
    user.tasks().addModule(make<FarmTaskManagerModule>(user.tasks()));
    user.events().addModule(make<FarmEventsManagerModule>(user.events()));
    player::TasksHelper::getInstance().addModule(make<FarmTasksHelper>());
    // This one is only registered in the context; no container receives it here.
    context.add<CategoryMetagame>();
    player::SessionManager::getInstance().addModule(context.add<FarmSessionManagerModule>());

    // The processor comes before the sync controller, which asks it whether a sync is needed.
    player::LocalGameManager::getInstance().addModule(context.add<LocalFarmProcessor>());
    player::LocalUserProcessor::instance().addModule(context.add<FarmLocalUserModule>());
    player::LocalGameManager::getInstance().addModule(context.add<FarmSyncController>());
}

}  // namespace game::farm
