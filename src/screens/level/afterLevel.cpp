#include "screens/level/afterLevel.h"

#include <fmt/format.h>

#include <algorithm>

#include "flow/StateManager.h"
#include "flow/tutorial/TutorialConstructor.h"
#include "match3/levels/LocationManager.h"
#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/events/GameEventsManager.h"
#include "player/social/tops/LeaderboardTopHelper.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/map/StateDialogsHelper.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/states/StateIds.h"

namespace game::screens {

using match3::LocationManager;
using player::User;

namespace {

bool isEventRewardWaiting() {
    return std::ranges::any_of(User::instance().events().getCompletedEvents(),
                               [](const auto& event) { return !event->eventConfig().isParamSet("silent"); });
}

/// Whether the map would open a dialog if the player came back to it now.
bool mapHasNews(int level, const StateDialogsHelper::Location& location) {
    using Helper = StateDialogsHelper;
    const Helper& helper = Helper::getInstance();
    const player::LevelResultDO& result = player::M3Repository::getInstance().levelResult;
    const auto leaderboardRewards = player::LeaderboardTopHelper::getInstance().leaderboardRewards();
    return !Helper::welcomeBackParams().empty() || Helper::adminRewards() || Helper::storyline(location) ||
           (leaderboardRewards && !leaderboardRewards->empty()) || Helper::eventCall() ||
           Helper::checkCompleteLocation(result, location->levelEnd()) || !Helper::rewardFromEvent().empty() ||
           Helper::bonusLocationOpened(result) || Helper::openBooster(result) || helper.tutorialMailbox(level) ||
           helper.actionBillingItem() || isEventRewardWaiting();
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
    const bool isFirstWin = player::M3Repository::getInstance().levelResult.isFirstWin();
    const auto location = LocationManager::getInstance().getLocationFromLevel(level);
    return isOnline && isFirstWin && StateDialogsHelper::userHaveStarsForMeta() &&
           User::instance().tasks().haveAvailableTasks() && !location->isBonus && !location->isEvent &&
           !mapHasNews(level, location) && !flow::TutorialConstructor::getInstance().needsMapAfterLevel();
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
