// The offline records of levels and locations.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "match3/levels/LocationManager.h"
#include "platform/engine/Files.h"
#include "platform/util/Md5Extension.h"
#include "player/M3Repository.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using test::HeadlessPlayer;
using test::json;
using testing::ElementsAre;

constexpr const char* TWO_LOCATIONS = R"({"levelCycle": {"enabled": false}, "locations": [
    {"location": 1, "levelBegin": 1, "levelEnd": 3, "exist": true, "bonusLocation": 1001},
    {"location": 2, "levelBegin": 4, "levelEnd": 6, "exist": true},
    {"location": 1001, "levelBegin": 100001, "levelEnd": 100003, "exist": true, "isBonus": true, "needStars": 8}]})";

std::vector<int> levelNumbers(const Value& records) {
    std::vector<int> numbers;
    for (const Value& record : records.items()) {
        numbers.push_back(record["level"].asInt());
    }
    return numbers;
}

TEST(OfflineProgressTest, theLastLevelOfALocationOpensTheNextAndWithEnoughStarsItsBonus) {
    HeadlessPlayer game({.config = TWO_LOCATIONS});
    game.win(1);
    game.win(2);
    const Value answer = game.win(3);
    EXPECT_EQ(answer["openedLv"]["level"], 4);
    EXPECT_EQ(answer["rewardLocation"]["location"]["location"], 2);
    EXPECT_EQ(answer["rewardBonusLocation"]["location"]["location"], 1001);
    EXPECT_EQ(answer["rewardBonusLocation"]["location"]["bonus"], true);
    EXPECT_EQ(answer["openedBonusLv"]["level"], 100001);
    EXPECT_EQ(answer["currency"]["stars"], 9);
    EXPECT_FALSE(game.win(3).has("rewardBonusLocation"));

    game.restart();
    EXPECT_EQ(M3User::instance().findLastLevel(), 4);
    EXPECT_TRUE(M3User::instance().findLocation(1)->isCompleted);
    EXPECT_EQ(game.log.takeErrors(), "");
}

TEST(OfflineProgressTest, theBonusLocationStaysClosedOneStarShort) {
    HeadlessPlayer game({.config = TWO_LOCATIONS});
    game.win(1);
    game.win(2);
    const Value answer = game.win(3, 1);
    EXPECT_FALSE(answer.has("rewardBonusLocation") || answer.has("openedBonusLv"));
    EXPECT_TRUE(game.win(3, 2).has("rewardBonusLocation"));
}

TEST(OfflineProgressTest, aLevelKeepsItsBestResultAndCountsLossesOnlyUntilItIsWon) {
    HeadlessPlayer game;
    M3LocalLevelsProcessor& levels = M3LocalLevelsProcessor::instance();
    EXPECT_THROW(levels.updateLevelParams(9, true, 0, 0, 0, 0), std::runtime_error);
    levels.incrementLevelTries(9);  // only makes the record
    levels.incrementLevelTries(9);
    levels.updateLevelParams(9, false, 0, 0, 1, 0);
    levels.updateLevelParams(9, false, 0, 0, 2, 0);
    levels.updateLevelParams(9, true, 500, 2, 2, 0);
    levels.updateLevelParams(9, true, 300, 3, 2, 0);
    levels.updateLevelParams(9, false, 0, 0, 7, 8);

    game.restart();
    const UserLevel& level = *M3User::instance().findLevel(9);
    EXPECT_THAT((std::vector{level.attempts, level.completedCnt, level.loseStreak, level.scores, level.star,
                             level.loseAttempts, level.freezeAttempts}),
                ElementsAre(1, 1, 2, 500, 3, 7, 8));
}

TEST(OfflineProgressTest, aLossInAnEventTakesBackLevelsButOnlyWithinItsLocation) {
    HeadlessPlayer game({.config = R"({"events": [
        {"name": "two", "params": {"loseRollback": 2}},
        {"name": "all", "params": {"isZeroDeathLevel": true}},
        {"name": "none"}]})"});
    const match3::LocationData location(json(R"({"location": 7, "levelBegin": 41, "levelEnd": 50})"));
    M3LocalLevelsProcessor& levels = M3LocalLevelsProcessor::instance();
    for (int level = 40; level <= 46; ++level) {
        levels.createLevel(level);
        levels.updateLevelParams(level, true, 100, 1, 0, 0);
    }
    EXPECT_TRUE(levels.resetEventLocation(location, "none", 45).isNull());
    EXPECT_TRUE(levels.resetEventLocation(location, "unknown", 45).isNull());
    EXPECT_THAT(levelNumbers(levels.resetEventLocation(location, "two", 42)), ElementsAre(41, 42));
    EXPECT_THAT(levelNumbers(levels.resetEventLocation(location, "two", 46)), ElementsAre(44, 45, 46));
    EXPECT_EQ(levels.getTotalStars(), 2);
    EXPECT_THAT(levelNumbers(levels.resetEventLocation(location, "all", 44)), ElementsAre(41, 42, 43, 44));
    EXPECT_EQ(levels.getTotalStars(), 1);
}

