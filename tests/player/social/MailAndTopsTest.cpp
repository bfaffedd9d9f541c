#include <fmt/format.h>

#include "player/M3Repository.h"
#include "player/quests/LeaderboardQuest.h"
#include "player/social/mail/MailManager.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/social/tops/LeaderboardTopHelper.h"
#include "player/social/tops/LevelTopHelper.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/player/social/SocialPlayer.h"

namespace game::player {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct MailAndTopsTest : testing::Test, test::SocialPlayer {
    MailAndTopsTest() {
        logIn();
        M3Repository::getInstance().eventDispatcher().addEventListener(
            LevelTopEvent::CURRENT_TOP_UPDATED,
            events::ListenerOf<LevelTopEvent>::closure(owner.get(), [this](LevelTopEvent& event) {
                std::string& text = levelTops.emplace_back();
                for (const FriendTopData& row : event.rows) {
                    text += fmt::format("{}:{} ", row.place, row.socialId);
                }
            }));
    }

    void loadMail(const std::string& response) {
        respond("mail.check", response);
        mail.checkMail();
        settle(0.2);
    }

    MailManager& mail = MailManager::getInstance();
    GameTopHelper& friendsTop = GameTopHelper::getInstance();
    LeaderboardTopHelper& worldTop = LeaderboardTopHelper::getInstance();
    LevelTopHelper& levelTop = LevelTopHelper::getInstance();
    Ref<Object> owner = make<Object>();
    std::vector<std::string> levelTops;
};

TEST_F(MailAndTopsTest, MailStaysSeenForAsLongAsTheServerListsIt) {
    loadMail(R"([{"mailId": 1, "friendId": "12-rem-rem34-rem5"}, {"mailId": 2}])");
    EXPECT_EQ(mail.list().at(0)->friendId, "12-rem-rem5");
    mail.markAllAsRed();
    loadMail(R"([{"mailId": 2}])");
    EXPECT_FALSE(mail.hasNewMail());
    loadMail(R"([{"mailId": 2}, {"mailId": 1}])");
    EXPECT_TRUE(mail.hasNewMail());
    EXPECT_FALSE(mail.needOpenDialog());  // the player is on level 1
}

TEST_F(MailAndTopsTest, ALifeThatCouldNotBeTakenNoLongerCounts) {
    loadMail(R"([{"mailId": 1, "mailType": "Gift", "giftType": "Life", "count": 1}])");
    test::HeardEvents heard(mail, {MailManager::MAIL_TAKE_COMPLETE});
    server.silentOn = "mail.take";
    mail.takeMail(*mail.list().at(0));
    settle();
    EXPECT_EQ(mail.livesTakeProcessNum(), 1);
    server.disconnect(game);
    EXPECT_EQ(mail.livesTakeProcessNum(), 0);
    EXPECT_EQ(heard.take().size(), 1U);
}

TEST_F(MailAndTopsTest, ARequestIsAnsweredOnTheServerOnlyAfterTheNetwork) {
    loadMail(R"([{"mailId": 3, "mailType": "Request", "giftType": "Life", "friendId": "Vera", "friendDbId": 77}])");
    const Ref<MailData> request = mail.list().at(0);
    test::HeardEvents heard(mail, {MailManager::SEND_RESPONSE_FAIL});
    script().next("appRequest", {Outcome::Cancel});
    for (int attempt = 0; attempt < 2; ++attempt) {
        mail.sendResponse(request, "Here you are", "send");
        settle();
        EXPECT_EQ(server.count("mail.sendResponse"), attempt);
    }
    EXPECT_EQ(heard.take().size(), 1U);
    EXPECT_EQ(server.lastParams("mail.sendResponse")["friendDbId"], "77");
}

TEST_F(MailAndTopsTest, RepliesOfAnyShapeEndEachLoadAndChangeNothing) {
    loadMail(R"([{"mailId": 1}])");
    test::HeardEvents mailLoads(mail, {MailManager::MAIL_LOAD_COMPLETE});
    test::HeardEvents friendsLoads(friendsTop, {events::Event::COMPLETE});
    test::HeardEvents worldLoads(worldTop, {events::Event::COMPLETE});
    std::vector<std::string> responses = test::oddShapes();
    responses.emplace_back(R"({"friends": [1], "leaderboard": [1]})");
    responses.emplace_back(R"({"friends": "x", "leaderboard": {}})");
    for (const std::string& response : responses) {
        for (const char* command : {"friends.top", "leaderboard.top", "level.top"}) {
            respond(command, response);
        }
        friendsTop.friendsTop();
        worldTop.update();
        levelTop.makeTopForLevel(1, 1);
        loadMail(response);
        settle(0.3);
    }
    for (const size_t count :
         {mailLoads.take().size(), friendsLoads.take().size(), worldLoads.take().size(), levelTops.size()}) {
        EXPECT_EQ(count, responses.size());
    }
    EXPECT_EQ(mail.list().size(), 1U);
    EXPECT_EQ(social().getAppFriends().size(), 4U);
}

TEST_F(MailAndTopsTest, OnlyTheServersListTellsWhoDoesNotPlay) {
    server.disconnect(game);
    friendsTop.friendsTop();
    settle();
    EXPECT_EQ(social().getAppFriends().size(), 4U);

    server.connect(game);
    respond("friends.top", R"({"friends": [{"socialId": "stranger"}, {"socialId": "Tom", "maxLevel": 7.9},
        {"socialId": "1042"}, {"socialId": "Rosa", "maxLevel": 20}], "userInfo": {"socialId": "1042", "position": 2}})");
    friendsTop.friendsTop();
    friendsTop.friendsTop();
    settle();
    EXPECT_EQ(server.count("friends.top"), 1);
    EXPECT_THAT(social().getAppFriends(), ElementsAre("Rosa", "Tom"));
    ASSERT_EQ(friendsTop.friendsTopCache().size(), 2U);
    EXPECT_EQ(friendsTop.friendsTopCache()[1]->level, 7);
    EXPECT_EQ(friendsTop.friendsLeaderboardCache()->at(1).name, "Alex Meadow");
    EXPECT_EQ(friendsTop.friendsLeaderboardCache()->at(2).position, 3);
}

