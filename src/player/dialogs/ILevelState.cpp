/*
 * Looks up the running level and its counter, with null as the answer where there is none.
 */
#include "player/dialogs/ILevelState.h"

#include "match3/board/LevelCounter.h"
#include "platform/context/Injector.h"
#include "shell/Repository.h"

namespace game::player {

ILevelState* ILevelState::current() {
    const shell::Repository* const repository = shell::Repository::getInstance();
    // The cast also turns a null state into null, so only the repository needs a check.
    return repository ? dynamic_cast<ILevelState*>(repository->currentState()) : nullptr;
}

match3::LevelCounter* ILevelState::getCounter() const {
    return injector() ? injector()->get<match3::LevelCounter>().get() : nullptr;
}

}  // namespace game::player
