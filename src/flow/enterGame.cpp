/*
 * Picks the state to enter, the first level or the map, and requests it from the manager.
 */
#include "flow/enterGame.h"

#include "flow/StateManager.h"
#include "player/M3Repository.h"
#include "player/user/M3User.h"
#include "shell/states/StateIds.h"

namespace game::flow {

void enterGame(bool mayStartFirstLevel) {
    player::M3Repository& repository = player::M3Repository::getInstance();
    if (mayStartFirstLevel && player::M3User::instance().findLastLevel() == 1) {
        // The level is chosen through the repository, since the request carries no data.
        repository.selectedLevel = "lvl1";
        StateManager::getInstance().manualStateRequest(shell::StateIds::LEVEL, {});
        return;
    }
    shell::GameStateData map = repository.lastLocationStateData();
    // Cleared in a local copy, so the map opens without that flag.
    map.fastOpenLevelStartDialog = false;
    StateManager::getInstance().manualStateRequest(shell::StateIds::MAP, map);
}

}  // namespace game::flow
