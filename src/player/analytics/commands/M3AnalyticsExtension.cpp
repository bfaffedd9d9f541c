/*
 * Connects events to the commands that report them. construct() maps the application's events once
 * in the application's context, while mapLevelCommands() has to be called with the injector of
 * each level, whose commands need objects of that level. The replay takes a separate path, by a
 * direct call.
 */
#include "player/analytics/commands/M3AnalyticsExtension.h"

#include "match3/board/M3GameEvent.h"
#include "platform/context/AppContext.h"
#include "platform/context/EventCommandMap.h"
#include "player/M3Repository.h"
#include "player/analytics/commands/AnalyticsAppCommands.h"
#include "player/analytics/commands/AnalyticsLevelCommands.h"
#include "player/analytics/level/AmplitudeLevelStatistic.h"
#include "player/analytics/session/SessionManager.h"
#include "player/billing/BillingApi.h"

namespace game::player {

using context::EventCommandMap;
using match3::M3GameEvent;

void M3AnalyticsExtension::construct() {
    using Commands = AnalyticsAppCommands;
    const Ref<EventCommandMap> commands = context::AppContext::current().injector().get<EventCommandMap>();
    commands->map<Commands>(SCENARIO_LOADED, &Commands::scenarioLoaded);
    commands->map<Commands>(MAP_FPS, &Commands::mapFps);
    commands->map<Commands>(BillingApi::BILLING_FAIL, &Commands::billingFail);
    commands->map<Commands>(BillingApi::BILLING_CONFIRM, &Commands::billingConfirm);
    commands->map<Commands>(BillingApi::BILLING_SERVER, &Commands::billingServer);
    commands->map<Commands>(BillingApi::BILLING_CANCEL, &Commands::billingCancel);
}

void M3AnalyticsExtension::mapLevelCommands(context::Injector& level) {
    using Commands = AnalyticsLevelCommands;
    // One statistic is shared by the level's commands. Since each event gets a new command object,
    // this is how levelComplete() can read the stars of the attempt that levelStart() opened. The
    // mapping must exist before the first command is created.
    level.map<AmplitudeLevelStatistic>().toSingleton();
    const Ref<EventCommandMap> commands = level.get<EventCommandMap>();
    commands->map<Commands>(M3GameEvent::LEVEL_COMPLETE, &Commands::levelComplete);
    commands->map<Commands>(M3GameEvent::FAIL_LEVEL, &Commands::levelFail);
    commands->map<Commands>(M3GameEvent::CLOSE_LEVEL, &Commands::levelClose);
    commands->map<Commands>(M3GameEvent::START_LEVEL, &Commands::levelStart);
    commands->map<Commands>(M3GameEvent::BOOSTER_USE, &Commands::boosterUse);
    commands->map<Commands>(M3GameEvent::BONUS_STATE_START, &Commands::autogame);
    // No method is named here, unlike in the other mappings; the class does its work in execute().
    commands->map<AnalyticsGenerationCommand>(M3GameEvent::GEN_ATTEMPTS_END);
}

void M3AnalyticsExtension::sendReplayForSessionEnd(const std::string& replay) {
    // Kept in the repository as well as handed to the session, so the game can still find the
    // replay later.
    M3Repository::getInstance().replay = replay;
    SessionManager::sendReplayForSessionEnd(replay);
}

}  // namespace game::player
