#include <gmock/gmock.h>

#include "net/ApiConnector.h"
#include "platform/engine/Preferences.h"
#include "player/M3Repository.h"
#include "player/commands/SessionCommands.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/offline/recordEditing.h"
#include "player/quests/LeaderboardQuest.h"
#include "player/session/applySyncDiff.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/storage/Cookie.h"
#include "tests/player/session/ConnectedPlayer.h"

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

TEST(LocalSyncProcessorTest, aLoginIsToAnAccountThatThePlayerHasBeenInOrToAForeignOne) {
    struct Case {
        const char *name, *user, *ofLastVersion, *login;
        bool isForeign, uploadsEverything;
    };
    constexpr Case CASES[] = {
        {"made on the device", R"({"agreed": {"madeHere": "1"}})", "", "a", false, false},
        {"made after a loss", R"({"agreed": {}})", "", "a", true, false},
        {"still there", R"({"agreed": {"a": 5}, "account": "a"})", "", "a", false, false},
        {"back there", R"({"agreed": {"a": 5, "b": 6}, "account": "b"})", "", "a", false, true},
        {"never there", R"({"agreed": {"a": 5, "b": 6}, "account": "b"})", "", "c", true, false},
        {"of a server that tells no numbers", R"({"agreed": {"a": 0}, "account": "a"})", "", "a", false, false},
        {"of the last version, still there", "{}", R"(["a", "b"])", "b", false, false},
        {"of the last version, back there", "{}", R"(["a", "b"])", "a", false, true},
        {"of the last version, never there", "{}", R"(["a", "b"])", "c", true, false},
        {"of the last version, made after a loss", R"({"isMakeshift": true})", R"(["a"])", "a", true, false},
        {"of an older version", "{}", "", "a", false, false},
    };
    for (const Case& each : CASES) {
        SCOPED_TRACE(each.name);
        HeadlessPlayer game;
        Value user = LocalUserProcessor::instance().editUser();
        user.remove("agreed");
        mergeEntries(json(each.user), user);
        LocalUserProcessor::instance().userChanged();
        services::Cookie("sync").setString("accounts", each.ofLastVersion);
        LocalSyncProcessor& sync = LocalSyncProcessor::instance();
        sync.makeSynced();
        sync.noteLogin(each.login);
        EXPECT_EQ(LocalGameManager::getInstance().loadFromLocalDataForSync().isNull(), each.isForeign);
        EXPECT_EQ(sync.uploadsEverything(), each.uploadsEverything);
        EXPECT_EQ(sync.needSync(), each.uploadsEverything);
        EXPECT_EQ(sync.replacesFarm(), each.uploadsEverything);
    }
}

TEST(LocalSyncProcessorTest, thePlayerEntersAnAccountAlsoWhereTheServerTellsNoState) {
    test::ConnectedPlayer game;
    LocalSyncProcessor& sync = LocalSyncProcessor::instance();
    sync.noteLogin("a");
    sync.setLocalChanged(true);
    game.send(make<MethodUserSync>(false, false, &applySyncReply));
    game.wire().answerBatch({json(R"({"response": {}})")});
    EXPECT_EQ(test::ConnectedPlayer::stored()["agreed"], json(R"({"a": 0})"));

    sync.noteLogin("b");
    EXPECT_TRUE(sync.isForeign(test::ConnectedPlayer::stored()));
    Value served = test::ConnectedPlayer::stored();
    served.remove("agreed");
    served.set("purchases", Value::list({"p"}));
    game.send(make<MethodUserGet>());
    game.wire().answerBatch({Value::map({{"response", served}})});
    EXPECT_EQ(test::ConnectedPlayer::stored()["agreed"], json(R"({"b": 0})"));
}

TEST(LocalSyncProcessorTest, whatWasBoughtSinceAnUploadOutlivesItsAnswer) {
    test::ConnectedPlayer game({.user = R"({"currency": {"coins": 500}, "boosters": {"wand": 3, "paw": 3}})"});
    LocalSyncProcessor::instance().setLocalChanged(true);
    game.send(make<MethodUserSync>(false, false, &applySyncReply));
    LocalUserProcessor::instance().addCoins(-90);
    M3LocalUserModule::instance().addBooster("wand", 3);
    game.wire().answerBatch({json(R"({"response": {"diff":
        {"currency": {"coins": 400}, "boosters": {"wand": 4, "paw": 1}, "agreed": {"a": 7}}}})")});
    const Value stored = test::ConnectedPlayer::stored();
    EXPECT_EQ(stored["currency"]["coins"], 310);
    EXPECT_EQ(stored["boosters"], json(R"({"wand": 7, "paw": 1})"));
    EXPECT_EQ(stored["agreed"], json(R"({"a": 7})"));
    EXPECT_EQ(User::instance().currency().coins, 310);
}

TEST(LocalSyncProcessorTest, theAnswersToTwoUploadsBringTheSameCoinsOnce) {
    test::ConnectedPlayer game({.user = R"({"currency": {"coins": 500}, "agreed": {"a": 5}})"});
    LocalSyncProcessor::instance().setLocalChanged(true);
    net::ApiConnector::getInstance().call(make<MethodUserSync>(false, false, &applySyncReply));
    game.player().frames();
    game.send(make<MethodUserSync>(false, false, &applySyncReply));
    game.wire().answerBatch({json(R"({"response": {"diff": {"currency": {"coins": 800}, "agreed": {"a": 7}}}})"),
                             json(R"({"response": {"diff": {"currency": {"coins": 800}, "agreed": {"a": 8}}}})")});
    EXPECT_EQ(test::ConnectedPlayer::stored()["currency"]["coins"], 800);
    EXPECT_EQ(test::ConnectedPlayer::stored()["agreed"], json(R"({"a": 8})"));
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