TEST_F(MailAndTopsTest, AReplyFromBeforeAResetDoesNotFillTheTop) {
    respond("leaderboard.top", R"({"leaderboard": [{"user": "old"}]})");
    respond("leaderboard.top",
            fmt::format(
                R"({{"leaderboard": [{{"socialId": "Tom", "user": ""}}, {{"socialId": "1042"}}], "nextUpdate": {}}})",
                TimeUtil::instance().serverTimeMs() / 1000 + 3));
    test::HeardEvents loads(worldTop, {events::Event::COMPLETE});
    worldTop.leaderboard();
    worldTop.resetCache();
    settle();
    EXPECT_EQ(loads.take().size(), 1U);
    EXPECT_EQ(worldTop.leaderboardCache()->at(0).name, "Tom Barley");
    EXPECT_EQ(worldTop.leaderboardCache()->at(1).name, "Alex Meadow");
    settle(3);
    EXPECT_EQ(server.count("leaderboard.top"), 3);
}

TEST_F(MailAndTopsTest, AClimbShowsTheBestPlaceThatWasPassed) {
    User::instance().updateData(test::json(R"({"leaderboardQuest": {"tasks": [
        {"id": 1, "need": 10}, {"id": 2, "need": 100}, {"id": 3, "need": 50}, {"id": 4, "need": 110}]}})"));
    EXPECT_EQ(worldTop.showLeaderboardReward(), 0);
    respond("leaderboard.top", R"({"userInfo": {"socialId": "1042", "position": 40}, "positionChanges": 70})");
    worldTop.leaderboard();
    settle();
    EXPECT_THAT(game.dialogs.opened, ElementsAre("LEADERBOARD_REWARD_DIALOG"));
    const auto params = std::dynamic_pointer_cast<LeaderboardRewardDialogParams>(game.dialogs.lastParams);
    ASSERT_TRUE(params);
    EXPECT_EQ(std::tuple(params->data->need, params->reward, params->friends), std::tuple(50, false, false));

    params->data->completed = true;
    EXPECT_EQ(worldTop.showLeaderboardReward(), 1);
    EXPECT_EQ(worldTop.showLeaderboardReward(), 0);
}

