// The tops of the stand-in server, and what depends on them, in one run of the game.
#include <gmock/gmock.h>

#include <map>

#include "player/commands/Methods.h"
#include "player/quests/InviteInstallQuest.h"
#include "player/quests/LeaderboardQuest.h"
#include "player/social/SocialApi.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/social/tops/LeaderboardTopHelper.h"
#include "player/user/M3User.h"
#include "shell/Repository.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::test {
namespace {

using player::M3User;

struct TopsTest : testing::Test {
    void logIn() {
        player::SocialApi::getInstance().login();
        game.waitUntil("the login has ended", [] {
            return shell::Repository::getInstance()->socNetStatus == shell::SocNetStatus::SyncComplete;
        });
    }
    /// The friends' scores on this level, by their ids.
    std::map<std::string, int> scoresOn(int level) {
        const player::SocialApi& social = player::SocialApi::getInstance();
        const Value reply = game.call(player::Methods::makeLevelTop(social.network(), level, social.getAppFriends()));
        const ValueList& rows = reply["response"]["friends"].items();
        // Equal scores may follow each other, but no row may exceed the one above it: 300, 200,
        // 200 passes and 200, 300 fails.
        EXPECT_TRUE(std::ranges::is_sorted(rows, std::greater(), [](const Value& row) {
            return row["scores"].asInt();
        })) << "a player without a score sees them in the server's order";
        // The map sorts by id, so callers see one order whatever the order of the rows.
        std::map<std::string, int> scores;
        for (const Value& row : rows) {
            scores[row["socialId"].asString()] = row["scores"].asInt();
        }
        return scores;
    }

    // Declared before the game, which needs its URL to be built and is destroyed before it.
    StandInProcess server;
    OnlineGame game{server.url(), OnlineGame::Options()};
};

TEST_F(TopsTest, placesAndRewardsFollowTheLevelsWonInThisRun) {
    logIn();
    game.winUpTo(16);
    // Taken once and read again after eight more levels, so the second check shows whether the
    // game has brought these places up to date by itself.
    const auto& inTheWorld = player::LeaderboardTopHelper::getInstance().userInfo();
    const auto& amongFriends = player::GameTopHelper::getInstance().userInfo();
    ASSERT_TRUE(inTheWorld && amongFriends);
    EXPECT_EQ(std::pair(inTheWorld->position, amongFriends->position), std::pair(5, 5));
    // A missing task ends the test here, before the next line would go through a null pointer.
    ASSERT_TRUE(M3User::instance().leaderboardQuest()->getTaskByNeed(10));
    EXPECT_TRUE(M3User::instance().leaderboardQuest()->getTaskByNeed(10)->completed);
    EXPECT_EQ(M3User::instance().inviteInstallQuest()->getFirstUnrewardedTask()->invitedFriends.size(), 3U);

    for (int level = 17; level < 25; ++level) {
        game.play(level, 3);
    }
    game.settle();
    EXPECT_EQ(std::pair(inTheWorld->position, amongFriends->position), std::pair(4, 4));
    // From place 5 to place 4 is one change.
    EXPECT_EQ(player::LeaderboardTopHelper::getInstance().positionChanges(), 1);
}

TEST_F(TopsTest, friendsHaveScoresOnTheLevelsThatTheyHaveWon) {
    logIn();
    // Joins the ids in alphabetical order with a space after each, hence the space at the end of
    // the expected texts.
    const auto names = [](const std::map<std::string, int>& scores) {
        std::string text;
        for (const auto& [name, score] : scores) {
            text += name + " ";
        }
        return text;
    };
    EXPECT_EQ(names(scoresOn(3)), "Ilya Rosa Tom Vera ");
    EXPECT_NE(scoresOn(3), scoresOn(4));
    EXPECT_EQ(names(scoresOn(18)), "Rosa Tom Vera ");
    // Only time passes here and the player wins nothing, so Ilya's new score on level 18 comes
    // from the server's side.
    OnlineGame::passDays(5);
    EXPECT_EQ(names(scoresOn(18)), "Ilya Rosa Tom Vera ") << "the friends play, too";
}

}  // namespace
}  // namespace game::test
