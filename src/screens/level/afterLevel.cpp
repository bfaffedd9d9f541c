#include "screens/level/afterLevel.h"

#include <fmt/format.h>

#include "farm/model/tasks/FarmTaskManagerModule.h"
#include "farm/model/user/FarmUser.h"
#include "flow/StateManager.h"
#include "match3/levels/LocationManager.h"
#include "net/ApiConnector.h"
#include "platform/base/Log.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/events/GameEventsManager.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/states/StateIds.h"

namespace game::screens {

using match3::LocationManager;
using player::User;

namespace {

bool canSpendFarmStars() {
    player::TasksManager& tasks = User::instance().tasks();
    return farm::FarmUser::instance().farmStars() >=
               tasks.getModule<farm::FarmTaskManagerModule>()->getNeedStarsForTasks() &&
           tasks.haveAvailableTasks();
}

bool mapHasNews(int /*level*/) {
    notBuiltYet("asking the map whether it has dialogs to show");
    return true;
}

}  // namespace

Ref<player::UserGameEvent> getCurLevelEvent(int level) {
    const auto location = LocationManager::getInstance().getLocationFromLevel(level, /*allowNull=*/true);
    return location ? User::instance().events().getLocationEventByLocationId(location->location, /*onlyActive=*/false)
                    : nullptr;
}

bool metaStateOpen(int level) {
    const int priorityLevel = shell::ApplicationConfig::getInstance().metaMapLoadPriority();
    if (priorityLevel == 0 || player::M3User::instance().findLastLevel() < priorityLevel ||
        !flow::StateManager::getInstance().hasState(shell::StateIds::FARM)) {
        return false;
    }
    const bool isOnline = net::ApiConnector::getInstance().online();
    Cc::log(fmt::format("Try open meta priorityLevel: {}, online: {}", priorityLevel, isOnline));
    const player::LevelResultDO& result = player::M3Repository::getInstance().levelResult;
    const bool isFirstWin = result.result == player::LevelResultDO::LEVEL_WON && result.endedLevel() &&
                            result.endedLevel()->completedFirstTime();
    if (!isOnline || !isFirstWin || !canSpendFarmStars() ||
        LocationManager::getInstance().getLocationFromLevel(level)->isBonus || mapHasNews(level)) {
        return false;
    }
    notBuiltYet("staying on the map for the lesson about the leaderboard");
    return true;
}

Ref<const match3::LocationData> locationAfterLevel(int level) {
    const LocationManager& locations = LocationManager::getInstance();
    const auto location = locations.getLocationFromLevel(level);
    const auto event = location->isEvent ? getCurLevelEvent(level) : nullptr;
    if (location->isEvent && (!event || event->eventConfig().params["locationZip"].isNull())) {
        return locations.getLocationById(player::M3User::instance().findLastOpenedLocation());
    }
    return location;
}

}  // namespace game::screens
