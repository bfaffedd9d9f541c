/*
 * Each update turns the window's close request into the level's own exit question and remembers
 * the state it was asked in until the player has answered.
 */
#include "game/CloseGuard.h"

#include "match3/board/M3GameEvent.h"
#include "platform/engine/Input.h"
#include "player/M3Repository.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/openDialog.h"

namespace game::app {

void CloseGuard::update() {
    engine::Input& input = engine::Engine::current().input();
    player::M3Repository& repository = player::M3Repository::getInstance();
    const auto isAsking = [] { return player::isDialogOpen(player::GAME_PAUSE_DIALOG.id); };
    if (input.isClosing() && !isAsking()) {
        repository.dispatchEvent(events::Event(match3::M3GameEvent::CLOSE_LEVEL_CLICK));
        // The event may open no dialog, and then the request to close stands.
        if (isAsking()) {
            input.stayOpen();
            _askedIn = repository.getCurrentStateName();
        }
    } else if (!_askedIn.empty() && !isAsking() && std::exchange(_askedIn, {}) != repository.getCurrentStateName()) {
        // Reached when the dialog has closed and the state has changed; if the state is the same,
        // std::exchange has already forgotten the question and play goes on.
        engine::Engine::current().quit();
    }
}

}  // namespace game::app
