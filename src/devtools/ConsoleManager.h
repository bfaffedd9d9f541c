// The developer's console. The application adds it to its context for an administrator, and in the test environments
// "rc" and "qa". There everybody can read the log, but only an administrator has the commands.
#pragma once

#include "devtools/Command.h"
#include "net/Method.h"

namespace game::devtools {

class ConsoleWindow;
class LevelCheats;
class OpenLevelsTest;

/// Registers the tables of commandTables.h on the command line (game::Console), and owns the window and whatever a
/// command leaves running. Its commands end with it.
class ConsoleManager : public Object {
public:
    /// What commands need of the application, which lies above this module.
    struct Host {
        Delegate<void()> reloadUser;
        /// Sets the length of a pause, in seconds, after which the returning game restarts.
        Delegate<void(double)> setRestartDelay;
    };

    explicit ConsoleManager(Host application) : host(std::move(application)) {}
    void construct() override;
    void dispose() override;

    const Commands& commands() const { return _commands; }

    /// Sends a server command. The handler isn't called once the console has ended.
    static void send(const Ref<net::Method>& method, std::function<void(const Value& reply)> onReply = {});
    /// The same for a command that changes nothing without the server: an error is printed, and ends it there.
    static void sendToServer(const Ref<net::Method>& method, std::function<void()> onSuccess);

    /// Imitates one device preset after the other, round and round.
    void startResizeTest(double interval) { resizeTestStep(interval); }
    void stopResizeTest();
    /// Starts an automated run, in place of one that is still going.
    void playLevels(std::string_view range, bool isLocations);

    const Host host;
    /// Set for good by "wipeMe_WR": a wipe no longer restarts the game.
    bool disableReload = false;

private:
    void addCommand(const Command& command);
    void resizeTestStep(double interval);

    Commands _commands;
    Ref<ConsoleWindow> _window;
    Ref<LevelCheats> _levelCheats;
    Ref<OpenLevelsTest> _levelsTest;
    size_t _nextDevice = 0;
};

}  // namespace game::devtools
