#include <gmock/gmock.h>

#include "match3/board/QuestEvent.h"
#include "player/M3Repository.h"
#include "player/billing/RewardEvent.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/player/HeadlessPlayer.h"
#include "tests/player/time/TimeZone.h"

namespace game::player {
namespace {

using test::HeadlessPlayer;
using test::json;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* SMALL_MAP = R"({"levelCycle": {"enabled": false}, "locations": [
    {"location": 1, "levelBegin": 1, "levelEnd": 3, "exist": true},
    {"location": 2, "levelBegin": 4, "levelEnd": 6, "exist": true},
    {"location": 3, "levelBegin": 7, "levelEnd": 9},
    {"location": 1001, "levelBegin": 100101, "levelEnd": 100103, "exist": true, "isBonus": true, "needStars": 2},
    {"location": 1002, "levelBegin": 100201, "levelEnd": 100203, "exist": true, "isBonus": true, "needStars": 6},
    {"location": 2001, "levelBegin": 200001, "levelEnd": 200003, "exist": true, "isEvent": true}]})";

/// Gives the player these locations, and these levels won with so many stars each.
void setProgress(std::initializer_list<int> locations, std::initializer_list<int> wonLevels, int stars = 3) {
    Value locationList = Value::list();
    Value levelList = Value::list();
    for (const int location : locations) {
        locationList.append(Value::map({{"location", location}}));
    }
    for (const int level : wonLevels) {
        levelList.append(Value::map({{"level", level}, {"completed", 1}, {"star", stars}}));
    }
    M3Repository::getInstance().setUser(Value::map({{"locations", locationList}, {"levels", levelList}}));
}

TEST(M3UserTest, theCurrentLevelIsTheFirstOneNotWonInTheLastRegularLocation) {
    HeadlessPlayer game({.config = SMALL_MAP});
    const M3User& user = M3User::instance();
    setProgress({1, 2, 1001, 2001}, {1, 2, 3, 4, 6});
    EXPECT_EQ(user.findLastLevel(), 5);
    EXPECT_EQ(user.findLastOpenedLocation(true), 1001);

    setProgress({1, 2, 3}, {4, 5, 6, 7});
    EXPECT_EQ(user.findLastLevel(), 6);
    EXPECT_EQ(user.findLastLevelNonExists(), 8);
    EXPECT_EQ(user.getCompletedLevelsNum(2), 3);
    EXPECT_EQ(user.getCompletedLevelsNum(3), 1);

    setProgress({}, {});
    EXPECT_EQ(user.findLastLevel(), 0);
    EXPECT_EQ(M3Repository::getInstance().nextLocationId(), 1);
}

TEST(M3UserTest, choosesAmongBonusLocations) {
    HeadlessPlayer game({.config = SMALL_MAP});
    const auto choices = [&user = M3User::instance()] {
        return std::vector{user.findFistOpenedBonusLocation(), user.findBonusLocationWhichHaveMaxWinLevels(),
                           user.findBonusLocationWhichNeedMinStarsForOpen()};
    };
    setProgress({1, 1001, 1002}, {});
    EXPECT_THAT(choices(), ElementsAre(1, 0, 0));
    setProgress({1, 1001, 1002}, {100101, 100201, 100202});
    EXPECT_THAT(choices(), ElementsAre(1, 2, 1));
    setProgress({1, 1001, 1002}, {100101, 100102, 100103, 100201});
    EXPECT_THAT(choices(), ElementsAre(2, 2, 1));
}

TEST(M3UserTest, repliesUpdateRecordsInPlaceAndAnnounceOnlyNewLevels) {
    HeadlessPlayer game({.config = SMALL_MAP});
    M3User& user = M3User::instance();
    const Ref<UserLevel> first = user.findLevel(1);
    first->setIndexByBoosters(2);
    first->attempts = 4;
    test::HeardEvents events(M3Repository::getInstance(), {match3::QuestEvent::OPEN_LEVEL});

    user.updateData(
        json(R"({"ended": {"level": 1, "completed": 2, "scores": 7}, "location": {"location": 1, "medal": 2},
                             "boosters": {"wand": 9}, "lives": {"lives": 2}})"));
    EXPECT_THAT(events.take(), IsEmpty());
    EXPECT_EQ(user.findLevel(1), first);
    EXPECT_TRUE(first->completed() && !first->completedFirstTime() && first->canSimplificationByBoosters());
    EXPECT_EQ(first->attempts, 0);
    EXPECT_EQ(first->indexByBoosters(), -1);
    ASSERT_EQ(user.locations().size(), 1U);
    EXPECT_EQ(user.findLocation(1)->medal, 2);
    EXPECT_EQ(user.boosters().paw(), 3);    // boosters merge,
    EXPECT_EQ(user.lives().maxLives(), 0);  // lives are read whole

    user.updateData(json(R"({"rewardBonusLocation": {"location": {"location": 1001}, "level": {"level": 100101}},
                             "openedLv": {"level": 2, "scores": 10}})"));
    EXPECT_THAT(events.take(), ElementsAre("openLevel", "openLevel"));
    EXPECT_EQ(user.findLevel(100101)->name(), "1");
    EXPECT_EQ(user.avgScore(), 8);
}

