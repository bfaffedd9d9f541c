#include <fmt/format.h>
#include <gmock/gmock.h>

#include "platform/engine/Web.h"
#include "player/GameEvent.h"
#include "player/M3Repository.h"
#include "player/time/TimeUtil.h"
#include "player/user/DailyBonusHelper.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using test::HeadlessPlayer;

constexpr int ONE_DAY = TimeUtil::SECONDS_IN_DAY;
/// The server's midnight before the tests' start, in the default zone UTC-4.
constexpr int FIRST_MIDNIGHT = HeadlessPlayer::START_TIME_MS / 1000 - 8 * 3600;

/// A player at level 2 who has claimed the bonus of the third day in a row today.
HeadlessPlayer::Options onThirdDay(std::string_view moreEntries = "") {
    return {.user = fmt::format(R"({{"lastLogin": {}, "counters": {{"loginSeries": 3, "loginBonus": true}},
                                     "levels": [{{"level": 1, "completed": 1}}] {}}})",
                                FIRST_MIDNIGHT, moreEntries)};
}

/// Returns how often the callback was called.
int claimBonus(HeadlessPlayer& game) {
    const auto calls = make<Box<int>>(0);
    DailyBonusHelper::getInstance().getRewards(Delegate<void()>::closure(calls.get(), [&] { ++calls->value; }), 0);
    game.player().frames(5);
    return calls->value;
}

TEST(DailyBonusHelperTest, offlineTheNextDayContinuesTheSeriesAndALaterOneStartsItAgain) {
    const struct {
        int daysAway;
        int series;
        std::optional<int> offeredDay;
    } cases[] = {{0, 3, {}}, {1, 4, 3}, {3, 1, 0}};
    for (const auto& [daysAway, series, offeredDay] : cases) {
        SCOPED_TRACE(daysAway);
        HeadlessPlayer game(onThirdDay());
        DailyBonusHelper::onUserSynced();
        // The second start shows that the new day was saved.
        for (const int secondsAway : {daysAway * ONE_DAY, 0}) {
            game.restart(secondsAway);
            const Ref<DailyBonusData> track = DailyBonusHelper::getInstance().check();
            EXPECT_EQ(track ? std::optional(track->current) : std::nullopt, offeredDay);
            EXPECT_EQ(M3User::instance().counters().loginSeries, series);
            EXPECT_EQ(User::instance().lastLogin, FIRST_MIDNIGHT + daysAway * ONE_DAY);
            EXPECT_EQ(DailyBonusHelper::getInstance().check(), nullptr);
        }
    }
}

TEST(DailyBonusHelperTest, aLoginWhileTheDevicesClockWasAheadDoesNotHoldTheBonusBack) {
    HeadlessPlayer game(onThirdDay());
    DailyBonusHelper::onUserSynced();
    game.restart(400 * ONE_DAY);
    DailyBonusHelper::getInstance().check();
    game.restart(-400 * ONE_DAY);
    DailyBonusHelper::getInstance().check();
    EXPECT_EQ(User::instance().lastLogin, FIRST_MIDNIGHT);
    game.restart(ONE_DAY);
    EXPECT_NE(DailyBonusHelper::getInstance().check(), nullptr);
}

TEST(DailyBonusHelperTest, theNextDayIsANewOneAlsoInTheTimeZoneThatAServerHasNamedSince) {
    HeadlessPlayer game(onThirdDay());
    DailyBonusHelper::onUserSynced();
    game.restart(ONE_DAY);
    TimeUtil::instance().setDiffWithServerTimeMs(
        Value::map({{"response", Value::map({{"serverTime", TimeUtil::localTime()}, {"offset", 0}})}}));
    EXPECT_NE(DailyBonusHelper::getInstance().check(), nullptr);
    EXPECT_EQ(M3User::instance().counters().loginSeries, 4);
}

TEST(DailyBonusHelperTest, oneBonusCanBeClaimedOfflineBetweenTwoSyncs) {
    HeadlessPlayer game(onThirdDay());
    DailyBonusHelper::onUserSynced();
    game.restart(ONE_DAY);
    const DailyBonusDayData today = *DailyBonusHelper::getInstance().check()->today();
    const int before = User::instance().getUserValue(today.item);
    test::HeardEvents events(M3Repository::getInstance().eventDispatcher(), {GameEvent::DAILY_BONUS_GETTED});

    EXPECT_EQ(claimBonus(game), 1);
    EXPECT_EQ(claimBonus(game), 0);
    EXPECT_EQ(events.take().size(), 1U);
    EXPECT_EQ(game.dialogs.waitScreenHolds, 0);
    EXPECT_FALSE(DailyBonusHelper::getInstance().isAvailable());

    game.restart(ONE_DAY);
    EXPECT_EQ(User::instance().getUserValue(today.item), before + today.count);
    EXPECT_EQ(DailyBonusHelper::getInstance().check(), nullptr);
}

TEST(DailyBonusHelperTest, aGameWithoutAServerGivesABonusEveryDay) {
    HeadlessPlayer game({.addPorts = [](context::AppContext&) { engine::Engine::current().web().cutOff(); }});
    game.win(1);
    for (const int expectedDay : {0, 1, 2, 3, 4, 5, 6, 0}) {
        const Ref<DailyBonusData> track = DailyBonusHelper::getInstance().check();
        ASSERT_NE(track, nullptr);
        EXPECT_EQ(track->current, expectedDay);
        EXPECT_EQ(claimBonus(game), 1);
        game.restart(ONE_DAY);
    }
}

TEST(DailyBonusHelperTest, nothingIsOfferedAtLevelOneOrFromABrokenTrack) {
    const char* const cases[] = {
        R"(, "counters": {}, "levels": [])",
        R"(, "counters": {}, "dailyBonus": {"current": 1, "bonuses": [{"item": "coins"}]})",
        R"(, "lastLogin": 1, "dailyBonus": {"current": 0, "bonuses": []})",
    };
    for (const char* entries : cases) {
        HeadlessPlayer game(onThirdDay(entries));
        DailyBonusHelper::onUserSynced();
        EXPECT_EQ(DailyBonusHelper::getInstance().check(), nullptr) << entries;
    }
}

}  // namespace
}  // namespace game::player
