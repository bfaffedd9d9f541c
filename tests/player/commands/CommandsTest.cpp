#include <fmt/format.h>
#include <gmock/gmock.h>

#include "net/ApiConnector.h"
#include "platform/engine/Device.h"
#include "platform/util/Md5Extension.h"
#include "player/M3Repository.h"
#include "player/commands/AdminCommands.h"
#include "player/commands/Methods.h"
#include "player/commands/SessionCommands.h"
#include "player/commands/SupportCommands.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/player/session/ConnectedPlayer.h"

namespace game::player {
namespace {

using net::ApiConnector;
using test::ConnectedPlayer;
using test::HeadlessPlayer;
using test::json;

std::string signatureOf(const std::string& text) {
    return Md5Extension::encode(text + Md5Extension::integritySalt);
}

Ref<net::Method> beginOf(int level, bool sendLevel = false) {
    return make<MethodLevelBegin>(level, 0, false, sendLevel, false, 0);
}

constexpr const char* EVERY_LEVEL_COSTS_A_LIFE = R"({"firstLevelsWithUnlimitedLife": 0})";

TEST(Commands, writeTheirParametersInOrderAndSignThem) {
    const HeadlessPlayer game;
    const std::string now = std::to_string(HeadlessPlayer::START_TIME_MS);
    struct Case {
        Ref<net::Method> command;
        std::string name, params, signedText = {};
    };
    const Case cases[] = {
        {Methods::makeLevelEnd(7, 12345, 3, true, 1, 2, 0), "level.end",
         R"("lv":7,"scores":12345,"star":3,"completed":true,"sig":"SIG","testAB":0,"simpleCombCount":0,)"
         R"("combineBonusCount":0,"failGoalMissed":0,"failCombMissed":0,"loseAttempts":1,"freezeAttempts":2,)"
         R"("activeEffect":null)",
         "7123453true"},
        {make<MethodBillingBuyItem>("b", Value::map(),
                                    json(R"({"state": "map", "goal": 0.5, "level": 3, "attempt": 1})")),
         "billing.buyItem", R"("item":"b","place":"map","goal":"0.5","level":3,"attempt":1,"sig":"SIG")",
         "bmap0.531" + now},
        {make<MethodBillingVerificatePurchase>("p", "r", "0.99", "USD"), "googlePlay.verifyPurchase",
         R"("item":"p","receipt":"r","userPrice":"0.99","userCurrency":"USD","sig":"SIG")", "Tpr"},
        {Methods::makeMailSendGift("FB", "f", "Life", 2), "mail.sendGift",
         R"("network":"FB","friend":"f","gift":"Life","count":2,"sig":"SIG")", "Life2" + now + "FBf"},
        {Methods::makeMailSendRequest("FB", "f", "Life"), "mail.sendRequest",
         R"("network":"FB","friend":"f","gift":"Life","locationId":0,"sig":"SIG")", "Life" + now + "FBf"},
        {Methods::setOffer("o", 0, 4, 2), "user.setOffer", R"("offerType":"o","userProfile":4,"dayNum":2,"sig":"SIG")",
         "2o" + now + "T4"},
        {make<MethodLoadCookBook>(), "cookbook.get", R"("sig":"SIG")", now + "T"},
        {Methods::makeMobileShopData("n", 1), "billing.getMobileShopData",
         R"("network":"n","sale":false,"testAB":1,"profileType":1,"user_currency":"USD","currency_offset":100,)"
         R"("usd_exchange":1,"usd_exchange_inverse":1,"shopType":0)"},
        {make<MethodSetNotifToken>("push"), "user.setNotifToken", R"("data":"push")"},
        {make<MethodUserWipe>("id"), "user.wipe", R"("socialId":"id")"},
        {make<MethodCheckVideoReward>("audienceNetwork", "i", "9"), "fbAudience.checkVideoReward",
         R"("item":"i","transactionId":"9")"},
    };
    for (auto [command, name, params, signedText] : cases) {
        if (!signedText.empty()) {
            params.replace(params.find("SIG"), 3, signatureOf(signedText));
        }
        Value vars = Value::map({{"token", "T"}});
        command->addParamsIntoURLVariables(vars);
        EXPECT_EQ(command->method(), name);
        EXPECT_EQ(vars.toText(), fmt::format(R"({{"token":"T","time":{},{}}})", now, params));
    }
}

TEST(Commands, theFirstLoginFixesTheInstallDateAndTheLanguage) {
    HeadlessPlayer game;
    game.player().game().device().languages = {"ru"};
    const Value first(make<MethodMobileLogin>()->params());
    game.restart(100);
    game.player().game().device().languages = {"en"};
    const Value second(make<MethodMobileLogin>()->params());
    EXPECT_EQ(first["installDateUTC"], HeadlessPlayer::START_TIME_MS);
    EXPECT_EQ(second["installDateUTC"], first["installDateUTC"]);
    EXPECT_EQ(second["lang"], "ru");
}

TEST(Commands, anUpdateOfTheGameReplacesTheSavedConfiguration) {
    HeadlessPlayer game({.config = R"({"restoreDelaySec": 7})"});
    const auto restoreDelay = [&] {
        return game.call(Methods::makeGameConfig())["response"]["restoreDelaySec"].asInt();
    };
    EXPECT_EQ(restoreDelay(), 7);
    services::LocalDataUtil& store = M3Repository::getInstance().localDataUtil();
    Value saved = store.getSavedResponse("config.game");
    saved.set(PACKED, "the digest of an older one");
    store.updateSavedResponse("config.game", saved);
    EXPECT_NE(restoreDelay(), 7);
}

TEST(Commands, aLifeIsLostByLosingLeavingOrQuittingAndStaysLost) {
    HeadlessPlayer game({.config = EVERY_LEVEL_COSTS_A_LIFE});
    game.win(1);
    game.skipTime(600);
    game.lose(2);
    game.restart(400);  // past the time of restoration, counted from the start; not from the loss
    EXPECT_EQ(ConnectedPlayer::stored()["lives"]["lives"], 4);
    EXPECT_GT(ConnectedPlayer::stored()["lives"]["livesRestored"].asDouble(),
              HeadlessPlayer::START_TIME_MS + 599'000.0);

    game.call(beginOf(2));
    EXPECT_EQ(game.call(Methods::makeLevelClose(2, 0, 0))["response"]["lives"]["lives"], 3);
    game.call(beginOf(2));
    game.restart();
    EXPECT_EQ(M3User::instance().lives().lives(), 2);
}

TEST(Commands, aLevelThatCostsNoLifeDoesNotRestartTheRestorationTimer) {
    HeadlessPlayer game({.config = EVERY_LEVEL_COSTS_A_LIFE});
    const Value afterLoss = game.lose(1).edit("lives");
    ASSERT_EQ(afterLoss["lives"], 4);
    game.skipTime(600);
    EXPECT_EQ(game.win(1)["lives"]["livesRestored"], afterLoss["livesRestored"]);
    M3LocalUserModule::instance().addUnlimitedLives(3600);
    EXPECT_EQ(game.lose(2)["lives"]["livesRestored"], afterLoss["livesRestored"]);
}

TEST(Commands, onlyNewStarsAreRewardedAndByTheLevelsDifficulty) {
    HeadlessPlayer game({.user = R"({"currency": {"coins": 0}})"});
    EXPECT_EQ(game.win(1, 1)["currency"]["coins"], 10);
    EXPECT_EQ(game.win(1, 1)["currency"]["coins"], 10);
    EXPECT_EQ(game.call(Methods::makeLevelEnd(1, 0, 3, true, 0, 0, 2))["response"]["currency"]["coins"], 70);
}

TEST(Commands, aBonusLocationRewardsItsFirstCompletionAndOpensNothing) {
    HeadlessPlayer game(
        {.user = R"({"locations": [{"location": 1}, {"location": 1002}], "levels": [{"level": 100205}]})"});
    const Value first = game.win(100205);
    EXPECT_EQ(first["bonusRewards"].size(), 3);
    EXPECT_FALSE(first.has("openedLv") || first.has("rewardLocation"));
    const Value second = game.win(100205);
    EXPECT_FALSE(second.has("bonusRewards"));
    EXPECT_EQ(second["currency"], first["currency"]);
}

TEST(Commands, whatCannotBeGrantedIsAnsweredWithFalseAndChangesNothing) {
    HeadlessPlayer game(
        {.user =
             R"({"currency": {"coins": 0}, "dailyBonus": {"current": 9, "bonuses": [{"item": "coins", "count": 5}]}})"});
    EXPECT_EQ(game.call(Methods::makeClaimMailBoxReward(1))["response"]["completed"], true);
    const Value before = ConnectedPlayer::stored();
    for (const Ref<net::Method>& command : std::initializer_list<Ref<net::Method>>{
             make<MethodBillingBuyItem>("unknown", Value(), Value()),
             make<MethodBillingBuyItem>("b_makeIceCream_3", Value(), Value()),
             make<MethodCheckVideoReward>("tarnAds", "unknown", "1"), Methods::makeClaimDailyBonusReward(),
             Methods::makeClaimMailBoxReward(1)}) {
        EXPECT_EQ(game.call(command)["response"]["completed"], false) << command->method();
    }
    EXPECT_EQ(ConnectedPlayer::stored()["currency"], before["currency"]);
    EXPECT_EQ(ConnectedPlayer::stored()["boosters"], before["boosters"]);
}

TEST(Commands, settingsAreSavedWithThePlayer) {
    HeadlessPlayer game;
    game.call(make<MethodUserSetName>("Rosa"));
    game.call(Methods::makeUserAcceptPolicy());
    game.call(Methods::setShowStoryLine(false));
    game.call(make<MethodSetAnalyticsFlag>("flag", true));
    game.restart();
    EXPECT_EQ(User::instance().customName(), "Rosa");
    EXPECT_EQ(User::instance().acceptedPolicyVersion, 1);
    EXPECT_FALSE(M3User::instance().showStoryline);
    EXPECT_EQ(User::instance().getAnalyticsFlag("flag"), true);
}

TEST(Commands, aCommandThatLosesItsConnectionChangesTheStoreOnce) {
    ConnectedPlayer game({.config = EVERY_LEVEL_COSTS_A_LIFE});
    game.send(beginOf(1, /*sendLevel=*/true));
    game.wire().finish({.error = "lost"});
    EXPECT_EQ(game.heard["error"]["code"], net::ApiErrorCodes::OFFLINE);

    game.connect();
    game.send(Methods::makeLevelEnd(1, 0, 0, false, 0, 0, 0));
    EXPECT_TRUE(game.heard.isNull()) << "online, the server's reply is awaited";
    game.wire().finish({.error = "lost"});
    EXPECT_EQ(game.heard["response"]["lives"]["lives"], 4);
    EXPECT_EQ(ConnectedPlayer::stored()["levels"][0]["attempts"], 1);
    EXPECT_EQ(ConnectedPlayer::stored()["levels"][0]["loseStreak"], 1);
    EXPECT_TRUE(LocalSyncProcessor::instance().needSync());
}

TEST(Commands, aLateReplyToTheLevelsStartDoesNotTakeItsResultOutOfTheUpload) {
    ConnectedPlayer game;
    game.send(beginOf(1));
    ApiConnector::getInstance().call(Methods::makeLevelEnd(1, 100, 3, true, 0, 0, 0));
    game.player().frames();
    game.wire().answerBatch({json(R"({"response": {}})")});
    game.player().seconds(0.2);
    game.wire().finish({.error = "lost"});
    EXPECT_EQ(ConnectedPlayer::stored()["levels"][0]["needSync"], true);
}

TEST(Commands, aLostLevelThatTheServerKnowsAsWonOpensTheNext) {
    ConnectedPlayer game;
    game.send(Methods::makeLevelEnd(1, 0, 0, false, 0, 0, 0));
    game.wire().answerBatch(
        {json(R"({"response": {"ended": {"level": 1, "completed": 1, "scores": 900, "star": 2}}})")});
    EXPECT_EQ(game.heard["response"]["openedLv"]["level"], 2);
    EXPECT_EQ(M3User::instance().findLastLevel(), 2);
    EXPECT_EQ(ConnectedPlayer::stored()["levels"].size(), 2);
}

}  // namespace
}  // namespace game::player
