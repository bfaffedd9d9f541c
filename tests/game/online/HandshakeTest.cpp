// The whole start, and the way back from offline play, over HTTP with the stand-in server.
#include <gmock/gmock.h>

#include <regex>

#include "net/ApiConnector.h"
#include "platform/engine/Device.h"
#include "platform/engine/Files.h"
#include "platform/util/Console.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/billing/RewardEvent.h"
#include "player/commands/BillingCommands.h"
#include "player/commands/Methods.h"
#include "player/commands/SupportCommands.h"
#include "player/events/GameEventsManager.h"
#include "player/notifications/StandInPushService.h"
#include "player/offline/InterruptedLevel.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/social/SocialApi.h"
#include "player/store/StandInStore.h"
#include "player/support/SupportUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/logs/FileLogExtension.h"
#include "services/logs/LogBundle.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using net::ApiConnector;
using test::essentials;
using test::OnlineGame;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// Each test gets a fixture of its own, and so a server of its own. The OnlineGame is a local of
// the test body, so it is gone before the server that it talks to. What has left the game is read
// from its log, not from the server.
struct HandshakeTest : testing::Test {
    /// The commands that have left since the last call, without those that live events and notifications send by
    /// themselves.
    std::vector<std::string> sent() {
        // The lookahead is tested right behind the quote, so it drops names that begin with event
        // or user.setPush, while user.sync and user.get pass. Group 1 is the bare command name.
        static const std::regex SEND("send: POST '((?!event|user.setPush)[\\w.]+)'");
        const std::string log = services::FileLogExtension::instance().memoryLog();
        // The last mark counts, since the log still holds the earlier ones. SetUp has written one
        // before any test body runs; without a mark, rfind would give npos and substr would throw.
        const std::string news = log.substr(log.rfind("-- test mark --"));
        // Marks only after the log has been copied, so the next call begins where this one ended.
        // The iterators below point into news, which therefore has to stay alive through the loop.
        mark();
        std::vector<std::string> names;
        for (std::sregex_iterator match(news.begin(), news.end(), SEND), end; match != end; ++match) {
            names.push_back((*match)[1]);
        }
        return names;
    }
    static void mark() { services::FileLogExtension::instance().handleCcLog("-- test mark --"); }
    // The log belongs to a singleton, so a test without a first mark could count commands that an
    // earlier test in the same process has sent.
    void SetUp() override { mark(); }

    test::StandInProcess server;
};

TEST_F(HandshakeTest, whatWasPlayedOfflineIsUploadedByTheNextStartAndOnlyByThat) {
    OnlineGame game(server.url(), {.isConnected = false});
    game.play(1, 3);
    EXPECT_THAT(sent(), testing::IsEmpty());
    // Taken before the connection returns, so that the server's levels are compared with what was
    // played and not with what a login has made of the record.
    const Value played = essentials(OnlineGame::record());

    game.setConnected(true);
    game.restart();
    game.settle();
    // The level has also paid the farm its stars.
    EXPECT_THAT(sent(), ElementsAre("mobile.login", "user.sync", "sync.time", "config.game", "mail.check", "user.get",
                                    "builder.sync"));
    EXPECT_EQ(essentials(server.player(OnlineGame::deviceId()))["levels"], played["levels"]);
    EXPECT_EQ(M3User::instance().findLastLevel(), 2);

    // The sent() above has moved the mark, so the list below holds this second start alone. The
    // missing user.sync shows that the level isn't uploaded twice.
    game.restart();
    EXPECT_THAT(sent(), ElementsAre("mobile.login", "sync.time", "config.game", "mail.check", "user.get"));
}

TEST_F(HandshakeTest, aChangeWhoseCommandNeverLeftIsUploadedByTheNextStart) {
    OnlineGame game(server.url(), {});
    game.settle();
    // No settle follows before the restart, so the new name has to survive in the stored game. It
    // is then checked on both sides, in the game and at the server.
    game.call(make<MethodUserSetName>("Rosa"));
    game.restart();
    EXPECT_EQ(User::instance().customName(), "Rosa");
    EXPECT_EQ(server.player(OnlineGame::deviceId())["customName"], "Rosa");
}

