// The whole game from its preloader on, with a player who drags.
#pragma once

#include "display/tree/Scenery.h"
#include "game/preloader/DovizudivPreloader.h"
#include "platform/engine/Screen.h"
#include "sample/LevelsApp.h"
#include "tests/match3/BestMove.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::sample {

struct LevelsPlayer {
    explicit LevelsPlayer(engine::Engine::Settings settings = {.recording = true}) : player(std::move(settings)) {
        player.game().loadScene([] {
            engine::Engine::current().add(make<app::DovizudivPreloader>([] { return make<LevelsApp>(); }),
                                          engine::Engine::Stage::Host);
        });
    }

    /// Null while the game is loaded.
    static LevelScreen* screen() {
        const app::BasePreloader* const preloader = app::BasePreloader::getInstance();
        const auto application = preloader ? std::dynamic_pointer_cast<LevelsApp>(preloader->application()) : nullptr;
        return application ? application->screen() : nullptr;
    }

    static Point onScreen(int x, int y) {
        const engine::Screen& window = engine::Engine::current().screen();
        const auto stageWidth = static_cast<float>(display::Scenery::current->stage()->stageWidth);
        return screen()->board().cellToGlobal(x, y) * (static_cast<float>(window.width()) / stageWidth);
    }

    static bool hasMove() { return screen()->field().active && match3::findBestMove(screen()->field()); }

    /// The best there is; false when there is none.
    bool move() {
        const std::optional<match3::BestMove> best = match3::findBestMove(screen()->field());
        if (best) {
            const Point from = onScreen(best->from.x, best->from.y);
            const Point to = onScreen(best->from.x + best->direction->x, best->from.y + best->direction->y);
            player.drag({from.x, from.y}, {to.x, to.y});
        }
        return best.has_value();
    }

    test::LogLines log;
    test::Player player;
};

}  // namespace game::sample
