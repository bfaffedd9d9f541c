#include <gmock/gmock.h>

#include "assets/AvatarCacheLoader.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/commands/WholeFarmCommands.h"
#include "player/M3Repository.h"
#include "player/commands/Methods.h"
#include "player/dialogs/socialLoginDialogs.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "player/social/gifts/GiftHelper.h"
#include "player/social/mail/MailManager.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/user/M3User.h"
#include "services/logs/FileLogExtension.h"
#include "shell/config/ApplicationConfig.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/online/GameProcess.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/SocialLogin.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/player/social/SocialPlayer.h"
#include "tests/ui/inspectScreen.h"

namespace game::player {
namespace {

using assets::AvatarCacheLoader;
using shell::SocNetStatus;
using test::SocialPlayer;

/// The real application and the stand-in server.
struct SocialAccountsTest : testing::Test {
    /// Another device has won the first level with the account of the second network.
    SocialAccountsTest() {
        takeNewDevice();
        EXPECT_FALSE(logIn("OK"));
        game->play(1, 2);
        game->settle();
        takeNewDevice();
    }

    void takeNewDevice() {
        game.reset();
        game.emplace(server.url(), test::OnlineGame::Options());
    }
    Ref<AccountSyncDialogParams> logIn(const char* network) { return login.logIn(*game, network); }
    void changeAccount(const char* network) { ASSERT_TRUE(login.changeAccount(*game, network)); }
    static int lastLevel() { return M3User::instance().findLastLevel(); }

