// One field of one of the server's replies is damaged or missing. SPOILED=2000 is the long run.
#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "flow/StateManager.h"
#include "platform/base/Json.h"
#include "platform/base/Numbers.h"
#include "player/user/M3User.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::player {
namespace {

using test::OnlineGame;

/// The replies of a start, and of the play after it.
constexpr const char* REPLIES[] = {"mobile.login", "sync.time",   "config.game", "user.get",
                                   "user.sync",    "level.begin", "level.end"};

struct HostileServer : testing::Test {
    static std::string keyAt(const Value& map, size_t index) {
        return std::next(map.entries().begin(), static_cast<ptrdiff_t>(index))->first;
    }
    /// Has the next reply to the command spoiled in one place, and tells how.
    std::string spoil(const test::StandInProcess& server, const char* command) {
        static const Value JUNK = *readJson(R"([null, true, -1, 1e300, "", "text", [], [5], {}, {"a": {}}])");
        Value path = Value::list();
        Value place = server.response(command);
        while (place.size() > 0 && (path.size() == 0 || random() % 3 > 0)) {
            const size_t index = random() % place.size();
            const bool isList = place.isList();
            const auto [key, entry] = isList ? std::pair(Value(static_cast<int>(index)), place[index])
                                             : std::pair(Value(keyAt(place, index)), place[keyAt(place, index)]);
            path.append(key);
            place = entry;
        }
        Value script = Value::map({{"command", command}, {"path", path}});
        if (random() % 3 > 0) {
            script.set("value", JUNK[random() % JUNK.size()]);
        }
        server.script(script.toText());
        return script.toText();
    }

    /// A new player wins a level in each round.
    void play(int rounds) {
        const test::StandInProcess server;
        OnlineGame game(server.url(), {.isConnected = false});
        game.play(1, 3);
        game.settle();
        game.restart();  // so that there is a good reply of each kind
        for (int level = 2; level < rounds + 2; ++level) {
            const char* const command = REPLIES[static_cast<size_t>(level) % std::size(REPLIES)];
            SCOPED_TRACE(spoil(server, command));
            game.restart();
            EXPECT_EQ(M3User::instance().findLastLevel(), level);
            game.play(level, 3);

            // What the game has saved of it must do for a start without a connection, too.
            game.setConnected(false);
            game.restart();
            EXPECT_EQ(M3User::instance().findLastLevel(), level + 1);
            EXPECT_EQ(M3User::instance().starsCount(), 3 * level);
            game.settle();
            game.log.takeErrors();
            ASSERT_FALSE(HasFailure());
        }
    }

    std::mt19937 random{1};
};

TEST_F(HostileServer, endsNoStartAndTakesNothingThatWasWon) {
    constexpr int LEVELS = 40;
    for (int left = std::getenv("SPOILED") ? parseInt(std::getenv("SPOILED")) : 14; left > 0 && !HasFailure();
         left -= LEVELS) {
        play(std::min(left, LEVELS));
    }
}

TEST_F(HostileServer, doesNotKeepThePlayerFromTheMap) {
    constexpr const char* REPLIES_OF_A_START[] = {"config.game", "user.get", "mobile.login"};
    const int rounds = std::getenv("SPOILED") ? parseInt(std::getenv("SPOILED")) : 6;
    const test::StandInProcess server;
    const test::FreshFolder saves;
    {
        OnlineGame game(server.url(), {.dataFolder = saves.path()});
        game.play(1, 3);
        game.settle();
    }
    test::RunningGame game(&make<app::AppBase>, {.dataFolder = saves.path()}, server.url());
    for (int round = 0; round < rounds; ++round) {
        SCOPED_TRACE(spoil(server, REPLIES_OF_A_START[static_cast<size_t>(round) % std::size(REPLIES_OF_A_START)]));
        game.quitAndStartAgain();
        game.waitUntil("the menu", [&] { return game.tapIfPossible("MainMenu.ButtonPlay"); });
        game.waitUntil("the map",
                       [&] { return game.find("lvl2") && flow::StateManager::getInstance().isStateStarted(); });
        game.log.takeErrors();
    }
}

}  // namespace
}  // namespace game::player
