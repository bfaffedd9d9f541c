/*
 * Wires the events of a level to the commands that answer them, inside the level's own injector.
 * construct() sets the order: first the components, then the field commands, then the analytics
 * commands, and last the application's M3GameConfigurationBase, which adds the classes of the
 * match-3 logic. Subclasses change single steps through the virtual methods and leave that order
 * alone.
 */
#include "match3/levels/GameContextConfig.h"

#include "match3/board/InputEvents.h"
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
    // Missing settings count as a normal game, not as the editor, so the analytics commands are
    // mapped then too.
    if (!settings || !settings->isEditor()) {
        initOurAnalyticsCommands(*commands);
    }
    // Comes last, so that the configuration gets an injector in which the level's components and
    // commands are already mapped.
    injector().get<M3GameConfigurationBase>()->configureMatch3LogicClasses(injector());
}

void GameContextConfig::initFieldCommands(context::EventCommandMap& commands) {
    commands.map<SwipeCommand>(SwipeEvent::SWIPE_START, &SwipeCommand::swipeStart);
    commands.map<SwipeCommand>(SwipeEvent::SWIPE_NEXT, &SwipeCommand::swipeNext);
    commands.map<SwipeCommand>(SwipeEvent::SWIPE_END, &SwipeCommand::swipeEnd);
    commands.map<InteractionCommand>(M3GameEvent::START_HINTS, &InteractionCommand::activateHints);
    commands.map<InteractionCommand>(M3GameEvent::STOP_HINTS, &InteractionCommand::deactivateHints);
    commands.map<InteractionCommand>(M3GameEvent::LOCK_HINTS, &InteractionCommand::lockHints);
    commands.map<InteractionCommand>(M3GameEvent::UNLOCK_HINTS, &InteractionCommand::unlockHints);
    // Bound to the general change of state, not to a loss alone: the mapping itself doesn't filter
    // by state.
    commands.map<GameLoseCommand>(M3GameEvent::CHANGE_STATE);
    commands.map<ContinueGameCommand>(M3GameEvent::CONTINUE_GAME);
    commands.map<UpdateMovesCountCommand>(M3GameEvent::UPDATE_MOVES_COUNT);
}

void GameContextConfig::initOurAnalyticsCommands(context::EventCommandMap& commands) {
    // ILevelAnalytics is optional. Without it only its own mappings are left out; the combinations
    // command below is mapped all the same.
    if (const Ref<ILevelAnalytics> analytics = injector().getOrNull<ILevelAnalytics>()) {
        analytics->mapLevelCommands(injector());
    }
    commands.map<AnaliticsCombinationsCommand>(M3GameEvent::COMBINATIONS_TO_ANALITICS);
}

}  // namespace game::match3
