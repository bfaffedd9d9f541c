#include "services/text/T.h"

#include <gmock/gmock.h>

#include "player/time/TimeUtil.h"
#include "tests/player/HeadlessPlayer.h"
#include "tests/player/time/TimeZone.h"

namespace game::player {
namespace {

using test::HeadlessPlayer;

constexpr double HOUR_MS = 3'600'000;
constexpr double DAY_MS = 24 * HOUR_MS;
constexpr double NOON = HeadlessPlayer::START_TIME_MS;

void syncWithServer(double leadMs, double offsetMs = 0) {
    const double now = TimeUtil::localTime();
    TimeUtil::instance().setDiffWithServerTimeMs(Value::map(
        {{"response", Value::map({{"clientTime", now}, {"serverTime", now + leadMs}, {"offset", offsetMs}})}}));
}

TEST(TimeUtilTest, laterRepliesOnlyMoveServerTimeForward) {
    HeadlessPlayer game;
    TimeUtil& time = TimeUtil::instance();
    syncWithServer(5000);
    time.updateWithServerTimeMs(NOON + 4000);
    EXPECT_EQ(time.serverTimeMs(), NOON + 5000);
    time.updateWithServerTimeMs(NOON + 6000);
    EXPECT_EQ(time.serverTimeMs(), NOON + 6000);

    game.skipTime(100);
    time.timeChanged(100'000);
    EXPECT_EQ(time.serverTimeMs(), NOON + 6000);
}

TEST(TimeUtilTest, anOfflineStartGoesByTheLastSyncAlsoWithClocksMonthsApart) {
    HeadlessPlayer game;
    EXPECT_EQ(TimeUtil::instance().diffWithServerTimeMs(), 0);
    EXPECT_EQ(TimeUtil::instance().getServerMidnightTime(), (NOON - 8 * HOUR_MS) / 1000);  // UTC-4 until a sync

    syncWithServer(-90 * DAY_MS, 13 * HOUR_MS);
    game.restart();
    EXPECT_EQ(TimeUtil::instance().diffWithServerTimeMs(), -90 * DAY_MS);
    EXPECT_EQ(TimeUtil::instance().getServerMidnightTime(), (NOON - 90 * DAY_MS - HOUR_MS) / 1000);
}

TEST(TimeUtilTest, weeksAndWeekdaysAreThoseOfTheDevicesZone) {
    const test::TimeZone zone("<+13>-13");
    HeadlessPlayer game;  // Saturday, 01:00 there
    const TimeUtil& time = TimeUtil::instance();
    EXPECT_EQ(time.dayOfWeek(), 6);
    EXPECT_EQ(TimeUtil::dayOfWeekFromTime((NOON + DAY_MS) / 1000), 7);
    EXPECT_EQ(time.beginOfDay(), (NOON - 12 * HOUR_MS) / 1000);

    EXPECT_EQ(time.weekNumber(), 10);
    EXPECT_EQ(time.weekNumber(NOON + 23 * HOUR_MS - 1000), 10);
    EXPECT_EQ(time.weekNumber(NOON + 23 * HOUR_MS), 11);  // Sunday, 00:00
    EXPECT_EQ(time.weekNumberMod4(NOON + 14 * DAY_MS), 4);
    EXPECT_EQ(time.weekNumberMod4(NOON + 21 * DAY_MS), 1);
    EXPECT_EQ(time.weekNumber(NOON + 301 * DAY_MS), 1);  // 2022-01-01

    const int64_t now = time.nowPlusDelta(0);
    EXPECT_EQ(time.nowPlusDelta(1, 1, 1, 1) - now, 90'061);
    EXPECT_TRUE(time.isServerTimeSecondsBetween(now, now));
    EXPECT_FALSE(time.isServerTimeSecondsBetween(now + 1, now + 2));
}

TEST(TimeUtilTest, formatsDurations) {
    test::Player player;
    services::T::init(R"({"ver": "0.8", "id": "en", "translations": {
        "timeUnit_days": "d", "timeUnit_hours": "h", "timeUnit_minutes": "m", "timeUnit_seconds": "s",
        "timeUnit_hour": "hour", "timeUnit_hour_genitive_plural": "hours",
        "timeUnit_minute": "minute", "timeUnit_minute_genitive_plural": "minutes"}})",
                      "en");
    const std::pair<std::string, const char*> cases[] = {
        {TimeUtil::formatDynamicDate(90'061), "1d : 1h"},
        {TimeUtil::formatDynamicDate(3600, "en", true), "1h:0m"},
        {TimeUtil::formatDynamicDate(61, "ja", true), "1m 1s"},
        {TimeUtil::formatDynamicDate(59), "59s"},
        {TimeUtil::formatDynamicDateNumbers(90'061), "25:01:01"},
        {TimeUtil::formatHMS(309, true), "05:09"},
        {TimeUtil::formatHMS(309, false), "00:05:09"},
        {TimeUtil::formatHMS(36'000, true), "10:00:00"},
        {TimeUtil::secondToStringShort(90), "1.5 m"},
        {TimeUtil::secondToStringShort(7200), "2 h"},
        {TimeUtil::secondToString(330), "5 minutes 30s"},
        {TimeUtil::secondToString(300, true), "5m"},
        {TimeUtil::secondToString(3659), "1 hour"},
        {TimeUtil::secondToString(7260), "2 hours 1 minute"},
        {TimeUtil::secondToString(7260, true, true), "2h 1m"},
    };
    for (const auto& [text, expected] : cases) {
        EXPECT_EQ(text, expected);
    }
}

TEST(TimeUtilTest, choosesPluralFormsByTheRulesOfTheLanguage) {
    test::Player player;
    const struct {
        const char* lang;
        const char* form;
        std::vector<int> amounts;
    } cases[] = {{"ru", "one", {1, 21, 101}},
                 {"ru", "few", {2, 3, 4, 22, 104}},
                 {"ru", "many", {0, 5, 11, 12, 14, 15, 111}},
                 {"en", "one", {1}},
                 {"en", "many", {0, 2, 5, 11, 21, 101}}};
    for (const auto& [lang, form, amounts] : cases) {
        services::T::init(R"({"ver": "0.8", "id": "any", "translations": {}})", lang);
        for (const int amount : amounts) {
            EXPECT_EQ(TimeUtil::choosePluralKey(amount, {"one", "few", "many"}), form) << lang << amount;
        }
    }
}

}  // namespace
}  // namespace game::player
