#pragma once

#include "game/AppBase.h"
#include "net/Method.h"
#include "tests/game/RunningGame.h"

namespace game::test {

/// The real application without screens, with a server whose connection the test switches on and off.
class OnlineGame : public RunningGame {
public:
    struct Options {
        bool isConnected = true;
        bool connectsDuringStart = false;  ///< before the player is loaded; with isConnected = false
        std::string dataFolder = {};
    };

    /// Returns when the game has started.
    OnlineGame(const std::string& server, Options options);

    void setConnected(bool isConnected);
    /// Quits, and returns when the game has started again.
    void restart();
    static app::AppBase& application();

    /// Sends a command, and returns the reply that its callback gets.
    Value call(const Ref<net::Method>& method);
    /// "level.begin", then "level.end"; 0 stars lose the level.
    void play(int level, int stars);
    /// Wins all levels up to this one: the last one online, and the others without a connection, which is quicker.
    void winUpTo(int level);
    /// Moves the server's clock, by which the stand-in server judges each command.
    static void passDays(double days);
    /// Runs frames until the game is online and the server has everything.
    void settle();

    /// The stored player, with the levels.
    static Value record();
    static std::string deviceId();

private:
    OnlineGame(const std::string& server, const Options& options, Ref<bool> isConnected);
    void waitForStart();

    Ref<bool> _isConnected;  // shared with the factory of the application
};

/// What must be the same on the device and on the server: a record without its time stamps and sync marks.
Value essentials(const Value& record);

}  // namespace game::test
