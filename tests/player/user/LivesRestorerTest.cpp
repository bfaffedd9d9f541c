#include <fmt/format.h>
#include <gmock/gmock.h>

#include "player/M3Repository.h"
#include "player/commands/Methods.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/time/TimeUtil.h"
#include "player/user/LivesRestorer.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using test::HeadlessPlayer;
using testing::ElementsAre;

constexpr double LIVES_NOW = HeadlessPlayer::START_TIME_MS;

/// Sets the lives of the user and of the offline record. The times are seconds from now.
void setLives(int lives, double stamp, double unlimitedUntil = 0) {
    User::instance().updateData(Value::map(
        {{"updates",
          Value::map({{"lives", Value::map({{"lives", lives},
                                            {"maxLives", 5},
                                            {"livesRestored", LIVES_NOW + stamp * 1000},
                                            {"unlimitedLifeExpirationTime",
                                             unlimitedUntil == 0 ? 0 : LIVES_NOW + unlimitedUntil * 1000}})}})}}));
    User::instance().updateUserIfNeed();
}

TEST(LivesRestorerTest, grantsWholePeriodsAndCarriesTheRestOver) {
    HeadlessPlayer game({.config = R"({"restoreDelaySec": 1800})"});
    test::HeardEvents events(M3Repository::getInstance(), {UserEvent::USER_LIFE_TIME_CHANGED});
    const struct {
        int lives;
        double stamp;
        int livesAfter;
        double stampAfter;
        std::vector<std::string> announced;
    } cases[] = {
        {3, -1799, 3, -1799, {"userLifeTimeChanged [1]"}},
        {3, -1800, 4, 0, {"userLifeTimeChanged [0]"}},
        {1, -11'400, 5, -600, {"userLifeTimeChanged [1200]"}},
        {3, 100, 3, 100, {"userLifeTimeChanged [1900]"}},  // the server's clock went back
        {3, 1e7, 3, 0, {"userLifeTimeChanged [0]"}},       // the device's clock was ahead
        {5, -9000, 5, -9000, {}},
    };
    for (const auto& [lives, stamp, livesAfter, stampAfter, announced] : cases) {
        SCOPED_TRACE(fmt::format("{} lives since {} s", lives, stamp));
        setLives(lives, stamp);
        LivesRestorer::onTimerTick();
        EXPECT_EQ(events.take(), announced);
        EXPECT_EQ(M3User::instance().lives().lives(), livesAfter);
        EXPECT_EQ(M3User::instance().lives().livesRestored(), LIVES_NOW + stampAfter * 1000);
        EXPECT_EQ(M3LocalUserModule::instance().getLives()["lives"], livesAfter);
        EXPECT_EQ(M3LocalUserModule::instance().getLives()["livesRestored"], LIVES_NOW + stampAfter * 1000);
    }
}

TEST(LivesRestorerTest, aListenerThatTicksAgainGetsNoSecondLife) {
    HeadlessPlayer game({.config = R"({"restoreDelaySec": 1800})"});
    setLives(1, -1800);
    const auto panel = make<Box<bool>>(false);
    M3Repository::getInstance().addEventListener(UserEvent::USER_LIFE_TIME_CHANGED,
                                                 events::Listener::closure(panel.get(), [&](events::Event&) {
                                                     if (!std::exchange(panel->value, true)) {
                                                         LivesRestorer::onTimerTick();
                                                     }
                                                 }));
    LivesRestorer::onTimerTick();
    EXPECT_EQ(M3User::instance().lives().lives(), 2);
}

TEST(LivesRestorerTest, restoresNothingWithoutAPeriod) {
    HeadlessPlayer game({.config = R"({"restoreDelaySec": 0})"});
    setLives(1, -9000);
    LivesRestorer::onTimerTick();
    EXPECT_EQ(M3User::instance().lives().lives(), 1);
}

TEST(LivesRestorerTest, unlimitedLivesCountDownAndThenEnd) {
    HeadlessPlayer game({.config = R"({"billingItems": [{"name": "unlimited_lives_offer_1", "priceFb": 99}]})"});
    setLives(1, -9000, 10.5);
    test::HeardEvents events(M3Repository::getInstance(), {UserEvent::USER_LIFE_TIME_CHANGED, UserEvent::USER_UPDATED,
                                                           UserEvent::UNLIMITED_LIVES_EXPIRED});
    UserLives& lives = M3User::instance().lives();
    LivesRestorer::onTimerTick();
    EXPECT_THAT(events.take(), ElementsAre("userLifeTimeChanged [10.5]"));
    EXPECT_EQ(lives.lives(), 1);

    game.skipTime(10.5);
    LivesRestorer::onTimerTick();
    EXPECT_THAT(events.take(), ElementsAre("userUpdated", "unlimitedLivesExpired"));
    EXPECT_TRUE(lives.showUnlimitedExpired);
    EXPECT_FALSE(lives.hasUnlimitedLife());
    EXPECT_EQ(M3LocalUserModule::instance().getLives()["unlimitedLifeExpirationTime"], 0);
}

TEST(LivesRestorerTest, unlimitedLivesLastNoLongerAndNoShorterWhenTheClockJumps) {
    constexpr double DAYS = TimeUtil::SECONDS_IN_DAY;
    HeadlessPlayer game;
    game.restart(400 * DAYS);
    M3LocalUserModule::instance().addUnlimitedLives(3600);
    // The clock was ahead, or is behind for a while.
    for (const auto& [jump, secondsLeft] : {std::pair(-400 * DAYS, 3600), {600, 3000}, {400 * DAYS, 3000}}) {
        game.restart(jump);
        LivesRestorer::onTimerTick();
        EXPECT_NEAR(M3User::instance().lives().unlimitedLifeTimeMs(),
                    TimeUtil::instance().serverTimeMs() + 1000 * secondsLeft, 5000);
    }
    game.restart(-400 * DAYS);
    M3LocalUserModule::instance().addUnlimitedLives(3600);
    LivesRestorer::onTimerTick();
    game.skipTime(7300);
    LivesRestorer::onTimerTick();
    EXPECT_FALSE(M3User::instance().lives().hasUnlimitedLife());
}

TEST(LivesRestorerTest, aClockThatIsAheadForAWhileTakesNoUnlimitedLives) {
    constexpr int DAY = TimeUtil::SECONDS_IN_DAY;
    HeadlessPlayer game;
    M3LocalUserModule::instance().addUnlimitedLives(2400);
    game.restart();
    /// The seconds that are left after the clock has jumped; 0 when the lives have ended.
    const auto leftAfter = [&](double jump) {
        game.skipTime(jump);
        LivesRestorer::onTimerTick();
        const UserLives& lives = M3User::instance().lives();
        return lives.hasUnlimitedLife() ? (lives.unlimitedLifeTimeMs() - TimeUtil::instance().serverTimeMs()) / 1000
                                        : 0;
    };
    EXPECT_NEAR(leftAfter(0), 2400, 5);
    EXPECT_EQ(leftAfter(DAY), 0);
    EXPECT_NEAR(leftAfter(-DAY), 2400, 5);
    EXPECT_NEAR(leftAfter(2000), 400, 5);
    EXPECT_EQ(leftAfter(DAY), 0);
    game.restart();
    EXPECT_EQ(leftAfter(-DAY - 1000), 0) << "what has been used up doesn't come back";
    EXPECT_NEAR(leftAfter(1100), 300, 5);
}

TEST(LivesRestorerTest, aClockThatWasAheadOnceMoreTakesNoUnlimitedLivesEither) {
    constexpr int DAY = TimeUtil::SECONDS_IN_DAY;
    HeadlessPlayer game;
    M3LocalUserModule::instance().addUnlimitedLives(DAY);
    game.restart();
    const auto isRunningAfter = [&](double jump) {
        game.skipTime(jump);
        LivesRestorer::onTimerTick();
        return M3User::instance().lives().hasUnlimitedLife();
    };
    EXPECT_TRUE(isRunningAfter(DAY / 2));
    EXPECT_TRUE(isRunningAfter(-DAY / 2));
    EXPECT_FALSE(isRunningAfter(2 * DAY));
    EXPECT_TRUE(isRunningAfter(-2 * DAY));
}

TEST(LivesRestorerTest, unlimitedLivesThatAReplyTakesAwayAreReportedOnce) {
    HeadlessPlayer game;
    UserLives& lives = M3User::instance().lives();
    setLives(5, 0, 60);
    setLives(5, 0);
    EXPECT_TRUE(std::exchange(lives.showUnlimitedExpired, false));
    setLives(5, 0);
    EXPECT_FALSE(lives.showUnlimitedExpired);
}

TEST(LivesRestorerTest, aLostLifeStaysLostOverARestartUntilItsTimeHasCome) {
    for (const bool isKilled : {false, true}) {
        SCOPED_TRACE(isKilled ? "killed in the level" : "lost");
        HeadlessPlayer game({.config = R"({"restoreDelaySec": 1800, "firstLevelsWithUnlimitedLife": 0})"});
        game.skipTime(86'400);  // the stamp of the full lives grows old
        if (isKilled) {
            game.call(make<MethodLevelBegin>(1, 0, false, false, false, 0));
            game.restart();
        } else {
            game.lose(1);
        }
        game.restart(1790);
        LivesRestorer::onTimerTick();
        EXPECT_EQ(M3User::instance().lives().lives(), 4);
        game.restart(20);
        LivesRestorer::onTimerTick();
        EXPECT_EQ(M3User::instance().lives().lives(), 5);
    }
}

}  // namespace
}  // namespace game::player