TEST_F(MailAndTopsTest, EachClimbIsToldOnceThoughTheServerGoesOnCountingIt) {
    User::instance().updateData(test::json(R"({"leaderboardQuest": {"tasks": [{"id": 1, "need": 10}]}})"));
    settle();
    const auto dialogsAt = [&](int place) {
        respond("leaderboard.top",
                fmt::format(R"({{"userInfo": {{"socialId": "1042", "position": {}}}, "positionChanges": {}}})", place,
                            20 - place));
        worldTop.update();
        settle();
        game.dialogs.opened.clear();
        worldTop.showLeaderboardReward();
        return game.dialogs.opened.size();
    };
    EXPECT_EQ(dialogsAt(8), 1U);
    EXPECT_EQ(worldTop.positionChanges(), 12);
    worldTop.resetPositionChanges();
    EXPECT_EQ(dialogsAt(8), 0U);
    EXPECT_EQ(worldTop.positionChanges(), 0);
    M3Repository::getInstance().resetTops();  // after a login
    EXPECT_EQ(dialogsAt(7), 0U);
    EXPECT_EQ(worldTop.positionChanges(), 1);
    EXPECT_EQ(dialogsAt(15), 0U);
    EXPECT_EQ(dialogsAt(9), 1U);

    const Ref<LeaderBoardTaskData> task = M3User::instance().leaderboardQuest()->getTaskById(1);
    EXPECT_EQ(dialogsAt(15), 0U);
    task->completed = true;
    EXPECT_EQ(dialogsAt(5), 1U) << "the reward";
    task->rewarded = true;
    EXPECT_EQ(dialogsAt(5), 0U);
}

TEST_F(MailAndTopsTest, AReloadThatWasDueWithoutAConnectionIsMadeUpFor) {
    respond("leaderboard.top",
            fmt::format(R"({{"leaderboard": [], "nextUpdate": {}}})", TimeUtil::instance().serverTimeMs() / 1000 + 3));
    worldTop.leaderboard();
    settle();
    server.disconnect(game);
    settle(3);
    server.connect(game);
    const int before = server.count("leaderboard.top");
    worldTop.leaderboard();
    settle();
    EXPECT_EQ(server.count("leaderboard.top"), before + 1);
}

TEST_F(MailAndTopsTest, WhatAFriendGrantsAtOnceIsInTheMail) {
    respond("mail.check", R"([{"mailId": 5, "mailType": "Gift", "giftType": "Life"}])");
    mail.sendRequest("Rosa", "Life");
    settle();
    EXPECT_TRUE(mail.hasNewMail());
}

TEST_F(MailAndTopsTest, ALevelsTopKeepsThePlayerInViewAndDropsLateReplies) {
    M3User::instance().findLevel(1)->scores = 2000;
    respond("level.top", R"({"friends": [{"socialId": "late", "scores": 1}]})");
    respond("level.top", R"({"friends": [{"socialId": "Tom", "scores": 2000}, {"socialId": "Rosa", "scores": 9000},
        {"socialId": "Vera", "scores": 5000}]})");
    levelTop.makeTopForLevel(2, 5);
    levelTop.makeTopForLevel(1, 5);
    settle();
    levelTop.makeTopForLevel(1, 2);
    EXPECT_THAT(levelTops, ElementsAre("1:Rosa 2:Vera 3:1042 4:Tom 0:Nina ", "1:Rosa 3:1042 "));
    EXPECT_EQ(server.count("level.top"), 2);
}

TEST_F(MailAndTopsTest, ALevelsTopThatIsUnderWayAtALogoutShowsNoneOfThatLoginsFriends) {
    M3User::instance().findLevel(1)->scores = 2000;
    respond("level.top", R"({"friends": [{"socialId": "Rosa", "scores": 9000}]})");
    levelTop.makeTopForLevel(1, 5);
    social().logout();
    settle();
    EXPECT_THAT(levelTops, ElementsAre("1:adminId "));
}

}  // namespace
}  // namespace game::player
