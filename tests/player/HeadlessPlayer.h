// The fixture of the tests that need a whole player but no screens.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "net/Method.h"
#include "platform/events/EventDispatcher.h"
#include "tests/shell/RecordingDialogs.h"
#include "tests/shell/ScriptedStates.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::test {

/// Everything that installPlayer() adds, started offline from the embedded replies, on a driven clock and in a data
/// folder of its own. Tests reach the members as the game does, through their instance() or getInstance().
///
///     HeadlessPlayer game({.user = R"({"currency": {"coins": 7}})"});
///     game.win(1);
///     game.restart();
///     EXPECT_EQ(M3User::instance().findLastLevel(), 2);
class HeadlessPlayer {
public:
    static constexpr int64_t START_TIME_MS = Player::START_TIME_MS;

    /// The texts are JSON maps. Their entries replace those of the embedded replies.
    struct Options {
        std::string startParameters = "{}";
        std::string config = "{}";
        std::string user = "{}";
        /// Runs in every start before installPlayer(), to add ports of the test's own.
        std::function<void(context::AppContext&)> addPorts = {};
        /// Runs in every start after installPlayer(), to plug in the modules of a higher layer.
        std::function<void(context::AppContext&)> addModules = {};
    };

    HeadlessPlayer() : HeadlessPlayer(Options()) {}
    explicit HeadlessPlayer(Options options);
    ~HeadlessPlayer();

    /// Runs frames. Another one after restart().
    Player& player() { return *_player; }

    /// Flushes the offline record, ends the game, and starts it again on the same data, so many seconds later.
    void restart(double secondsAway = 0);
    /// Moves the device's clock without running a frame.
    void skipTime(double seconds);

    /// Sends a command and runs frames until it is answered. Throws std::runtime_error when it never is.
    Value call(const Ref<net::Method>& method);
    /// "level.begin", then "level.end". These return the "response" of the latter.
    Value win(int level, int stars = 3);
    Value lose(int level);

    LogLines log;
    /// The repository's dialog manager and state manager; the state is the map.
    RecordingDialogs dialogs;
    ScriptedStates states;

private:
    void start(int64_t timeMs);
    void storeChangedReply(const char* command, const std::string& changes);
    Value play(int level, int stars);

    Options _options;
    FreshFolder _dataFolder;
    std::optional<Player> _player;
};

/// The value of a JSON text. Throws std::invalid_argument for any other text.
Value json(std::string_view text);

/// Collects the events of the given types that a dispatcher raises, for as long as it exists.
class HeardEvents {
public:
    HeardEvents(events::EventDispatcher& dispatcher, std::initializer_list<const char*> types);

    /// The events since the last call: each its type and, after a blank, the JSON of its data if it has any.
    std::vector<std::string> take() { return std::exchange(_heard, {}); }

private:
    Ref<Object> _listener = make<Object>();
    std::vector<std::string> _heard;
};

}  // namespace game::test

namespace game {

/// Lets GoogleTest show a Value as JSON.
void PrintTo(const Value& value, std::ostream* out);

}  // namespace game
