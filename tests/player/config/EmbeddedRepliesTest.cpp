// Checks the game's own content/replies.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "match3/levels/LocationManager.h"
#include "platform/engine/Resources.h"
#include "player/M3Repository.h"
#include "player/config/GameConfig.h"
#include "player/config/M3GameConfig.h"
#include "player/locations/MailBoxInfo.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "tests/player/HeadlessPlayer.h"
#include "tests/services/text/loadTexts.h"

namespace game::player {
namespace {

using match3::LocationManager;
using test::HeadlessPlayer;

bool isGrantable(std::string_view item) {
    return Reward::isBoosterByName(item) || item == RewardNames::COINS || item == RewardNames::UNLIMITED_LIVES;
}

TEST(EmbeddedRepliesTest, everyRewardIsOneThatTheOfflineRecordCanGrant) {
    HeadlessPlayer game;
    for (const auto& [id, location] : LocationManager::getInstance().getAllLocationData()) {
        const MailBoxInfo mailBox(location->mailBox);
        EXPECT_EQ(mailBox.hasRewards(), !location->isBonus && !location->isEvent) << id;
        EXPECT_LE(mailBox.needStars, 3 * location->levelsCount()) << id;
        for (const Rewards& rewards : {mailBox.rewards, parseRewards(location->rewards)}) {
            for (const Reward& reward : rewards) {
                EXPECT_TRUE(isGrantable(reward.name) && reward.count > 0) << reward.name;
            }
        }
    }
    for (const DailyBonusDayData& day : M3User::instance().dailyBonus()->bonuses) {
        EXPECT_TRUE(isGrantable(day.item) && day.count > 0) << day.item;
    }
    EXPECT_EQ(game.log.takeErrors(), "");
}

TEST(EmbeddedRepliesTest, everyLocationHasItsTitlesInEveryLanguage) {
    HeadlessPlayer game;
    for (const auto& [language, name] : GameConfig::instance().languagesList().entries()) {
        test::loadTexts(language);
        for (const auto& [id, location] : LocationManager::getInstance().getAllLocationData()) {
            for (const char* domain : {"title", "complete"}) {
                const std::string key = fmt::format("{}_location{}", domain, location->assetId);
                ASSERT_TRUE(services::T::existsId(key)) << language << " " << key;
            }
        }
    }
}

TEST(EmbeddedRepliesTest, aNewPlayerOwnsTheBoostersThatTheyAreShown) {
    HeadlessPlayer game;
    for (const std::string_view booster : Reward::BOOSTER_REWARD) {
        EXPECT_TRUE(M3LocalUserModule::instance().getBoosters().has(booster)) << booster;
    }
    EXPECT_EQ(M3GameConfig::instance().rewardsForUser.size(), M3Repository::getInstance().getLockBoosters().size());
    for (const Reward& shown : M3GameConfig::instance().rewardsForUser) {
        EXPECT_EQ(M3User::instance().boosters().getCount(shown.name), shown.count) << shown.name;
    }
}

TEST(EmbeddedRepliesTest, theMapLeadsThroughAllLocationsIntoTheEndlessCycle) {
    HeadlessPlayer game;
    constexpr int LEVELS = 106;  // up to the first of the location after the endless cycle's first
    const int coinsAtFirst = User::instance().currency().coins;
    for (int level = 1; level <= LEVELS; ++level) {
        ASSERT_EQ(M3User::instance().findLastLevel(), level);
        game.win(level, 2);
    }
    game.restart();
    const M3User& user = M3User::instance();
    EXPECT_EQ(user.findLastOpenedLocation(), 8);
    EXPECT_EQ(user.findLocation(7)->locationData->assetId, "2");
    EXPECT_TRUE(user.findLocation(1002) && user.findLevel(100'201));  // two stars a level open the bonus locations
    EXPECT_TRUE(user.findLocation(1007) && user.findLevel(100'701));
    EXPECT_TRUE(M3Repository::getInstance().getLockBoosters().empty());
    EXPECT_GE(User::instance().currency().coins, coinsAtFirst + LEVELS * 20);
    EXPECT_EQ(game.log.takeErrors(), "");
}

}  // namespace
}  // namespace game::player
