#include <gmock/gmock.h>

#include "player/M3Repository.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/player/HeadlessPlayer.h"
#include "tests/player/time/TimeZone.h"

namespace game::player {
namespace {

using test::HeadlessPlayer;
using test::json;

constexpr double RECORD_NOW = HeadlessPlayer::START_TIME_MS;

void foldReply(std::string_view response) {
    LocalGameManager::getInstance().updateFromResponse(Value::map({{"response", json(response)}}));
}

TEST(LocalUserProcessorTest, boostersUsedAfterAReplyWithBoostersStayUsed) {
    HeadlessPlayer game({.user = R"({"boosters": {"wand": 3, "paw": 3}})"});
    foldReply(R"({"boosters": {"wand": 9}})");
    M3LocalUserModule& module = M3LocalUserModule::instance();
    module.useBooster("wand", 1);
    module.useBooster("paw", 5);
    module.useBooster("move", 1);  // not in the stock
    module.addBooster("lollipop", 2);

    game.restart();
    EXPECT_EQ(M3LocalUserModule::instance().getBoosters(), json(R"({"wand": 8, "paw": 0, "lollipop": 2})"));
}

TEST(LocalUserProcessorTest, aReplyChangesOnlyTheListedKeysAndNeverBreaksAMap) {
    HeadlessPlayer game({.user = R"({"currency": {"coins": 40}})"});
    foldReply(R"({"currency": 0, "lives": null, "profileType": 211, "customName": "X", "tutorial": {"step": 2},
                  "updates": {"response": {"lastLogin": 6}}})");
    EXPECT_THAT(game.log.takeErrors(), testing::HasSubstr("\"currency\""));
    M3LocalUserModule::instance().updateTutorialParams(json(R"({"steps": [{"tutorialType": "map"}]})"));

    game.restart();
    User& user = User::instance();
    EXPECT_EQ(user.currency().coins, 40);
    EXPECT_EQ(user.getUserValue("lives"), 5);
    EXPECT_EQ(user.profileType(), 211);
    EXPECT_EQ(user.customName(), "");
    EXPECT_EQ(user.lastLogin, 6);
    EXPECT_EQ(user.tutorial().step, 2);
    EXPECT_NE(user.tutorial().params.getUserParamData("map"), nullptr);
}

TEST(LocalUserProcessorTest, aReservedLifeIsTakenOnlyOnceAndNeverBelowZero) {
    HeadlessPlayer game({.user = R"({"lives": {"lives": 1, "maxLives": 5}})"});
    M3LocalUserModule& module = M3LocalUserModule::instance();
    const auto settle = [&](bool reserve, bool take) {
        if (reserve) {
            module.removeLife();
        }
        module.checkReservedLives(take);
        return module.getLives()["lives"].asInt();
    };
    EXPECT_EQ(settle(false, true), 1);
    EXPECT_EQ(settle(true, false), 1);
    EXPECT_EQ(settle(false, true), 1);
    EXPECT_EQ(settle(true, true), 0);
    EXPECT_EQ(settle(true, true), 0);
}

TEST(LocalUserProcessorTest, restoredLivesStopAtTheMaximumAndGivenOnesDont) {
    HeadlessPlayer game({.user = R"({"lives": {"lives": 4, "maxLives": 5}})"});
    M3LocalUserModule& module = M3LocalUserModule::instance();
    module.addRestoredLives(3, 1234.5);
    EXPECT_EQ(module.getLives(), json(R"({"lives": 5, "maxLives": 5, "livesRestored": 1235})"));
    module.addLife(2);
    module.addRestoredLives(1, UserLocalTimestamp::NOW);
    EXPECT_EQ(module.getLives(), Value::map({{"lives", 7}, {"maxLives", 5}, {"livesRestored", RECORD_NOW}}));
}

TEST(LocalUserProcessorTest, unlimitedLivesAddUpWhileTheyRunAlsoForMonths) {
    HeadlessPlayer game;
    M3LocalUserModule& module = M3LocalUserModule::instance();
    const auto secondsFromStart = [&] {
        return (module.getLives()["unlimitedLifeExpirationTime"].asDouble() - RECORD_NOW) / 1000;
    };
    module.addUnlimitedLives(60);
    module.addUnlimitedLives(60);
    EXPECT_EQ(secondsFromStart(), 120);
    game.skipTime(200);
    EXPECT_FALSE(module.hasUnlimitedLives());
    module.addUnlimitedLives(30 * 86'400);
    EXPECT_EQ(secondsFromStart(), 200 + 30 * 86'400);
}

TEST(LocalUserProcessorTest, onlyCoinsCountWithTheirExtras) {
    HeadlessPlayer game({.user = R"({"currency": {}, "boosters": {}, "lives": {"lives": 0, "maxLives": 5}})"});
    LocalUserProcessor& processor = LocalUserProcessor::instance();
    processor.applyRewards(Rewards{{"coins", 10, 5}, {"wand", 1, 5}, {"Life", 2}, {"unknown", 1}});
    processor.applyRewardsDrop({{"coins", -4}, {"wand", 2}, {"unknown", 1}});
    EXPECT_EQ(processor.getCurrency(), json(R"({"coins": 11})"));
    EXPECT_EQ(processor.getUser()["boosters"], json(R"({"wand": 3})"));
    EXPECT_EQ(processor.getUser()["lives"]["lives"], 2);

    processor.applyRewardsDrop({{"restoreLife", 1}, {"coins", std::numeric_limits<int>::max()}});
    EXPECT_EQ(processor.getUser()["lives"]["lives"], 5);
    EXPECT_EQ(processor.getCurrency()["coins"], std::numeric_limits<int>::max());
}

TEST(LocalUserProcessorTest, aCoinPurchaseIsSavedWholeOrChangesNothing) {
    HeadlessPlayer game({.config = R"({"billingItems": [
        {"name": "wands", "priceCoins": 60, "rewards": [{"name": "wand", "count": 3}]},
        {"name": "surprise", "priceCoins": 30, "reward": {"buy": [{"items": [{"item": "paw", "q": 1}]}]}},
        {"name": "swap", "priceCoins": 1, "reward": {"buy": [{"items": [{"item": "move", "q": -1}]}]}},
        {"name": "for money", "priceFb": 99, "rewards": [{"name": "coins", "count": 1000}]},
        {"name": "nothing", "priceCoins": 10}]})",
                         .user = R"({"currency": {"coins": 100}, "boosters": {}})"});
    LocalUserProcessor& processor = LocalUserProcessor::instance();
    for (const char* refused : {"not in the shop", "swap", "for money"}) {
        EXPECT_FALSE(processor.buyBillingItem(refused)) << refused;
    }
    EXPECT_TRUE(processor.buyBillingItem("wands"));
    EXPECT_FALSE(processor.buyBillingItem("wands"));
    EXPECT_EQ(processor.buyBillingItem("surprise"), (RewardResults{{"paw", 1}}));
    EXPECT_TRUE(processor.buyBillingItem("nothing"));

