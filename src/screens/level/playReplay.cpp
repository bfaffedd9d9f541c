/*
 * Turns a replay text into a request for the level state, with the parsed replay and the delay
 * setting passed along as parameters.
 */
#include "screens/level/playReplay.h"

#include "flow/StateManager.h"
#include "match3/replay/PlayReplayParams.h"
#include "player/M3Repository.h"
#include "shell/states/StateIds.h"

namespace game::screens {

void playReplay(std::string_view text, bool skipDelays) {
    if (text.empty()) {
        return;
    }
    const auto replay = std::make_shared<const match3::PlayReplayParams>(text);
    // The level number comes from the replay: 12 selects "lvl12". It is set before the state is
    // requested.
    player::M3Repository::getInstance().selectedLevel = "lvl" + std::to_string(replay->level);
    flow::StateManager::getInstance().manualStateRequest(
        shell::StateIds::LEVEL, {.addLevel = true, .replay = replay, .replaySkipsDelays = skipDelays});
}

}  // namespace game::screens
