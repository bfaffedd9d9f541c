#include "platform/base/Log.h"
#include "platform/engine/Files.h"
#include "player/M3Repository.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/socialLoginDialogs.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "player/social/gifts/GiftHelper.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"
#include "tests/net/FakeTransport.h"
#include "tests/player/social/SocialPlayer.h"
#include "tests/support/OrdinaryRights.h"

namespace game::player {
namespace {

using shell::SocNetStatus;
using test::SocialPlayer;
using testing::ElementsAre;
using testing::IsEmpty;

SocialNetworkConnectManager& connectManager() {
    return SocialNetworkConnectManager::getInstance();
}

void expectLoggedOut() {
    EXPECT_THAT(SocialPlayer::status(), testing::AnyOf(SocNetStatus::Disconnected, SocNetStatus::Failed));
    EXPECT_FALSE(SocialPlayer::social().isLoginedIn() || SocialPlayer::social().isLoginingIn());
    EXPECT_EQ(SocialPlayer::social().network(), "mobile");
    EXPECT_THAT(SocialPlayer::social().getAllFriendsInfo(0), IsEmpty());
}

/// The parameter is the network's code.
struct SocialLoginTest : testing::TestWithParam<const char*>, SocialPlayer {
    SocialLoginTest() : SocialPlayer(GetParam()) {}

