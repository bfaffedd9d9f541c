#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

/// Keeps the game on the server's clock, because the player can set the device's. Lives, bonuses, events and offers
/// are all judged by it. It holds one number, the server's lead over the device, which "sync.time" sets, later replies
/// can only raise, and the preferences keep for starts without a connection.
///
/// Times count from 1970-01-01 UTC. "Local" dates are those of the device's time zone.
class TimeUtil : public Object {
public:
    static constexpr int SECONDS_IN_DAY = 86'400;

    static TimeUtil& instance();

    // The device's clock.

    static double localTime();  ///< in milliseconds
    static double localTimeSeconds() { return localTime() / 1000; }
    static double getUTCTime() { return localTime(); }

    // The server's clock.

    double diffWithServerTimeMs() const { return _diffWithServerTimeMs; }
    double serverTimeMs() const { return localTime() + _diffWithServerTimeMs; }
    double serverTimeSeconds() const { return serverTimeMs() / 1000; }
    int64_t wholeServerSeconds() const { return nowPlusDelta(0); }

    /// Takes the whole reply of "sync.time". A reply made offline restores the last difference that was stored.
    void setDiffWithServerTimeMs(const Value& data);
    /// Takes the server time of any later reply. Server time never goes back by this.
    void updateWithServerTimeMs(double newServerTime);
    /// Keeps server time where it was after the device's clock jumped by so many milliseconds.
    void timeChanged(double timeDiff);

    // The calendar.

    /// The local weekday of server time, from Monday 1 to Sunday 7.
    int dayOfWeek() const { return dayOfWeekFromTime(serverTimeSeconds()); }
    static int dayOfWeekFromTime(double timeSeconds);
    /// The start of the current UTC day, in seconds.
    int64_t beginOfDay() const;
    /// The start of the current day in the server's time zone, in seconds.
    int64_t getServerMidnightTime() const;
    /// How many days lie between the starts of two days, in seconds, of which each may be of another time zone: until
    /// the first sync, the server's is only assumed.
    static int daysBetween(int64_t earlier, int64_t later);
    /// The local week of the year; 0 stands for now. Weeks begin on Sunday, and week 1 contains 1 January.
    int weekNumber(double unixTimeMs = 0) const;
    /// Which of four rotating weeks it is, from 1 to 4.
    int weekNumberMod4(double unixTimeMs = 0) const { return (weekNumber(unixTimeMs) - 1) % 4 + 1; }
    /// Server time in seconds, moved by the given span.
    int64_t nowPlusDelta(int seconds, int minutes = 0, int hours = 0, int days = 0) const;
    /// Negative once that time, in seconds, has passed.
    int secondsUntil(int64_t time) const;
    /// Both bounds are included.
    bool isServerTimeSecondsBetween(int64_t timeSecondsFrom, int64_t timeSecondsTo) const;
    /// Whether two times, in milliseconds, fall on the same local date.
    static bool isDaysEqual(double timeMs1, double timeMs2);

    // Durations, with their units in the player's language.

    static int secToMinutes(int seconds) { return seconds / 60; }
    static int secToHours(int seconds) { return secToMinutes(seconds) / 60; }
    static int secToDays(int seconds) { return secToHours(seconds) / 24; }

    /// The two largest units: "1d : 1h", or "1d:1h" when short.
    static std::string formatDynamicDate(int seconds, std::string_view lang = "en", bool isShort = false);
    /// "25:01:01".
    static std::string formatDynamicDateNumbers(int seconds) { return formatHMS(seconds, false); }
    /// "00:05:09", or "05:09" when compact.
    static std::string formatHMS(int seconds, bool compact = false);
    /// One unit with its fraction: "1.5 m".
    static std::string secondToStringShort(int seconds);
    /// "5 minutes 30s" below an hour, "2 hours 5 minutes" from then on; short units follow their number directly.
    static std::string secondToString(int seconds, bool isShortMinutes = false, bool isShortHours = false);

    /// Translation keys of a unit's forms for one, a few and many.
    using PluralKeys = std::array<std::string_view, 3>;
    static constexpr PluralKeys DAYS = {"day", "day_genitive", "day_genitive_plural"};
    static constexpr PluralKeys HOURS = {"hour", "hour_genitive", "hour_genitive_plural"};
    static constexpr PluralKeys MINUTES = {"minute", "minute_genitive", "minute_genitive_plural"};
    static constexpr PluralKeys SECONDS = {"second", "second_genitive", "second_genitive_plural"};
    static std::string_view choosePluralKey(int amount, const PluralKeys& variants);

private:
    void restoreStoredDifference();

    double _diffWithServerTimeMs = 0;
    /// Milliseconds by which the server's time zone is ahead of UTC.
    double _serverTimeZoneOffset = 0;
};

}  // namespace game::player
