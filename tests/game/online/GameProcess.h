#pragma once

#include <sys/types.h>

#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/SocialLogin.h"

namespace game::test {

/// An OnlineGame in a process of its own, so that several devices can be in use at the same time. A game stands still
/// while the test asks nothing of it.
///
///     GameProcess phone(server.url(), {.dataFolder = folder.path()});
///     phone.run([](GameProcess::Running& running, const Value& level) {
///         running.game.play(level.asInt(), 3);
///         return Value(M3User::instance().findLastLevel());
///     }, 1);
class GameProcess {
public:
    struct Running {
        OnlineGame game;
        SocialLogin login = {};
    };
    /// Called in the other process, so it can't capture anything.
    using Action = Value (*)(Running& running, const Value& argument);

    /// Returns when the game has started. This process must have no game itself.
    GameProcess(const std::string& server, const OnlineGame::Options& options);
    /// Quits the game.
    ~GameProcess();
    GameProcess(const GameProcess&) = delete;
    GameProcess& operator=(const GameProcess&) = delete;

    /// Throws std::runtime_error with the message of an exception in the other process.
    Value run(Action action, const Value& argument = {});

private:
    Value receiveAnswer() const;

    pid_t _id = 0;
    int _socket = -1;
};

}  // namespace game::test
