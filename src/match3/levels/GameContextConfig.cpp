#include "match3/levels/GameContextConfig.h"

#include "match3/board/M3GameEvent.h"
#include "match3/commands/ContinueGameCommand.h"
#include "match3/commands/GameLoseCommand.h"
#include "match3/commands/InteractionCommand.h"
#include "match3/commands/SwipeCommand.h"
#include "match3/commands/UpdateMovesCountCommand.h"
#include "match3/levels/LevelsSettings.h"
#include "match3/levels/M3GameConfigurationBase.h"
#include "match3/statistics/AnaliticsCombinationsCommand.h"
#include "match3/statistics/ILevelAnalytics.h"

namespace game::match3 {

void GameContextConfig::construct() {
    mapComponents(injector());
    const Ref<context::EventCommandMap> commands = injector().get<context::EventCommandMap>();
    initFieldCommands(*commands);
    const Ref<LevelsSettings> settings = injector().getOrNull<LevelsSettings>();
    if (!settings || !settings->isEditor()) {
        initOurAnalyticsCommands(*commands);
    }
    injector().get<M3GameConfigurationBase>()->configureMatch3LogicClasses(injector());
}

void GameContextConfig::initFieldCommands(context::EventCommandMap& commands) {
    commands.map<SwipeCommand>("swipeStart", &SwipeCommand::swipeStart);
    commands.map<SwipeCommand>("swipeNext", &SwipeCommand::swipeNext);
    commands.map<SwipeCommand>("swipeEnd", &SwipeCommand::swipeEnd);
    commands.map<InteractionCommand>("startHints", &InteractionCommand::activateHints);
    commands.map<InteractionCommand>("stopHints", &InteractionCommand::deactivateHints);
    commands.map<InteractionCommand>("lockHints", &InteractionCommand::lockHints);
    commands.map<InteractionCommand>("unlockHints", &InteractionCommand::unlockHints);
    commands.map<GameLoseCommand>("changeState");
    commands.map<ContinueGameCommand>("continueGame");
    commands.map<UpdateMovesCountCommand>("updateMovesCount");
}

void GameContextConfig::initOurAnalyticsCommands(context::EventCommandMap& commands) {
    if (const Ref<ILevelAnalytics> analytics = injector().getOrNull<ILevelAnalytics>()) {
        analytics->mapLevelCommands(injector());
    }
    commands.map<AnaliticsCombinationsCommand>(M3GameEvent::COMBINATIONS_TO_ANALITICS);
}

}  // namespace game::match3