TEST(OfflineProgressTest, theUploadHasTheLevelsThatTheServerHasNotConfirmedAndAllLocations) {
    HeadlessPlayer game({.config = TWO_LOCATIONS});
    for (const int level : {1, 2, 3}) {
        game.win(level, 1);
    }
    LocalGameManager& manager = LocalGameManager::getInstance();
    manager.updateFromResponse(json(R"({"response": {"ended": {"level": 2, "completed": 1, "star": 3}}})"));
    EXPECT_THAT(levelNumbers(manager.loadFromLocalDataForSync()["response"]["levels"]), ElementsAre(1, 2, 3, 4))
        << "Before the first sync nobody knows what the server has.";

    LocalSyncProcessor::instance().makeSynced();
    const Value upload = manager.loadFromLocalDataForSync().edit("response");
    EXPECT_THAT(levelNumbers(upload["levels"]), ElementsAre(1, 3));
    EXPECT_FALSE(upload["levels"][0].has("needSync"));
    EXPECT_EQ(upload["locations"].size(), 2U);
    EXPECT_EQ(M3LocalLevelsProcessor::instance().getStarsFromTo(1, 3), 5);
}

TEST(OfflineProgressTest, whatThePlayerSeesAsWonIsSavedWithoutWaitingForTheNextFlush) {
    HeadlessPlayer game;
    const services::LocalDataUtil& store = M3Repository::getInstance().localDataUtil();
    const auto stored = [&](const char* file) {
        store.finishWriting();
        return store.getSavedResponse(file);
    };
    game.win(1);
    EXPECT_EQ(stored(M3LocalLevelsProcessor::STORE_KEY)["levels"][0]["completed"], 1);

    const int coins = stored(LocalUserProcessor::STORE_KEY)["currency"]["coins"].asInt();
    LocalGameManager::getInstance().applyRewardsDrop({{"coins", 5}});
    LocalUserProcessor::instance().userChanged();
    game.player().seconds(0.5);
    EXPECT_EQ(stored(LocalUserProcessor::STORE_KEY)["currency"]["coins"], coins + 5);
}

TEST(OfflineProgressTest, theLevelsOutliveTheRestOfThePlayer) {
    HeadlessPlayer game({.config = TWO_LOCATIONS});
    for (const int level : {1, 2, 3, 4}) {
        game.win(level, 2);
    }
    LocalGameManager::getInstance().flushAndWait();
    const std::string file =
        "localData/commands/" +
        Md5Extension::encode(M3Repository::getInstance().localDataUtil().mode + LocalUserProcessor::STORE_KEY);
    game.player().game().files().remove(file);
    game.player().game().files().remove(file + ".back");

    for (int run = 0; run < 2; ++run) {
        game.restart();
        EXPECT_EQ(M3User::instance().findLastLevel(), 5);
        EXPECT_EQ(User::instance().currency().stars, 8);
        EXPECT_TRUE(M3User::instance().findLocation(1)->isCompleted);
        EXPECT_FALSE(M3User::instance().findLocation(2)->isCompleted);
    }
}

TEST(OfflineProgressTest, aRecordWithoutLevelsOrWithRubbishAmongThemCanBePlayedOn) {
    for (const char* levels : {"null", R"([7, "x", null])"}) {
        HeadlessPlayer game({.user = fmt::format(R"({{"levels": {}}})", levels)});
        EXPECT_EQ(game.win(1)["openedLv"]["level"], 2) << levels;
    }
}

TEST(OfflineProgressTest, locationFlagsNeedARecord) {
    HeadlessPlayer game;
    M3LocalLocationsProcessor& locations = M3LocalUserModule::instance().locationProcessor();
    EXPECT_THROW(locations.completeLocation(2), std::runtime_error);
    locations.updateBoolField(2, "mailboxRewarded", true);
    EXPECT_THAT(game.log.lines, testing::Contains(testing::HasSubstr("Can't update `mailboxRewarded``. Location 2")));

    locations.updateCatShowed(1, true);
    EXPECT_EQ(locations.findLocation(1)["needSync"], true);
    locations.makeLocationSynced(1);
    game.restart();
    EXPECT_TRUE(M3User::instance().findLocation(1)->locationShowed);
    EXPECT_FALSE(M3LocalUserModule::instance().locationProcessor().findLocation(1).has("needSync"));
}

}  // namespace
}  // namespace game::player