    // Read without another flush, as after a kill.
    const Value saved = M3Repository::getInstance().localDataUtil().getSavedResponse(LocalUserProcessor::STORE_KEY);
    EXPECT_EQ(saved["currency"], json(R"({"coins": 0})"));
    EXPECT_EQ(saved["boosters"], json(R"({"wand": 3, "paw": 1})"));
}

TEST(LocalUserProcessorTest, eventRecordsAreReplacedByName) {
    HeadlessPlayer game({.user = R"({"events": null})"});
    LocalUserProcessor& processor = LocalUserProcessor::instance();
    for (const char* event : {R"({"name": "a", "n": 1})", R"({"name": "b"})", R"({"name": "a", "n": 2})"}) {
        processor.updateEvent(json(event));
    }
    EXPECT_EQ(processor.getUser()["events"], json(R"([{"name": "a", "n": 2}, {"name": "b"}])"));
}

TEST(UserLocalTimestampTest, stampsAReplyARecordOrItsLivesInLocalTime) {
    const test::TimeZone zone("<+01>-1");
    HeadlessPlayer game;
    Value reply = json(R"({"response": {"lives": {}, "locations": [{"location": 1}], "levels": []}})");
    Value record = reply.edit("response");
    Value lives = record.edit("lives");
    for (const auto& [target, time] : {std::pair(&reply, 1.0), {&record, 2.0}, {&lives, 3.0}}) {
        UserLocalTimestamp::updateLivesRestored(*target, time);
        EXPECT_EQ(lives, Value::map({{"livesRestored", time}}));
    }
    EXPECT_TRUE(UserLocalTimestamp::updateAllLocationsAdded(reply));
    EXPECT_EQ(reply["response"]["locations"][0],
              Value::map({{"location", 1}, {"added", "2021-03-05"}, {"addedMs", RECORD_NOW}}));
    EXPECT_FALSE(UserLocalTimestamp::updateAllLevelsAdded(reply));
    EXPECT_EQ(UserLocalTimestamp::getMysqlDateTimeFromTimestamp(1'614'931'623'000), "2021-03-05 09:07:03");
}

}  // namespace
}  // namespace game::player
