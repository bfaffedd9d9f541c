// A tournament from its start to the next league, by the stand-in server's rules.
#include <gmock/gmock.h>

#include "farm/model/user/FarmUser.h"
#include "match3/board/QuestEvent.h"
#include "player/M3Repository.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/commands/BillingCommands.h"
#include "player/commands/EventCommands.h"
#include "player/events/GameEventsManager.h"
#include "player/social/SocialApi.h"
#include "player/user/User.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::test {
namespace {

using player::User;

// The game is optional because startOn has to set the server's day first: StandInProcess begins in
// 2021, and the game is built only after the new date is scripted. The server is declared before
// the game and so outlives it.
struct TournamentTest : testing::Test {
    // Looked up at each call, so no test holds on to an event from before a restart. It is null
    // until the event is planned.
    static Ref<player::UserGameEvent> cup() { return User::instance().events().getEvent("e_first_try_cup"); }

    /// The player may take part from now on.
    void startOn(const std::string& date) {
        server.script(R"({"today": ")" + date + R"("})");
        game.emplace(server.url(), OnlineGame::Options());
        // score goes on from level 37, so its levels are new to this player.
        game->winUpTo(36);
    }
    void waitForStart(const char* event) {
        game->waitUntil(std::string(event) + " runs", [event] {
            // The event may not be there yet, so null counts as not running.
            const Ref<player::UserGameEvent> run = User::instance().events().getEvent(event);
            return run && run->isActive();
        });
        game->settle();
    }
    /// Wins that many new levels at the first try.
    void score(int levels) {
        // No level is played: the events alone bring the points, 10 for each win, so 7 wins make
        // 70 and 2 make 20. Every call begins again at level 37.
        for (int i = 0; i < levels; ++i) {
            const Value win = Value::map({{"newStars", 3}, {"winAttempt", 1}, {"level", 37 + i}, {"firstWin", true}});
            player::M3Repository::getInstance().dispatchEvent(
                match3::QuestEvent(match3::QuestEvent::LEVEL_WIN_STARS_RECEIVE, win));
        }
        game->settle();
    }
    player::EventLeaderboardUser readPlace() {
        // Each call asks the server for the board anew and hands it to the cup together with the
        // social id that the server knows, by which the player's own row is told from the others.
        const Value reply = game->call(make<player::MethodEventLeaderBoard>(*cup()));
        cup()->updateLeaderboardData(reply["response"], player::M3Repository::getInstance().socialIdOnServer());
        return cup()->leaderboardMe().value();
    }
    StandInProcess server;
    std::optional<OnlineGame> game;
};

TEST_F(TournamentTest, thePlaceFollowsThePointsAndDecidesAboutPrizeAndLeague) {
    startOn("2027-02-20");  // a Saturday
    waitForStart("e_first_try_cup");
    EXPECT_EQ(readPlace().position, 10);
    EXPECT_EQ(readPlace().rewardPlace, 0);
    score(7);
    EXPECT_EQ(readPlace().position, 1) << "the others have hardly begun";

    game->passDays(2.5);
    game->waitUntil("the cup is over", [] { return cup()->completed(); });
    const player::EventLeaderboardUser me = readPlace();
    // The 70 points are those of the seven wins. They were enough for place 1 at the start, but
    // the others have gone on scoring for two and a half days, which leaves place 3.
    EXPECT_EQ(std::tuple(me.totalScore, me.position, me.rewardPlace, me.rewardLeague), std::tuple(70, 3, 3, 1));
    // Read before sendComplete, which brings the prize.
    const int coins = User::instance().currency().coins;
    cup()->sendComplete();
    game->settle();
    EXPECT_EQ(User::instance().currency().coins, coins + 300);
    EXPECT_EQ(essentials(game->record()), essentials(server.player(game->deviceId())));

    game->passDays(5);
    game->waitUntil("the next cup is planned", [] { return !cup()->finished(); });
    EXPECT_FALSE(cup()->isActive());
    // A rewardLeague of 1 is a step, not a league: it takes the player from league 1 to 2.
    EXPECT_EQ(farm::FarmUser::instance().leagueLevel(), 2);

    game->passDays(10);
    game->waitUntil("the next cup is over", [] { return cup()->finished(); });
    EXPECT_EQ(cup()->status(), player::UserTask::FAILED) << "a player who took no part hears nothing of it";
}

TEST_F(TournamentTest, theNextLeagueIsReachedEvenIfTheGameEndsWithThePrize) {
    startOn("2027-02-20");
    waitForStart("e_first_try_cup");
    score(7);
    game->passDays(2.5);
    game->waitUntil("the cup is over", [] { return cup()->completed(); });
    ASSERT_EQ(readPlace().rewardLeague, 1);
    cup()->sendComplete();
    // A few frames instead of settle, so the game ends with the command still unsent, and the
    // restarted game has to deliver it.
    game->player().frames(5);
    game->restart();  // the command waited for the next flush
    game->settle();
    EXPECT_EQ(server.player(game->deviceId())["builder"]["leagueLevel"], 2);
}

TEST_F(TournamentTest, theLeagueIsKeptFromCupToCupAndOverRestarts) {
    // Each row builds on the league that the row before has left. Seven levels bring place 3 in
    // league 1 and a rise to 2. The same seven bring place 4 there, which keeps the league, and a
    // single level brings place 9 and the fall back to 1.
    constexpr struct {
        const char* saturday;
        int levels, place, coins, nextLeague;
    } CUPS[] = {{"2027-02-20", 7, 3, 300, 2}, {"2027-02-27", 7, 4, 300, 2}, {"2027-03-06", 1, 9, 200, 1}};
    startOn("2027-02-19");
    int league = 1;
    for (const auto& cupOfWeek : CUPS) {
        SCOPED_TRACE(cupOfWeek.saturday);
        server.script(R"({"today": ")" + std::string(cupOfWeek.saturday) + R"("})");
        // The restart lets the game begin on the new day, and it also makes the league check below
        // one of what was kept.
        game->restart();
        waitForStart("e_first_try_cup");
        EXPECT_EQ(farm::FarmUser::instance().leagueLevel(), league);
        score(cupOfWeek.levels);
        game->passDays(2.5);
        game->waitUntil("the cup is over", [] { return cup()->completed(); });
        EXPECT_EQ(readPlace().position, cupOfWeek.place);
        const int coins = User::instance().currency().coins;
        cup()->sendComplete();
        game->settle();
        EXPECT_EQ(User::instance().currency().coins, coins + cupOfWeek.coins) << "nobody loses by rising";
        // The server is asked for it in the next line, and the game at the head of the next round.
        league = cupOfWeek.nextLeague;
        EXPECT_EQ(server.player(game->deviceId())["builder"]["leagueLevel"], league);
    }
}

TEST_F(TournamentTest, beginsWithThePointsOfItsTraining) {
    startOn("2027-02-16");  // a Tuesday
    game->waitUntil("the cup is planned", [] { return cup() != nullptr; });
    // Two days after Tuesday the training runs, and two days after that, on Saturday, the cup. The
    // 20 points come from the two wins in the training, as nothing is won in the cup itself.
    game->passDays(2);
    waitForStart("e_first_try_training");
    score(2);
    game->passDays(2);
    waitForStart("e_first_try_cup");
    EXPECT_EQ(readPlace().totalScore, 20);
}

/// No command tells the server of a logout, so it goes on with the social id until the next login.
TEST_F(TournamentTest, aLogoutChangesNeitherThePlayersRowNorTheDice) {
    startOn("2027-02-20");
    waitForStart("e_first_try_cup");
    player::SocialApi::getInstance().login();
    const auto status = [] { return player::M3Repository::getInstance().socNetStatus; };
    game->waitUntil("the login has ended", [&] { return status() == shell::SocNetStatus::SyncComplete; });
    player::SocialApi::getInstance().logout();
    // Won after the logout, these points must still count for the row of the social id that the
    // server goes on with.
    score(2);

    const player::BillingItemManager& shop = player::BillingItemManager::getInstance();
    game->waitUntil("the store is ready", [] { return player::SocialApi::getInstance().isBillingReady(); });
    // Read before the purchase, since the wait below ends as soon as the sum is higher.
    const int coins = User::instance().currency().coins;
    player::BillingApi::getInstance().buy(shop.getItemById("c_coins_5"));
    game->waitUntil("the coins are there", [&] { return User::instance().currency().coins > coins; });
    // Eight purchases in a row give a difference between device and server several chances to
    // appear before the two records are compared.
    for (int i = 0; i < 8; ++i) {
        game->call(make<player::MethodBillingBuyItem>(*shop.getItemById("lootbox_big"), Value()));
    }
    game->settle();
    EXPECT_EQ(essentials(server.player(game->deviceId())), essentials(game->record()));
    EXPECT_EQ(readPlace().totalScore, 20);
}

}  // namespace
}  // namespace game::test
