#include <gmock/gmock.h>

#include "platform/engine/Preferences.h"
#include "player/M3Repository.h"
#include "player/commands/SessionCommands.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/quests/LeaderboardQuest.h"
#include "player/session/applySyncDiff.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using test::HeadlessPlayer;
using test::json;

TEST(LocalSyncProcessorTest, theFlagIsOnTheDiskAtOnce) {
    HeadlessPlayer game;
    const auto onDisk = [&] { return engine::Preferences(game.player().game().files()).getInt("synclocalChanged"); };
    LocalSyncProcessor::instance().makeSynced();
    EXPECT_EQ(onDisk(), 0);
    LocalSyncProcessor::instance().setLocalChanged(true);
    EXPECT_EQ(onDisk(), 1);
    EXPECT_TRUE(LocalSyncProcessor().needSync());
}

TEST(LocalSyncProcessorTest, aPlayerWhoWasDeletedIsNotSavedAgain) {
    HeadlessPlayer game({.user = R"({"currency": {"coins": 70}})"});
    game.win(1);
    LocalSyncProcessor::instance().noteLogin("first");
    LocalSyncProcessor::instance().setAllChanged(true);
    LocalUserProcessor::instance().addCoins(7);
    LocalGameManager::getInstance().clearLocalUser();
    LocalGameManager::getInstance().flush(true);  // as replies do, until the game starts again
    EXPECT_TRUE(LocalGameManager::getInstance().loadFromLocalData().isNull());
    EXPECT_FALSE(LocalSyncProcessor::instance().replacesFarm());
}

TEST(LocalSyncProcessorTest, aDiffChangesOnlyWhatItNamesAmongTheListedKeys) {
    HeadlessPlayer game;
    EXPECT_EQ(LocalSyncProcessor::instance().applyDiff(
                  json(R"({"lives": {"lives": 2}, "levels": [{"level": 4, "star": 2}], "customName": "X"})")),
              6);
    EXPECT_EQ(M3LocalLevelsProcessor::instance().findLevel(4)["indexByBoosters"], -1);
    LocalGameManager::getInstance().flush(true);

    game.restart();
    EXPECT_EQ(M3User::instance().lives().lives(), 2);
    EXPECT_EQ(M3User::instance().lives().maxLives(), 5);
    EXPECT_EQ(M3User::instance().getLevelStar(4), 2);
    EXPECT_EQ(User::instance().customName(), "");
}

TEST(LocalSyncProcessorTest, aDiffLeavesOffersAndClaimsAsTheyAreAndBringsBackNoOldCounts) {
    HeadlessPlayer game({.config = R"({"billingItems": [{"name": "gift"}]})", .user = R"({
        "updates": {"currency": {"coins": 5}}, "billingAction": {"actionId": 1, "itemId": "gift"}})"});
    M3User& user = M3User::instance();
    user.updateData(json(R"({"chests": {"actionId": 1, "items": [{"itemId": "gift", "level": 5}]},
        "leaderboardQuest": {"tasks": [{"id": 1, "need": 1, "completed": true}]}})"));
    user.leaderboardQuest()->getTaskById(1)->rewarded = true;
    LocalUserProcessor::instance().addCoins(70);
    LocalGameManager::getInstance().updateFromResponse(json(R"({"response": {"removeBillingAction": true}})"));

    applySyncDiff(json(R"({"lives": {"lives": 2}})"));
    EXPECT_EQ(user.lives().lives(), 2);
    EXPECT_EQ(User::instance().currency().coins, 75);
    EXPECT_TRUE(user.chests().available());
    EXPECT_TRUE(user.leaderboardQuest()->getTaskById(1)->rewarded);
    EXPECT_EQ(User::instance().billingAction()->actionId(), 0);
    applySyncDiff(json(R"({"chests": []})"));
    EXPECT_FALSE(user.chests().available());
}

TEST(LocalSyncProcessorTest, aDiffCannotTakeAwayWhatThePlayerNeeds) {
    HeadlessPlayer game({.user = R"({"currency": {"coins": 70}, "boosters": {"paw": 3}})"});
    LocalSyncProcessor::instance().applyDiff(json(R"({"currency": [], "boosters": null})"));
    EXPECT_EQ(LocalUserProcessor::instance().getCurrency()["coins"], 70);
    EXPECT_EQ(LocalUserProcessor::instance().getUser()["boosters"]["paw"], 3);
}

TEST(LocalSyncProcessorTest, mapsAreMergedAndTheTutorialAndAllElseReplaced) {
    HeadlessPlayer game({.user = R"({"tutorial": {"step": 1, "params": {}},
        "quest": {"tasks": [1, 2], "prize": {"a": 1, "b": 1}, "extra": {"c": 1}}})"});
    const Value& record = LocalUserProcessor::instance().getUser();
    EXPECT_EQ(LocalSyncProcessor::instance().applyDiff(
                  json(R"({"tutorial": {"step": 5}, "quest": {"tasks": [3], "prize": {"b": 2}, "extra": 0}})")),
              4);
    EXPECT_EQ(record["tutorial"], json(R"({"step": 5})"));
    EXPECT_EQ(record["quest"], json(R"({"tasks": [3], "prize": {"a": 1, "b": 2}, "extra": 0})"));

    EXPECT_EQ(LocalSyncProcessor::instance().applyDiff(
                  json(R"({"locations": [{"location": 1, "medal": 2}, {"location": 2}], "levels": []})")),
              7);
    EXPECT_EQ(record["locations"][0]["medal"], 2);
    EXPECT_EQ(record["locations"][0]["opened"], true);
    EXPECT_EQ(record["locations"][1]["completed"], false);
}

}  // namespace
}  // namespace game::player
