/*
 * Connects the tests with the running LevelsApp, found through the preloader, and plays it by
 * dragging between board cells. Everything that follows screen() needs a loaded game, so callers
 * wait for the screen first.
 */
#include "tests/sample/LevelsPlayer.h"

#include "tests/match3/BestMove.h"

namespace game::sample {

LevelsPlayer::LevelsPlayer(engine::Engine::Settings settings) : RunningGame(&make<LevelsApp>, std::move(settings)) {}

Ref<LevelsApp> LevelsPlayer::application() {
    const app::BasePreloader* const preloader = app::BasePreloader::getInstance();
    return preloader ? std::dynamic_pointer_cast<LevelsApp>(preloader->application()) : nullptr;
}

LevelScreen* LevelsPlayer::screen() {
    return application() ? application()->screen() : nullptr;
}

void LevelsPlayer::open(std::string_view level) {
    // The application is used unchecked, so loading must have got that far.
    application()->goTo(level);
    waitUntil("the level has a move", hasMove);
}

bool LevelsPlayer::hasMove() {
    // A board that isn't active doesn't count, even if it holds a move.
    return screen()->field().active && match3::findBestMove(screen()->field());
}

bool LevelsPlayer::move() {
    const std::optional<match3::BestMove> best = match3::findBestMove(screen()->field());
    if (best) {
        board_view::FieldWrapper& board = screen()->board();
        // The drag ends one cell away in the direction of the best move.
        drag(board.cellToGlobal(best->from.x, best->from.y),
             board.cellToGlobal(best->from.x + best->direction->x, best->from.y + best->direction->y));
    }
    return best.has_value();
}

}  // namespace game::sample
