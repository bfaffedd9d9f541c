#include "player/time/TimeUtil.h"

#include <fmt/format.h>

#include <cmath>

#include "platform/base/Numbers.h"
#include "platform/base/clampedSum.h"
#include "platform/context/AppContext.h"
#include "platform/engine/Clock.h"
#include "platform/engine/Engine.h"
#include "platform/util/Cc.h"
#include "platform/util/Sprintf.h"
#include "player/time/localDate.h"
#include "services/storage/LocalData.h"
#include "services/text/T.h"

namespace game::player {

using services::LocalData;

namespace {

constexpr const char* TIME_CHANNEL = "TimeDiff";
constexpr const char* STORED_DIFF = "timeDiff";
constexpr const char* STORED_OFFSET = "timeZoneOffset";
constexpr double DEFAULT_OFFSET_MS = -4 * 3600 * 1000;

std::string timeUnit(std::string_view key) {
    return services::T::domainText("timeUnit", key);
}

/// "5m" with the short unit, "5 minutes" with the long one.
std::string withUnit(int amount, bool isShort, std::string_view shortKey, const TimeUtil::PluralKeys& longKeys) {
    return isShort ? fmt::format("{}{}", amount, timeUnit(shortKey))
                   : fmt::format("{} {}", amount, timeUnit(TimeUtil::choosePluralKey(amount, longKeys)));
}

}  // namespace

TimeUtil& TimeUtil::instance() {
    return context::AppContext::get<TimeUtil>();
}

double TimeUtil::localTime() {
    return static_cast<double>(engine::Engine::current().clock().utcMilliseconds());
}

void TimeUtil::setDiffWithServerTimeMs(const Value& data) {
    const Value& response = data["response"];
    if (data.has("local") || !response["serverTime"].isNumber()) {
        restoreStoredDifference();
        return;
    }
    const double now = localTime();
    const double serverTime = response["serverTime"].asDouble();
    Cc::logch(TIME_CHANNEL, fmt::format("time sync: server time:{} request duration:{}", numberToText(serverTime),
                                        numberToText(now - response["clientTime"].asDouble())));
    _diffWithServerTimeMs = serverTime - now;
    _serverTimeZoneOffset = response["offset"].asDouble();
    // Stored as text: an int of milliseconds would overflow once the clocks are 25 days apart.
    LocalData::getInstance().setFloat(STORED_DIFF, std::trunc(_diffWithServerTimeMs));
    LocalData::getInstance().setInt(STORED_OFFSET, toInt(_serverTimeZoneOffset));
    Cc::logch(TIME_CHANNEL, "with server: " + numberToText(_diffWithServerTimeMs));
}

void TimeUtil::restoreStoredDifference() {
    const LocalData& stored = LocalData::getInstance();
    _diffWithServerTimeMs = stored.getFloat(STORED_DIFF);
    _serverTimeZoneOffset = stored.has(STORED_OFFSET) ? stored.getInt(STORED_OFFSET) : DEFAULT_OFFSET_MS;
    Cc::logch(TIME_CHANNEL, "with local: " + numberToText(_diffWithServerTimeMs));
}

void TimeUtil::updateWithServerTimeMs(double newServerTime) {
    const double difference = newServerTime - localTime();
    if (difference > _diffWithServerTimeMs) {
        _diffWithServerTimeMs = difference;
        Cc::logch(TIME_CHANNEL, "time sync: server time: " + numberToText(newServerTime));
        Cc::logch(TIME_CHANNEL, "with server: " + numberToText(difference));
    }
}

void TimeUtil::timeChanged(double timeDiff) {
    _diffWithServerTimeMs -= timeDiff;
    Cc::logch(TIME_CHANNEL, "system time changed!! diff: " + numberToText(timeDiff));
}

int TimeUtil::dayOfWeekFromTime(double timeSeconds) {
    const int sinceSunday = localDate(timeSeconds * 1000).tm_wday;
    return sinceSunday == 0 ? 7 : sinceSunday;
}

int64_t TimeUtil::beginOfDay() const {
    return toInt64(serverTimeSeconds()) / SECONDS_IN_DAY * SECONDS_IN_DAY;
}

int64_t TimeUtil::getServerMidnightTime() const {
    constexpr double DAY_MS = SECONDS_IN_DAY * 1000.0;
    const double midnightInZone = std::floor((serverTimeMs() + _serverTimeZoneOffset) / DAY_MS) * DAY_MS;
    return toInt64(std::floor((midnightInZone - _serverTimeZoneOffset) / 1000));
}

int TimeUtil::daysBetween(int64_t earlier, int64_t later) {
    return toInt(std::round((static_cast<double>(later) - static_cast<double>(earlier)) / SECONDS_IN_DAY));
}

int TimeUtil::weekNumber(double unixTimeMs) const {
    const std::tm date = localDate(unixTimeMs == 0 ? serverTimeMs() : unixTimeMs);
    return (date.tm_yday + 6 - date.tm_wday) / 7 + 1;
}

int64_t TimeUtil::nowPlusDelta(int seconds, int minutes, int hours, int days) const {
    return toInt64(std::trunc(serverTimeSeconds()) + seconds + 60.0 * minutes + 3600.0 * hours + 86'400.0 * days);
}

int TimeUtil::secondsUntil(int64_t time) const {
    return toInt(static_cast<double>(clampedSum(time, -wholeServerSeconds())));
}

bool TimeUtil::isServerTimeSecondsBetween(int64_t timeSecondsFrom, int64_t timeSecondsTo) const {
    const int64_t now = wholeServerSeconds();
    return timeSecondsFrom <= now && now <= timeSecondsTo;
}

bool TimeUtil::isDaysEqual(double timeMs1, double timeMs2) {
    const std::tm date1 = localDate(timeMs1);
    const std::tm date2 = localDate(timeMs2);
    return date1.tm_year == date2.tm_year && date1.tm_yday == date2.tm_yday;
}

std::string TimeUtil::formatDynamicDate(int seconds, std::string_view lang, bool isShort) {
    const std::pair<int, std::string_view> parts[] = {{secToDays(seconds), "days"},
                                                      {secToHours(seconds) % 24, "hours"},
                                                      {secToMinutes(seconds) % 60, "minutes"},
                                                      {seconds % 60, "seconds"}};
    const auto text = [&](size_t index) {
        return fmt::format("{}{}", parts[index].first, timeUnit(parts[index].second));
    };
    const char* separator = lang == "ja" ? " " : isShort ? ":" : " : ";
    const size_t last = std::size(parts) - 1;
    for (size_t index = 0; index < last; ++index) {
        if (parts[index].first >= 1) {
            return text(index) + separator + text(index + 1);
        }
    }
    return text(last);
}

std::string TimeUtil::formatHMS(int seconds, bool compact) {
    const int hours = secToHours(seconds);
    const int minutes = secToMinutes(seconds) % 60;
    return compact && hours == 0 ? Sprintf::format("%02d:%02d", {minutes, seconds % 60})
                                 : Sprintf::format("%02d:%02d:%02d", {hours, minutes, seconds % 60});
}

std::string TimeUtil::secondToStringShort(int seconds) {
    return seconds < 3600 ? fmt::format("{} {}", numberToText(seconds / 60.0), timeUnit("minutes"))
                          : fmt::format("{} {}", numberToText(seconds / 3600.0), timeUnit("hours"));
}

std::string TimeUtil::secondToString(int seconds, bool isShortMinutes, bool isShortHours) {
    const int hours = secToHours(seconds);
    const int minutes = secToMinutes(seconds) % 60;
    const std::string minutesText = withUnit(minutes, isShortMinutes, "minutes", MINUTES);
    if (hours < 1) {
        return seconds % 60 < 1 ? minutesText : minutesText + " " + withUnit(seconds % 60, true, "seconds", SECONDS);
    }
    const std::string hoursText = withUnit(hours, isShortHours, "hours", HOURS);
    return minutes < 1 ? hoursText : hoursText + " " + minutesText;
}

std::string_view TimeUtil::choosePluralKey(int amount, const PluralKeys& variants) {
    if (services::T::currentLang() == "en") {
        return variants[amount == 1 ? 0 : 2];
    }
    const int lastDigit = amount % 10;
    const bool isTeen = amount % 100 / 10 == 1;
    if (isTeen || lastDigit < 1 || lastDigit > 4) {
        return variants[2];
    }
    return variants[lastDigit == 1 ? 0 : 1];
}

}  // namespace game::player