    bool isFacebook() const { return std::string_view(GetParam()) == "FB"; }
    const char* loginCall() const { return isFacebook() ? "logIn" : "auth"; }
    StandInAccount& account() const { return isFacebook() ? facebook().account : odnoklassniki().account; }
};
INSTANTIATE_TEST_SUITE_P(, SocialLoginTest, testing::Values("FB", "OK"), [](const auto& row) { return row.param; });

TEST_P(SocialLoginTest, ReadsThePeopleAndBindsTheAccountOnce) {
    account().me.id = "42";
    account().friends = {{"1", "A", "a", true}, {"2", "B", "b", true}, {"2", "B", "b", false}, {"3", "C", "c", false}};
    if (!isFacebook()) {
        account().friends.erase(account().friends.begin() + 2);  // this network lists all friends again by itself
    }
    test::HeardEvents heard(social(), {"loginChanged", "meReceived", "friendsReceived", "socialConnect"});
    logIn();
    EXPECT_THAT(heard.take(), ElementsAre("loginChanged", "loginChanged", "meReceived", "friendsReceived",
                                          "socialConnect", "loginChanged"));
    EXPECT_EQ(server.count("user.setSocialId"), 1);
    EXPECT_EQ(server.lastParams("user.setSocialId")["socialId"], "42");
    EXPECT_EQ(server.lastParams("user.setSocialId")["network"], GetParam());
    EXPECT_EQ(shell::ApplicationConfig::getInstance().socialId(), "42");
    EXPECT_THAT(social().getAppFriends(), ElementsAre("1", "2"));
    ASSERT_EQ(social().getNotAppFriendsInfo().size(), 1U);
    EXPECT_EQ(social().getNotAppFriendsInfo()[0]->getFullName(), "C c");
    EXPECT_EQ(server.lastParams("user.setOkUserData")["firstName"], isFacebook() ? Value() : Value("Sasha"));
}

TEST_P(SocialLoginTest, EndsWhateverTheNetworksBoxAnswers) {
    for (const test::ServiceOutcome& outcome : test::fiveOutcomes()) {
        SCOPED_TRACE(outcome.name);
        script().next(loginCall(), outcome.answer);
        startLogin();
        game.player().waitFor([] { return !social().isLoginingIn(); }, 200);
        settle();
        if (outcome.succeeds) {
            EXPECT_EQ(status(), SocNetStatus::SyncComplete);
            social().logout();
        } else {
            EXPECT_NE(social().getLastLoginError(), "");
        }
        expectLoggedOut();
    }
    EXPECT_EQ(game.log.takeErrors(), "");
}

TEST_P(SocialLoginTest, ASessionWithoutAccessHasToBeginAnew) {
    const test::OrdinaryRights rights;
    const engine::Files files = game.player().game().files();
    files.write("session", "42");
    std::filesystem::permissions(files.folder() / "session", std::filesystem::perms::none);
    StandInAccount account("session", {"7", "Anna", "Linden"});
    account.resume();
    EXPECT_FALSE(account.isLoggedIn());
    account.logIn();
    account.resume();
    EXPECT_EQ(account.userId(), "7");
}

TEST_P(SocialLoginTest, EndsWhenAnyLaterStepIsNeverAnswered) {
    const std::vector<const char*> steps = isFacebook()
                                               ? std::vector{"me", "friends", "invitable_friends"}
                                               : std::vector{"getCurrentUser", "getAppUsers", "friends.get", "getInfo"};
    for (const char* step : steps) {
        script().next(step, {Outcome::Never});
        startLogin();
        EXPECT_TRUE(game.player().waitFor(
            [] { return status() == SocNetStatus::SyncComplete || status() == SocNetStatus::Failed; }, 40))
            << step;
        social().logout();
    }
}

TEST_P(SocialLoginTest, AnswersThatComeAfterALogoutOrACancelChangeNothing) {
    for (int frames = 0; frames < 14; ++frames) {
        SCOPED_TRACE(frames);
        startLogin();
        game.player().frames(frames);
        frames % 2 ? social().logout() : social().cancelLogin();
        settle(0.5);
        expectLoggedOut();
        EXPECT_FALSE(account().isLoggedIn());
        EXPECT_FALSE(M3Repository::getInstance().socialUser.isActualUser());
    }
    logIn();
}

TEST_P(SocialLoginTest, ASwitchOfTheNetworkEndsWhateverItsSdkAnswers) {
    const char* const other = isFacebook() ? "OK" : "FB";
    logIn();
    for (const test::ServiceOutcome& outcome : test::fiveOutcomes()) {
        if (outcome.succeeds) {
            continue;  // the SDK would be initialised for good
        }
        (isFacebook() ? odnoklassniki().script : facebook().script).next("init", outcome.answer);
        const auto switched = make<Box<int>>(0);
        connectManager().switchNetwork(other, Delegate<void()>::closure(switched.get(), [&] { ++switched->value; }));
        EXPECT_TRUE(game.player().waitFor([&] { return switched->value == 1; }, 40)) << outcome.name;
        expectLoggedOut();
        connectManager().switchNetwork(GetParam());
    }
    connectManager().switchNetwork(other);
    settle();
    logIn();
    EXPECT_EQ(social().network(), other);
    EXPECT_EQ(M3Repository::getInstance().localDataUtil().getSavedResponse("config.flashVars")["response"]["network"],
              other);
}

TEST_P(SocialLoginTest, NoProfileAndNoTokenReachesALog) {
    std::string written;
    const Hold listening = log::listen([&](const log::Line& line) { written += line.text; });
    account().friends.push_back({"unknown-to-the-server", "Zed", "Zimmer", true});
    logIn();
    const std::string token = social().accessToken();
    respond("friends.top", R"({"friends": [{"socialId": "Rosa", "maxLevel": 3}]})");
    GameTopHelper::getInstance().friendsTop();
    GiftHelper::getInstance().randomRequest("moves", "Help!", {});
    settle(5);
    social().logout();

    EXPECT_THAT(written, testing::HasSubstr("user.setSocialId"));
    const StandInPerson& me = account().me;
    for (const std::string& secret :
         {token, me.firstName, me.lastName, me.picture + ".png", std::string("Zimmer"), std::string("Linden")}) {
        EXPECT_EQ(written.find(secret), std::string::npos) << secret;
    }
}

struct FacebookTest : testing::Test, SocialPlayer {};

TEST_F(FacebookTest, AProfileOfAnyShapeEndsTheLogin) {
    for (const char* reply : {"nonsense", "[1]", "{]", R"({"error": {}})", R"({"id": "1", "currency": 5})"}) {
        SCOPED_TRACE(reply);
        script().next("me", {.text = reply});
        startLogin();
        settle();
        if (script().calls("logIn").size() == 3) {
            // The first reply that looks like an error leads to one more login.
            EXPECT_EQ(status(), SocNetStatus::SyncComplete);
            social().logout();
        }
        expectLoggedOut();
    }
    EXPECT_EQ(script().calls("logIn").size(), 6U);
}

TEST_F(FacebookTest, SkipsFriendsThatCannotBeRead) {
    script().next("me", {.text = R"({"id": 42, "birthday": "05/17/1990", "gender": "female", "isEligiblePromo": 1})"});
    script().next("friends",
                  {.text = R"({"data": [null, 7, {"id": "1", "currency": []}, {"id": "2", "installed": true}]})"});
    script().next("invitable_friends", {.text = R"({"data": {}})"});
    logIn();
    EXPECT_THAT(social().getAppFriends(), ElementsAre("2"));
    const shell::SocialUser& me = M3Repository::getInstance().socialUser;
    EXPECT_EQ(std::tuple(me.userId, me.year, me.gender, me.isEligiblePromo), std::tuple("42", 1990, 1, true));
}

TEST_F(FacebookTest, ABindingThatFailsInAnyWayLogsOutAndKeepsTheOldId) {
    std::vector<std::string> responses = test::oddShapes();
    responses.insert(responses.end(),
                     {R"({"result": "later"})", R"({"result": "relogin"})", R"({"result": "relogin", "token": 5})"});
    for (const std::string& response : responses) {
        SCOPED_TRACE(response);
        respond("user.setSocialId", response);
        startLogin();
        settle();
        expectLoggedOut();
        EXPECT_EQ(shell::ApplicationConfig::getInstance().socialId(), "");
    }
    server.silentOn = "user.sync";
    startLogin();
    settle();
    EXPECT_EQ(status(), SocNetStatus::Syncing);
    server.disconnect(game);
    expectLoggedOut();
}

TEST_F(FacebookTest, ADiffWithLevelsRestartsTheState) {
    settle(5);  // the upload that follows a new connection
    respond("user.sync", R"({"diff": {"levels": [{"level": 1, "scores": 900, "star": 2, "completed": 1}]}})");
    logIn();
    EXPECT_EQ(game.states.restartsAfterSync, 1);
}

TEST_F(FacebookTest, AnAccountChangeThatCannotBeFinishedKeepsThePlayerAndTheToken) {
    const int coins = User::instance().currency().coins;
    test::HeardEvents heard(connectManager(), {SocialNetworkConnectManager::ACCOUNT_CHANGED});
    const std::function<void(AccountSyncDialogParams&)> failures[] = {
        [&](auto& dialog) { dialog.onCancel(); }, [&](auto& dialog) { respond("user.get", "[1]"), dialog.onOk(); },
        [&](auto& dialog) { server.silentOn = "user.get", dialog.onOk(), settle(), server.disconnect(game); },
        [&](auto& dialog) { server.disconnect(game), dialog.onOk(); }};
    for (const auto& fail : failures) {
        respond("user.setSocialId", R"({"result": "relogin", "token": "other", "level": 12})");
        startLogin();
        settle();
        const auto dialog = std::dynamic_pointer_cast<AccountSyncDialogParams>(game.dialogs.lastParams);
        ASSERT_TRUE(dialog && dialog->isWarning && dialog->user.level == 12);
        fail(*dialog);
        settle();
        expectLoggedOut();
        EXPECT_EQ(status() == SocNetStatus::Disconnected, &fail == &failures[0]) << "only a refusal is no failure";
        EXPECT_EQ(game.dialogs.waitScreenHolds, 0);

        server.silentOn = "";
        server.connect(game);
        GiftHelper::getInstance().sendGiftToFriend("Rosa", "Life");
        settle();
        EXPECT_EQ(context::AppContext::get<test::FakeTransport>().field("token"), "t0ken");
    }
    EXPECT_THAT(heard.take(), IsEmpty());
    game.restart();
    EXPECT_EQ(User::instance().currency().coins, coins);
}

TEST_F(FacebookTest, TheFriendsListWaitsForALoginAndAsksOnlyOnce) {
    const auto closeConnectDialog = [&] {
        settle();
        game.dialogs.opened.clear();
        std::dynamic_pointer_cast<shell::DialogWindowParams>(game.dialogs.lastParams)->callback();
    };
    const auto list = make<FriendsListParams>();
    list->requestId = "Life";

    script().next("logIn", {Outcome::Cancel});
    social().openFriendListDialog(list);
    closeConnectDialog();
    EXPECT_THAT(game.dialogs.opened, IsEmpty());
    EXPECT_EQ(script().calls("logIn").size(), 1U);

    respond("user.setSocialId", R"({"result": "ok"})");
    social().openFriendListDialog(list);
    closeConnectDialog();
    EXPECT_THAT(game.dialogs.opened, ElementsAre("FriendsSendLivesTemplate"));
}

TEST_F(FacebookTest, OfflineALoginWaitsBehindTheConnectionDialog) {
    server.disconnect(game);
    startLogin();
    settle();
    EXPECT_THAT(game.dialogs.opened, ElementsAre("SocialNetworkConnectDialog", "ConnectDialog"));
    EXPECT_THAT(script().calls("logIn"), IsEmpty());

    game.dialogs.opened.pop_back();
    server.connect(game);
    std::dynamic_pointer_cast<ConnectDialogParams>(game.dialogs.lastParams)->onOk();
    EXPECT_EQ(script().calls("logIn").size(), 1U) << "the player has tried again";
}

TEST(FacebookLinks, AreReportedOnce) {
    test::ShopServer server;
    test::HeadlessPlayer game(server.serving({.addPorts = [](context::AppContext& context) {
        StandInScript& script = context.add<StandInFacebook, IFacebookSdk>()->script;
        script.next("fetchDeferredAppLinkData", {.text = "utm_source=ads&campaignid=123=x"});
        script.next("getAppLink", {.text = "farm://open?ref=old&flag&ref=mail&utm_campaign=spring"});
    }}));
    server.connect(game);
    SocialApi::getInstance().requestInstallParams();
    SocialApi::getInstance().requestInstallParams();
    game.player().seconds(5);
    const auto referrer = [&](const char* command) {
        EXPECT_EQ(server.count(command), 1);
        return server.lastParams(command)["ref"].toText() + " " + server.lastParams(command)["campaign"].toText();
    };
    EXPECT_EQ(referrer("user.setInstallRefParams"), "google_adwords 123");
    EXPECT_EQ(referrer("user.setReturnRefParams"), "mail spring");
}

TEST(NetworkChoice, FollowsTheStartParameters) {
    const std::pair<const char*, const char*> cases[] = {{R"({"network": "VK"})", "FB"},
                                                         {R"({"response": {"network": "OK"}})", "OK"},
                                                         {R"({"network": "OK", "userCountryCode": "RU"})", "OK"},
                                                         {R"({"network": "OK", "userCountryCode": "DE"})", "FB"}};
    test::HeadlessPlayer game;
    for (const auto& [parameters, code] : cases) {
        SocialApi::getInstance().configure(test::json(parameters));
        EXPECT_EQ(SocialApi::getInstance().networkCode(), code) << parameters;
    }
    SocialApi::getInstance().switchNetwork("OK");
    SocialApi::getInstance().configure(test::json(cases[3].first));
    EXPECT_EQ(SocialApi::getInstance().networkCode(), "OK") << "the player has chosen it";
}

}  // namespace
}  // namespace game::player
