// One device that plays with several servers, or with one that has lost its players.
#include <gtest/gtest.h>

#include "farm/model/commands/FarmUserCommands.h"
#include "player/commands/Methods.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::player {
namespace {

using test::essentials;
using test::OnlineGame;

struct SeveralServers : testing::Test {
    /// Starts the game with this server, has it do something, and ends it.
    template <class Action>
    void visit(const test::StandInProcess& server, Action action, bool isConnected = true) {
        OnlineGame game(server.url(), {.isConnected = isConnected, .dataFolder = folder.path()});
        action(game);
    }
    /// Wins a level, and changes what the player has beside the levels.
    static void playOn(OnlineGame& game) {
        const int level = M3User::instance().findLastLevel();
        game.play(level, 3);
        game.call(make<MethodUserSetName>("Rosa " + std::to_string(level)));
        game.call(make<farm::MethodUserAddResources>("farmMoney", 100));
    }
    static Value possessions(const Value& record) {
        Value all = essentials(record);
        all.set("farmMoney", record["builder"]["farmMoney"]);
        all.set("buildings", record["builder"]["buildEntities"].size());
        return all;
    }
    /// Expects this player in the game, and after a while also on the server.
    auto expecting(const Value& owned, const test::StandInProcess& server) {
        return [&](OnlineGame& game) {
            EXPECT_EQ(possessions(OnlineGame::record()).toText(), owned.toText());
            game.settle();
            EXPECT_EQ(possessions(OnlineGame::record()).toText(), owned.toText());
            EXPECT_EQ(possessions(server.player(OnlineGame::deviceId())).toText(), owned.toText());
        };
    }

    test::StandInProcess first;
    const test::FreshFolder folder;
};

TEST_F(SeveralServers, shareThePlayerOfTheDevice) {
    const test::StandInProcess second;
    Value owned;
    const auto playOnAndRemember = [&](OnlineGame& game) {
        playOn(game);
        owned = possessions(OnlineGame::record());
    };
    visit(first, [&](OnlineGame& game) {
        playOnAndRemember(game);
        game.settle();
    });
    visit(second, expecting(owned, second));
    visit(second, playOnAndRemember);
    visit(first, expecting(owned, first));
    visit(first, playOnAndRemember, false);
    visit(second, expecting(owned, second), false);  // the connection comes during the run
}

TEST_F(SeveralServers, getBackAPlayerWhomTheyHaveLost) {
    Value owned;
    visit(first, [&](OnlineGame& game) {
        playOn(game);
        game.settle();
        owned = possessions(OnlineGame::record());
    });
    first.losePlayers();
    visit(first, expecting(owned, first), false);
}

TEST_F(SeveralServers, keepAPlayerOfTheirOwn) {
    for (const bool connectsDuringStart : {false, true}) {
        SCOPED_TRACE(connectsDuringStart);
        Value owned;
        visit(first, [&](OnlineGame& game) {
            playOn(game);
            game.settle();
            owned = possessions(OnlineGame::record());
            game.setConnected(false);
            game.restart();
            game.call(make<MethodUserSetName>("Vera"));
            game.call(make<farm::MethodUserAddResources>("farmMoney", 5));
            LocalUserProcessor::instance().updateParam("agreed", Value::map({{"of another server", 1}}));
        });
        first.restart();  // at another address, so that the game has to log in
        OnlineGame game(first.url(), {.isConnected = !connectsDuringStart,
                                      .connectsDuringStart = connectsDuringStart,
                                      .dataFolder = folder.path()});
        expecting(owned, first)(game);
    }
}

TEST_F(SeveralServers, getNoWinsTakenBackByADeviceThatIsOutOfDate) {
    const test::FreshFolder outdated;
    const auto playAndSettle = [](int level, int stars) {
        return [level, stars](OnlineGame& game) {
            game.play(level, stars);
            game.settle();
        };
    };
    visit(first, playAndSettle(1, 1));
    std::filesystem::copy(folder.path(), outdated.path(), std::filesystem::copy_options::recursive);
    visit(first, [&](OnlineGame& game) {
        playAndSettle(1, 3)(game);
        playAndSettle(2, 3)(game);
    });
    OnlineGame game(first.url(), {.isConnected = false, .dataFolder = outdated.path()});
    playAndSettle(1, 2)(game);
    game.restart();
    EXPECT_EQ(M3User::instance().findLastLevel(), 3);
    EXPECT_EQ(M3User::instance().starsCount(), 6);
}

TEST_F(SeveralServers, payNoRewardThatAnotherHasPaid) {
    const test::StandInProcess second;
    int coins = 0;
    visit(first, [&](OnlineGame& game) {
        game.winUpTo(20);
        game.restart();
        EXPECT_EQ(M3User::instance().adminRewards().size(), 2U);
        M3User::instance().clearAdminRewards();  // as their dialog does
        M3LocalUserModule::instance().clearAdminRewards();
        game.call(make<MethodCheckVideoReward>("tarnAds", "map_state_coins_video", "1"));
        game.settle();
        coins = User::instance().currency().coins;
    });
    for (const test::StandInProcess* const server : {&second, &second, &std::as_const(first)}) {
        visit(*server, [&](OnlineGame& game) {
            game.settle();
            EXPECT_EQ(User::instance().currency().coins, coins);
            EXPECT_TRUE(M3User::instance().adminRewards().empty());
        });
    }
}

}  // namespace
}  // namespace game::player