TEST_F(HandshakeTest, aChangedPolicyIsAcceptedOnce) {
    OnlineGame game(server.url(), {});
    game.winUpTo(20);
    game.restart();
    EXPECT_FALSE(User::instance().isNeedToAcceptPolicy()) << "nothing has changed yet";

    server.script(R"({"policyVersion": 2})");
    game.restart();
    // Asserted rather than expected, as accepting proves nothing if the game never asked for it.
    ASSERT_TRUE(User::instance().isNeedToAcceptPolicy());
    game.call(make<MethodUserAcceptPolicy>());
    game.settle();
    game.restart();
    EXPECT_FALSE(User::instance().isNeedToAcceptPolicy());
}

TEST_F(HandshakeTest, aWinWhoseCelebrationWasCutShortKeepsItsLifeAndALevelThatWasLeftDoesNot) {
    OnlineGame game(server.url(), {});
    game.winUpTo(10);  // the next ones cost a life
    const int lives = M3User::instance().lives().lives();
    int level = 10;
    // Captures level by reference and raises it first: the three calls begin levels 11, 12 and 13,
    // and afterwards level is the one just begun.
    const auto interrupt = [&](bool isWon, bool isSent) {
        game.call(make<MethodLevelBegin>(++level, 0, false, false, false, 0));
        if (isSent) {
            game.settle();
        }
        if (isWon) {
            // Stores the win without ending the level, so the restart below finds a level that was
            // begun and won but never finished.
            InterruptedLevel::instance().rememberWin(level, 900, 1, 0);
        }
        game.restart();
        game.settle();
    };
    for (const bool isSent : {true, false}) {
        SCOPED_TRACE(isSent);
        interrupt(true, isSent);
        // After the first round level is 11 and the last level 12, after the second 12 and 13. The
        // lives stay the same whether or not the begin command had time to leave.
        EXPECT_EQ(M3User::instance().findLastLevel(), level + 1);
        EXPECT_EQ(M3User::instance().lives().lives(), lives);
        EXPECT_EQ(essentials(server.player(OnlineGame::deviceId())), essentials(OnlineGame::record()));
    }
    // Level 13 is begun and left without a win, then played again and won. The abandoned attempt
    // costs the one life that is missing below; the win and the two rounds above cost none.
    interrupt(false, true);
    game.play(level, 1);
    game.settle();
    EXPECT_EQ(M3User::instance().lives().lives(), lives - 1);
    EXPECT_EQ(essentials(server.player(OnlineGame::deviceId())), essentials(OnlineGame::record()));
}

TEST_F(HandshakeTest, anEventStaysNewUntilThePlayerHasSeenIt) {
    OnlineGame game(server.url(), {});
    // Looks the event up anew at each call, so no pointer to it is kept across a restart. The
    // result is null until the event runs.
    const auto bank = [] { return User::instance().events().getEvent("e_piggy_bank"); };
    game.winUpTo(12);
    game.waitUntil("the event runs", [&] { return bank() != nullptr; });
    game.settle();
    game.restart();
    // A restart alone doesn't count as seeing the event; only the id stored on the next line does.
    EXPECT_TRUE(bank()->isNew);
    User::instance().events().updateLastSeenUserEventId(bank()->id());
    game.restart();
    EXPECT_FALSE(bank()->isNew);
}

