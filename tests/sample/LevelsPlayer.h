// The running game with a player who makes the best move by dragging.
#pragma once

#include "sample/LevelsApp.h"
#include "tests/game/RunningGame.h"

namespace game::sample {

struct LevelsPlayer : test::RunningGame {
    explicit LevelsPlayer(engine::Engine::Settings settings = {});

    /// Null while the game is loading.
    static Ref<LevelsApp> application();
    static LevelScreen* screen();
    static bool hasMove();

    /// Leaves the running level for the one with that file name.
    void open(std::string_view level);
    /// Makes the best move; false when there is none.
    bool move();
};

}  // namespace game::sample
