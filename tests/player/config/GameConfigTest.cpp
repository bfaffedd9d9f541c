#include <gmock/gmock.h>

#include "match3/levels/LevelsSettings.h"
#include "player/M3Repository.h"
#include "player/config/DovizudivGameConstants.h"
#include "player/config/GameConfig.h"
#include "player/config/M3GameConfig.h"
#include "shell/config/ApplicationConfig.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using test::HeadlessPlayer;
using test::json;
using testing::HasSubstr;

TEST(GameConfigTest, missingKeysTakeTheirDefaultsAlsoInASecondParse) {
    HeadlessPlayer game({.startParameters = R"({"testAB": 7})",
                         .config = R"({"testAB": "3", "prefailLotShowLimit": 4, "orderTaskCooldownSeconds": 5})"});
    EXPECT_EQ(shell::ApplicationConfig::getInstance().testAB(), 3);
    EXPECT_EQ(context::AppContext::get<match3::LevelsSettings>().testAB, 3);
    EXPECT_EQ(M3GameConfig::instance().prefailLotShowLimit, 4);

    M3Repository::getInstance().setGameConfig(json(R"({"levelCycle": {"enabled": true}})"));
    EXPECT_EQ(shell::ApplicationConfig::getInstance().testAB(), 0);
    EXPECT_EQ(GameConfig::instance().orderTaskCooldownSeconds(), 86'400);
    EXPECT_EQ(M3GameConfig::instance().prefailLotShowLimit, 1);
    EXPECT_EQ(M3GameConfig::instance().restoreDelaySec, 0);
    EXPECT_FALSE(M3GameConfig::instance().levelCycleConfig.enabled);  // there is no range to repeat
    EXPECT_TRUE(M3Repository::getInstance().getLockBoosters().empty());
    EXPECT_EQ(game.log.takeErrors(), "");
}

TEST(GameConfigTest, aMalformedEntryIsLoggedAndTheOthersAreRead) {
    HeadlessPlayer game;
    M3Repository::getInstance().setGameConfig(json(R"({
        "languages": 1, "tasks": {"a": 1}, "defaultRewardLevel": {"completeRegular": [{}]},
        "locations": [{"location": 1, "exist": "yes"}], "bonusMoves": 9})"));
    const std::string errors = game.log.takeErrors();
    for (const char* key : {"languages", "tasks", "defaultRewardLevel", "locations"}) {
        EXPECT_THAT(errors, HasSubstr(key));
    }
    EXPECT_EQ(M3GameConfig::instance().bonusMoves, 9);
    EXPECT_TRUE(match3::LocationManager::getInstance().isLocationExist(5));
}

TEST(CookBookConfigTest, recipesAreSortedByPage) {
    EXPECT_EQ(CookBookConfig().firstRecipeLevel(), std::numeric_limits<int>::max());

    const CookBookConfig book(json(R"([{"page": "3", "level": 30, "iconUrl": "pie"}, {"page": 2, "level": 8},
                                       {"level": "12", "name": "cover"}])"));
    EXPECT_EQ(book.listData().front().name, "cover");
    EXPECT_EQ(book.firstRecipeLevel(), 8);
    EXPECT_EQ(book.findByPage(3)->iconSmallUrl(), "cookbook/pie_small.png");
    EXPECT_FALSE(book.findByPage(2)->hasIcon());
    EXPECT_EQ(book.findByPage(1), nullptr);
}

TEST(DovizudivGameConstantsTest, aScoreOnAThresholdEarnsItsStar) {
    for (const auto& [score, stars] : {std::pair(9, 0), {10, 1}, {19, 1}, {20, 2}, {30, 3}}) {
        EXPECT_EQ(DovizudivGameConstants::getStar(score, 30, 20, 10).value, stars) << score;
    }
}

}  // namespace
}  // namespace game::player
