/*
 * Ties five screen states to the ids under which the manager keeps them. The tutorial level has an
 * id of its own beside the ordinary level's, and the metagame goes under FARM.
 */
#include "game/states/registerStates.h"

#include "screens/farm/MetagameState.h"
#include "screens/level/TutorialLevelState.h"
#include "screens/main_menu/MainMenuState.h"
#include "screens/map/MapState.h"
#include "shell/states/StateIds.h"

namespace game::app {

void registerStates(flow::StateManager& manager) {
    manager.addState<screens::MainMenuState>(shell::StateIds::MAIN_MENU);
    manager.addState<screens::MapState>(shell::StateIds::MAP);
    manager.addState<screens::LevelState>(shell::StateIds::LEVEL);
    manager.addState<screens::TutorialLevelState>(shell::StateIds::TUTORIAL_LEVEL);
    manager.addState<screens::MetagameState>(shell::StateIds::FARM);
}

}  // namespace game::app