TEST_F(HandshakeTest, aFailureAtAnyStepEndsInTheStoredPlayer) {
    OnlineGame game(server.url(), {.isConnected = false});
    int level = 0;
    // The scripts follow the order in which a start sends its commands, and each breaks another
    // one in another way: a lost request, an error reply, a bad signature, a number as locations,
    // and a player with little more than coins.
    for (const char* script : {R"({"command": "mobile.login", "drop": "request"})",
                               R"({"command": "user.sync", "error": {"code": 7, "message": "busy"}})",
                               R"({"command": "sync.time", "wrongSignature": true})",
                               R"({"command": "config.game", "response": {"locations": 5}})",
                               R"({"command": "user.get", "response": {"currency": {"coins": 0}}})"}) {
        SCOPED_TRACE(script);
        game.setConnected(false);
        game.player().frames();
        // Every round needs a new offline level, because a start with nothing to upload sends no
        // user.sync and the second script would never be met. Levels 1 to 5 are won in turn, so
        // the last level goes from 2 to 6.
        game.play(++level, 3);
        server.script(script);
        game.setConnected(true);
        game.restart();
        EXPECT_FALSE(ApiConnector::getInstance().online());
        EXPECT_EQ(M3User::instance().findLastLevel(), level + 1);
        // Up to here the game runs offline on its stored player. After settling, the server has to
        // hold the same player, including the level of this round.
        game.settle();
        EXPECT_EQ(essentials(server.player(OnlineGame::deviceId())), essentials(OnlineGame::record()));
        game.log.takeErrors();
    }
}

TEST_F(HandshakeTest, theServersPlayerDoesNotReplaceChangesThatItLacks) {
    OnlineGame game(server.url(), {});
    game.setConnected(false);
    game.player().frames();
    game.play(1, 3);
    game.setConnected(true);
    game.player().frames();
    ApiConnector::getInstance().clear();  // the upload never leaves

    // Logs in again within the running game, while only the local record knows that level 1 is
    // won. A last level of 2 shows that the server's older player hasn't overwritten it.
    OnlineGame::application().reloadUser();
    game.waitUntil("the login has ended", [] { return context::AppContext::get<app::GameInitScenario>().completed(); });
    EXPECT_EQ(M3User::instance().findLastLevel(), 2);
}

TEST_F(HandshakeTest, anotherLoginCompletesOnceWithTheNewPlayer) {
    OnlineGame game(server.url(), {});
    game.settle();
    // Called only to move the mark, so that the commands of the first start don't appear in the
    // list at the end.
    sent();
    // Starts from the server's own player and changes just the name, so that the scripted reply is
    // complete and the login accepts it.
    Value other = server.player(OnlineGame::deviceId());
    other.set("customName", "Other");
    server.script(Value::map({{"command", "user.get"}, {"response", other}}).toText());
    shell::Repository::getInstance()->socNetStatus = shell::SocNetStatus::Connected;
    auto& scenario = context::AppContext::get<app::GameInitScenario>();
    // Has to listen before the reload, or it would miss the event. It is read only after the
    // social event below, so a second completion would show up as well.
    test::HeardEvents heard(scenario, {events::Event::COMPLETE});

    OnlineGame::application().reloadUser();
    game.waitUntil("the login has ended", [&] { return scenario.completed(); });
    EXPECT_EQ(User::instance().customName(), "Other");
    SocialApi::getInstance().dispatchEvent(SocialEvent(SocialEvent::SOCIAL_CONNECT));
    EXPECT_THAT(heard.take(), ElementsAre("complete"));
    EXPECT_THAT(sent(), ElementsAre("mobile.login", "config.game", "mail.check", "user.get"));
}

TEST_F(HandshakeTest, whenTheConnectionIsBackTheServersDiffIsMergedAndKept) {
    OnlineGame game(server.url(), {.isConnected = false});
    game.play(1, 3);
    server.script(R"({"command": "user.sync", "response":
                      {"diff": {"lives": {"lives": 2}, "levels": [{"level": 2, "star": 2}], "customName": "X"}}})");
    // Nothing has called setConnected(true), yet the commands expected below leave: settle itself
    // brings the game back online.
    game.settle();
    EXPECT_THAT(sent(), ElementsAre("mobile.login", "user.sync", "builder.sync"));
    // The first pass checks the merged player in memory, the second what an offline restart has
    // read back from storage.
    for (int run = 0; run < 2; ++run) {
        EXPECT_EQ(M3User::instance().getLevelStar(2), 2);
        EXPECT_EQ(OnlineGame::record()["lives"]["lives"], 2);
        // The diff names only lives within this object, so maxLives has to survive the merge. The
        // name X from the diff, in contrast, must not be taken over.
        EXPECT_EQ(OnlineGame::record()["lives"]["maxLives"], 5);
        EXPECT_EQ(User::instance().customName(), "");
        game.setConnected(false);
        game.restart();
    }
}

