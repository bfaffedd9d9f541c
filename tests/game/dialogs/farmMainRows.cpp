#include "farm/field/farmStateDialogs.h"
#include "player/config/GameConfig.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {
namespace {

void startSomeFarmTasks(EmptyGame& game) {
    player::TasksManager& tasks = player::User::instance().tasks();
    for (const char* const name : {"grow_wheat", "build_house", "grow_carrots"}) {
        if (!tasks.getTask(name)) {
            tasks._debugCheatStart(*player::GameConfig::instance().tasks.getByName(name));
        }
    }
    game.waitUntil("the tasks start", [&] { return tasks.getTask("grow_carrots") != nullptr; });
}

const DialogRows FARM_MAIN_ROWS{
    {.sample = {farm::META_MAIN_DIALOG}, .prepare = startSomeFarmTasks},
};

}  // namespace
}  // namespace game::test