    test::StandInProcess server;
    test::SocialLogin login;
    std::optional<test::OnlineGame> game;
};

TEST_F(SocialAccountsTest, FriendsComeWithPicturesMailAndATopAndAreBackAfterARestart) {
    ASSERT_FALSE(logIn("FB"));
    game->waitUntil("the photos are there", [] { return AvatarCacheLoader::getInstance().countInCache() == 6; });
    for (const std::string& url : {SocialApi::getInstance().defaultAvatar(), std::string("applicationAvatar.jpg")}) {
        AvatarCacheLoader::getInstance().loadImage(url);
    }
    game->waitUntil("the game's own pictures too", [] { return AvatarCacheLoader::getInstance().countInCache() == 8; });

    const auto ask = make<FriendsListParams>();
    ask->requestId = "Life";
    GiftHelper::getInstance().clickedToSendRequestsFromDialog(SocialApi::getInstance().getAppFriendsInfo(), ask,
                                                              nullptr);
    game->player().frames(3);
    MailManager::getInstance().checkMail();
    GameTopHelper::getInstance().friendsTop();
    game->settle();
    EXPECT_EQ(MailManager::getInstance().list().size(), 3U + 4U);
    EXPECT_EQ(GameTopHelper::getInstance().friendsLeaderboardCache()->size(), 5U);

    game->restart();
    game->waitUntil("the login is restored", [] { return SocialPlayer::status() == SocNetStatus::SyncComplete; });
    EXPECT_EQ(SocialApi::getInstance().getAppFriends().size(), 4U);
    game->waitUntil("the photos are there", [] { return AvatarCacheLoader::getInstance().countInCache() == 6; });
    SocialApi::getInstance().logout();
    EXPECT_EQ(AvatarCacheLoader::getInstance().countInCache(), 0U);
}

TEST_F(SocialAccountsTest, ChangingAccountsBackAndForthLosesNeither) {
    logIn("FB");
    game->play(1, 3);
    game->play(2, 3);
    game->play(3, 3);  // its commands have not left yet
    const std::string firstToken = shell::ApplicationConfig::getInstance().token();
    changeAccount("OK");
    EXPECT_EQ(lastLevel(), 2);
    game->play(2, 2);
    const std::string secondToken = shell::ApplicationConfig::getInstance().token();

    game->restart();
    EXPECT_EQ(lastLevel(), 3);
    EXPECT_EQ(SocialApi::getInstance().networkCode(), "OK");
    changeAccount("FB");
    EXPECT_EQ(lastLevel(), 4);
    changeAccount("OK");
    EXPECT_EQ(lastLevel(), 3);

    const std::string log = services::FileLogExtension::instance().memoryLog();
    for (const std::string& secret : {firstToken, secondToken, SocialApi::getInstance().accessToken()}) {
        EXPECT_EQ(log.find(secret), std::string::npos) << secret;
    }
}

TEST_F(SocialAccountsTest, AFarmThatTheServerHasNotTakenComesBeforeAnotherAccount) {
    const auto farmMoney = [](const Value& record) { return record["builder"]["farmMoney"].asInt(); };
    const int money = farmMoney(test::OnlineGame::record()) + 7;
    const std::string device = test::OnlineGame::deviceId();
    const std::string token = shell::ApplicationConfig::getInstance().token();
    game->setConnected(false);
    game->call(make<farm::MethodUserAddResources>("farmMoney", 7));
    server.script(R"({"command": "builder.sync", "response": {"progressMobile": {"farmMoney": 1}}})");
    game->settle();

    const Ref<AccountSyncDialogParams> question = logIn("OK");
    ASSERT_TRUE(question);
    question->onOk();
    game->waitUntil("the player is sent to the farm", [&] { return login.dialogs.isWindowOpened("AlertDialog"); });
    EXPECT_EQ(SocialPlayer::status(), SocNetStatus::Disconnected);
    EXPECT_EQ(login.dialogs.waitScreenHolds, 0);
    EXPECT_EQ(shell::ApplicationConfig::getInstance().token(), token);
    EXPECT_EQ(farmMoney(test::OnlineGame::record()), money);

    game->call(make<farm::MethodBuilderSync>(true, true));  // the player keeps the device's farm
    EXPECT_EQ(farmMoney(server.player(device)), money);
    changeAccount("OK");
    EXPECT_EQ(lastLevel(), 2);
}

TEST_F(SocialAccountsTest, TheServerKnowsADeviceWithoutATokenByTheAccountThatItHasChangedTo) {
    const test::FreshFolder folder;
    game.reset();
    game.emplace(server.url(), test::OnlineGame::Options{.dataFolder = folder.path()});
    game->winUpTo(3);
    changeAccount("OK");
    game->settle();
    const std::string token = shell::ApplicationConfig::getInstance().token();
    game.reset();
    server.restart();  // a token counts only at the address that has given it
    game.emplace(server.url(), test::OnlineGame::Options{.dataFolder = folder.path()});
    EXPECT_EQ(shell::ApplicationConfig::getInstance().token(), token);
    EXPECT_EQ(lastLevel(), 2);
}

TEST_F(SocialAccountsTest, BothNetworksLeadToTheOneGameThatWasPlayed) {
    changeAccount("OK");
    const std::string token = shell::ApplicationConfig::getInstance().token();
    const std::string socialId = M3Repository::getInstance().socialUser.userId;
    SocialApi::getInstance().logout();
    EXPECT_EQ(M3Repository::getInstance().socialIdOnServer(), socialId) << "no command tells the server of a logout";
    EXPECT_FALSE(logIn("FB")) << "nothing was played with it, so there is no other game to offer";
    EXPECT_EQ(shell::ApplicationConfig::getInstance().token(), token);
    EXPECT_EQ(lastLevel(), 2);

    takeNewDevice();
    const Ref<AccountSyncDialogParams> question = logIn("FB");
    ASSERT_TRUE(question);
    EXPECT_EQ(question->user.level, 2);
    EXPECT_TRUE(question->rawResponse["response"]["builderSync"].isMap());
}

TEST_F(SocialAccountsTest, TheServerRemembersALoginWhileItServesAnotherDevice) {
    const std::string otherDevice = test::OnlineGame::deviceId();
    takeNewDevice();
    ASSERT_FALSE(logIn("FB"));
    server.player(otherDevice);
    const Value reply = game->call(Methods::makeLeaderboardTop());
    EXPECT_EQ(reply["response"]["userInfo"]["socialId"], M3Repository::getInstance().socialUser.userId);
}

TEST_F(SocialAccountsTest, ARestartAtAnyStepOfTheChangeFindsOneOfTheTwoAccountsWhole) {
    logIn("FB");
    game->play(1, 3);
    game->play(2, 3);
    const std::string firstToken = shell::ApplicationConfig::getInstance().token();
    // The change sends these in turn, and has not got the reply when the game ends. The next start is offline.
    for (const char* step : {"user.sync", "user.get", "mobile.login"}) {
        SCOPED_TRACE(step);
        const Ref<AccountSyncDialogParams> question = logIn("OK");
        ASSERT_TRUE(question);
        services::FileLogExtension::instance().handleCcLog("-- change --");
        question->onOk();
        game->waitUntil(step, [&] {
            const std::string log = services::FileLogExtension::instance().memoryLog();
            return log.find(fmt::format("send: POST '{}'", step), log.rfind("-- change --")) != std::string::npos;
        });
        game->setConnected(false);
        game->restart();
        const bool isOldAccount = shell::ApplicationConfig::getInstance().token() == firstToken;
        EXPECT_EQ(isOldAccount, step != std::string_view("mobile.login"));
        EXPECT_EQ(lastLevel(), isOldAccount ? 3 : 2);
        game->settle();
    }
    changeAccount("FB");
    EXPECT_EQ(lastLevel(), 3);
}

TEST(SocialAccounts, ANewDeviceFindsTheGameThatWasPlayedAfterAnotherDeviceHadLoggedIn) {
    using Running = test::GameProcess::Running;
    const auto logIn = [](Running& running, const Value&) -> Value {
        const Ref<AccountSyncDialogParams> question = running.login.logIn(running.game, "FB");
        return question ? question->user.level : 0;
    };
    const test::StandInProcess server;
    test::GameProcess first(server.url(), {});
    test::GameProcess second(server.url(), {});
    EXPECT_EQ(first.run(logIn), 0);
    EXPECT_EQ(second.run(logIn), 0);
    first.run([](Running& running, const Value&) -> Value {
        running.game.play(1, 3);
        running.game.settle();
        return {};
    });
    EXPECT_EQ(test::GameProcess(server.url(), {}).run(logIn), 2);
    EXPECT_EQ(second.run(logIn), 2);
    EXPECT_EQ(first.run(logIn), 0);
}

TEST_F(SocialAccountsTest, APhotoIsLoadedOnceForAllWhoWaitAndAMissingOneFails) {
    struct View : assets::IResourceDecoder {
        void decode(const Value& item, const std::string& /*url*/) override { texture = item; }
        void failed(const std::string& /*url*/) override { hasFailed = true; }
        Value texture;
        bool hasFailed = false;
    };
    const std::array views{std::make_shared<View>(), std::make_shared<View>(), std::make_shared<View>()};
    AvatarCacheLoader& cache = AvatarCacheLoader::getInstance();
    const std::string photo = server.url() + "resources/standIn/tom.png";
    cache.loadImage(photo, views[0]);
    cache.loadImage(photo, std::make_shared<View>());  // gone before the picture arrives
    cache.loadImage(photo, views[1]);
    cache.loadImage(server.url() + "resources/nobody.png", views[2]);
    game->waitUntil("all are answered", [&] { return !views[1]->texture.isNull() && views[2]->hasFailed; });
    EXPECT_TRUE(views[0]->texture.isSameAs(views[1]->texture));
    EXPECT_EQ(cache.countInCache(), 1U);
    EXPECT_THAT(cache.getAvatars(10, std::array{photo}), testing::IsEmpty());
    const Ref<display::SceneryTexture> shown = cache.getAvatars(0, {}).at(0);
    cache.unloadAll();  // as a logout does
    EXPECT_EQ(cache.countInCache(), 0U);
    EXPECT_NE(shown->texture()->handle(), 0U);
}

TEST(StandInDialog, LiesAboveTheWaitScreenAndAnswersForTheNetwork) {
    test::EmptyGame game;
    const Hold waitScreen = test::EmptyGame::dialogs().showWaitScreen(shell::WaitScreen::WithLoader);
    for (const auto& [button, error] :
         {std::pair("ButtonCancel", ISocialApi::ERROR_LOGIN_CANCELED),
          std::pair("ButtonFail", ISocialApi::ERROR_LOGIN_FACEBOOK), std::pair("ButtonAccept", "")}) {
        SocialApi::getInstance().login();
        game.player().seconds(1);
        EXPECT_THAT(ui::inspectScreen(game.waitFor("StandInDialog")), testing::IsEmpty());
        game.picture("stand-in-login");
        game.tap(std::string("StandInDialog.") + button);
        game.waitUntilGone("StandInDialog");
        EXPECT_EQ(SocialApi::getInstance().getLastLoginError(), error);
    }
}

}  // namespace
}  // namespace game::player