TEST_F(HandshakeTest, aChestOnTheRoadCanBeClaimedOnceItsLevelIsWonAndTheLastOneEndsTheEvent) {
    constexpr int LEVELS = 30;
    OnlineGame game(server.url(), {});
    UserRewardEvent& chests = M3User::instance().chests();
    int claimed = 0;
    for (int level = 1; level <= LEVELS; ++level) {
        game.setConnected(level != 27);
        game.play(level, 1);
        // Level 27 is won offline, so the win has to reach the server before a chest is claimed
        // there.
        if (level == 27) {
            game.setConnected(true);
            game.settle();
        }
        for (const Ref<RewardEvent>& chest : chests.getRewardsCanClaim()) {
            // A claimed chest must not be offered again, and a new one must appear as soon as its
            // own level is won. A chest left over from an earlier level would fail here.
            EXPECT_EQ(chest->level(), level);
            const int coins = User::instance().currency().coins;
            const Value reply = game.call(make<MethodBillingUseSpecialOffer>(chest->itemInfo()->nameItem()));
            // The coins come from the server's reply, so it has to be merged before they are
            // compared. The chest is marked as claimed separately.
            User::instance().updateData(reply["response"]);
            chests.setRewardClaimed(chest);
            EXPECT_GT(User::instance().currency().coins, coins);
            ++claimed;
        }
    }
    EXPECT_EQ(claimed, 3);
    EXPECT_FALSE(chests.available());
    // Winning the last level once more must not bring the finished event back.
    game.play(LEVELS, 3);
    EXPECT_FALSE(chests.available());
}

TEST_F(HandshakeTest, everyKindOfSignatureSatisfiesTheServer) {
    OnlineGame game(server.url(), {});
    for (const Ref<net::Method>& command :
         {Methods::makeMailSendGift("FB", "Rosa", "Life", 1), Methods::makeMailSendRequest("FB", "Tom", "Life"),
          Methods::makeBonusFriendInvite("wand", "FB", "Vera", 1), Methods::setOffer("starter", 2, 0, 3)}) {
        EXPECT_TRUE(game.call(command).has("response")) << command->method();
    }
    // Read after the loop, so that the 50 coins below can only come from the mail that is taken.
    // Taking it also brings the server's list from 4 down to 3.
    const int coins = User::instance().currency().coins;
    EXPECT_EQ(game.call(Methods::makeMailCheck(false))["response"].size(), 4);  // Tom has granted the request
    game.call(Methods::makeMailTake(2, "Tom", ""));
    EXPECT_EQ(User::instance().currency().coins, coins + 50);
    EXPECT_EQ(game.call(Methods::makeMailCheck(false))["response"].size(), 3);
}