TEST(M3UserTest, remembersWhereLivesWereFirstLost) {
    HeadlessPlayer game;
    M3User::instance().setLoseLifeInfo(11);
    M3User::instance().updateData(json(R"({"lives": {"lives": 1, "maxLives": 5}})"));
    M3User::instance().setLoseLifeInfo(12);
    M3User::instance().setLoseLifeInfo(13);

    game.restart();
    const M3User& user = M3User::instance();
    EXPECT_THAT((std::vector{user.levelFirstLifeLost, user.levelFirstAllLivesLost, user.levelFirstTotalDie}),
                ElementsAre(11, 12, 12));
}

TEST(M3UserTest, offersVideosForLivesOnceMoreThanTheLimitSays) {
    HeadlessPlayer game({.startParameters = R"({"userId": "7", "advideoBanner": true})",
                         .config = R"({"videoLifeShowTimesPerSession": 2})"});
    EXPECT_FALSE(M3User::instance().canSeeVideoAdvForLife());  // none is missing
    M3User::instance().updateData(json(R"({"lives": {"lives": 4, "maxLives": 5}})"));
    M3Repository::getInstance().buyLivesByVideo = 2;
    EXPECT_TRUE(M3User::instance().canSeeVideoAdvForLife());
    M3Repository::getInstance().buyLivesByVideo = 3;
    EXPECT_FALSE(M3User::instance().canSeeVideoAdvForLife());
}

TEST(M3UserTest, promotesOtherGamesToPlayersWithoutLivesAndToPayersOnlyAtWeekends) {
    const test::TimeZone zone("UTC");
    HeadlessPlayer game({.startParameters = R"({"relativeGames": {"a": {"enabled": true}, "b": {"enabled": false}}})"});
    M3User& user = M3User::instance();
    EXPECT_FALSE(user.canOpenChangeWindow());
    user.updateData(json(R"({"lives": {"lives": 0}})"));
    EXPECT_TRUE(user.canOpenChangeWindow());

    User::instance().updateProfileType(211);
    EXPECT_FALSE(user.canOpenChangeWindow());
    game.skipTime(86'400);
    EXPECT_TRUE(user.canOpenChangeWindow());
    user.gameChange.showTimesDict["a"] = 1;
    EXPECT_FALSE(user.canOpenChangeWindow());
}

TEST(M3UserTest, theChurnBonusLastsElevenFirstWinsOverRestarts) {
    HeadlessPlayer game;
    User::instance().activateWillChurnBonus();
    for (int win = 0; win < 10; ++win) {
        M3User::instance().m3ChurnBonus().useBonus();
    }
    game.restart();
    M3ChurnBonus& bonus = M3User::instance().m3ChurnBonus();
    EXPECT_TRUE(bonus.active() && bonus.canUseOn(false, 0));
    EXPECT_FALSE(bonus.canUseOn(false, 1));
    bonus.useBonus();
    EXPECT_FALSE(bonus.active());
}

TEST(M3UserTest, aSpecialOfferGoesOnlyWithAnEmptyValue) {
    HeadlessPlayer game({.user = R"({"specialOffer": [{"actionId": 1}]})"});
    M3User& user = M3User::instance();
    user.updateData(json("{}"));
    EXPECT_TRUE(user.specialOffer()->hasOffer());
    user.updateData(json(R"({"specialOffer": []})"));
    EXPECT_FALSE(user.specialOffer()->hasOffer());
    user.updateData(json(R"({"specialOffer": null})"));
    EXPECT_EQ(user.specialOffer(), nullptr);
}

TEST(M3UserTest, aChestEventRunsWhileARewardIsLockedAndAllAreInTheCatalogue) {
    HeadlessPlayer game({.config = R"({"billingItems": [{"name": "gift"}]})"});
    UserRewardEvent& chests = M3User::instance().chests();
    Value event = json(R"({"actionId": 1, "actionType": "EasterChest", "items": [
        {"itemId": "gift", "level": 5, "canClaimReward": true},
        {"itemId": "gift", "level": 5, "stage": 2}]})");
    event.set("expires", HeadlessPlayer::START_TIME_MS + 1000);
    chests.parse(event);
    EXPECT_TRUE(chests.available() && chests.isEaster());
    EXPECT_EQ(chests.getRewardForLevel(5, true)->stage(), 2);
    chests.setRewardClaimed(chests.getRewardForLevel(5));
    EXPECT_THAT(chests.getRewardsCanClaim(), IsEmpty());
    EXPECT_TRUE(chests.available());
    game.skipTime(1);
    EXPECT_FALSE(chests.available());

    event.set("expires", 0);
    chests.parse(event);
    for (int claimed = 0; claimed < 2; ++claimed) {
        EXPECT_TRUE(chests.available());
        chests.setRewardClaimed(chests.getRewardForLevel(5));
    }
    EXPECT_FALSE(chests.available()) << "nothing is left to win";

    event.edit("items").edit(1).set("itemId", "not in the shop");
    chests.parse(event);
    EXPECT_FALSE(chests.hasOffer());
    EXPECT_EQ(chests.actionType(), "Undefined");
}

TEST(M3UserTest, aSocialQuestStepCountsWithAnyValue) {
    UserSocialQuest quest;
    quest.parse(json(R"({"iLike": true, "rate": false, "share": null})"));
    EXPECT_TRUE(quest.like());
    EXPECT_TRUE(quest.checkComplete(std::vector<std::string>{"iLike", "rate"}));
    EXPECT_FALSE(quest.checkComplete(std::vector<std::string>{"iLike", "share"}));
}

}  // namespace
}  // namespace game::player