TEST_F(HandshakeTest, noSecretReachesALogAndOnlyItsOwnerCanReadTheSavedLogin) {
    OnlineGame game(server.url(), {});
    dynamic_cast<StandInPushService&>(context::AppContext::get<IPushService>()).deliverToken("PUSH-SECRET");
    // The made-up secrets share one ending, so a single search of the log covers all of them.
    game.call(make<MethodUserSetSocialId>("id", "SOCIAL-SECRET", "FB"));
    game.call(make<MethodShopCheckFbInstantPayment>("FB", "PROOF-SECRET"));
    game.waitUntil("the store is ready", [] { return SocialApi::getInstance().isBillingReady(); });
    BillingApi::getInstance().buy(BillingItemManager::getInstance().getItemById("c_coins_1"));
    game.waitUntil("it is paid", [] { return StandInStore::pendingPurchases().size() > 0; });
    // Read while the purchase is still pending; its value is one of the texts that the log must
    // not contain.
    const Value pending = StandInStore::pendingPurchases();
    game.settle();
    server.script(R"({"drop": "request"})");  // the log line of a failed request names its URL
    game.call(Methods::makeOpenLevel(1));
    game.restart();

    const std::string token = shell::ApplicationConfig::getInstance().token();
    // An empty token would be found in any text, which would make the searches below meaningless,
    // so the test stops here.
    ASSERT_GE(token.size(), 32);
    const std::string log = services::FileLogExtension::instance().memoryLog();
    // Shows first that the requests carrying the secrets were logged at all; otherwise their
    // absence would prove nothing.
    EXPECT_THAT(log, testing::AllOf(HasSubstr("user.setNotifToken"), HasSubstr("verifyPurchase"), HasSubstr("token=")));
    for (const std::string& secret : {token, std::string("-SECRET"), pending.entries().begin()->second.asString()}) {
        EXPECT_EQ(log.find(secret), std::string::npos) << secret;
    }
    int filesWithToken = 0;
    const engine::Files& files = game.player().game().files();
    for (const auto& file : std::filesystem::recursive_directory_iterator(files.folder())) {
        const std::string name = file.path().lexically_relative(files.folder());
        // Directories are ruled out before anything is read. Each file that contains the token
        // must be readable and writable by its owner alone and lie in localData.
        if (file.is_regular_file() && files.readText(name).find(token) != std::string::npos) {
            ++filesWithToken;
            EXPECT_EQ(file.status().permissions(), std::filesystem::perms(0600)) << name;
            EXPECT_THAT(name, testing::StartsWith("localData/"));
        }
    }
    // Without a single match the checks in the loop would never have run.
    EXPECT_GT(filesWithToken, 0);
}

TEST_F(HandshakeTest, anErrorsLogIsKeptUntilTheServerHasConfirmedIt) {
    OnlineGame game(server.url(), {.isConnected = false});
    // Made while offline, so the log has to wait in storage for a connection.
    services::LogBundle::getZippedLogs(/*isError=*/true, false);
    server.script(R"({"command": "device.log", "error": {"code": 7, "message": "busy"}})");
    game.setConnected(true);
    game.restart();
    // The scripted error takes the connector offline again, which is the sign that the upload was
    // tried and refused. The log must still be there then, and be gone only after the successful
    // upload during settle.
    game.waitUntil("the upload has failed", [] { return !ApiConnector::getInstance().online(); });
    EXPECT_TRUE(services::LogBundle::hasOldLog());
    EXPECT_THAT(game.log.takeErrors(), HasSubstr("busy"));

    game.settle();
    EXPECT_FALSE(services::LogBundle::hasOldLog());
}

TEST_F(HandshakeTest, aSupportLetterNamesTheUploadedLog) {
    OnlineGame game(server.url(), {});
    std::string opened;
    // The comma operator stores the link and then returns true to the caller, and the link is
    // inspected instead of being opened.
    game.player().game().device().browser = [&](const std::string& url) { return opened = url, true; };
    // The question mark and equals sign have to arrive as %3F and %3D, or the rest of the address
    // would be read as a header field of the mail link.
    shell::ApplicationConfig::getInstance().updateParameterValue("supportEmail", "help@farm.test?attach=x");
    // The space and ampersand in the log's name test the body in the same way: a b&c has to become
    // a%20b%26c, as a bare ampersand would end the body.
    server.script(R"({"command": "device.log", "response": {"complete": true, "log": "a b&c"}})");

    SupportUtil::getInstance().sendLetter({});
    game.waitUntil("the mail program opens", [&] { return !opened.empty(); });
    EXPECT_THAT(opened, testing::StartsWith("mailto:help@farm.test%3Fattach%3Dx?subject="));
    EXPECT_THAT(opened,
                HasSubstr("&body=%0A%0A%0A%0A%0ALog%3A%20%20%20%20%20%20a%20b%26c%0ASocialID%3A%20%0ADeviceID%3A%20" +
                          OnlineGame::deviceId()));
    // The subject itself is plain text, without escapes and without its key in the link.
    EXPECT_THAT(SupportUtil::createSubject(), testing::AllOf(Not(HasSubstr("%")), Not(HasSubstr("subject"))));
}

}  // namespace
}  // namespace game::player
