/*
 * Splits times into calendar fields and builds midnights back from them, both by the C library's
 * rules for the device's time zone.
 */
#include "player/time/localDate.h"

#include <fmt/chrono.h>

#include <algorithm>

#include "platform/base/Numbers.h"
#include "player/time/TimeUtil.h"

namespace game::player {

std::tm localDate(double timeMs) {
    // The start of that year's last UTC day, so that zones ahead of UTC still land in 9999.
    constexpr int64_t END_OF_YEAR_9999 = 253'402'214'400;
    const std::time_t seconds = std::clamp<int64_t>(toInt64(timeMs / 1000), 0, END_OF_YEAR_9999);
    std::tm date{};
    localtime_r(&seconds, &date);
    return date;
}

int64_t localMidnight(int64_t time, int daysLater) {
    const std::tm date = localDate(static_cast<double>(time) * 1000);
    std::tm midnight{};
    midnight.tm_year = date.tm_year;
    midnight.tm_mon = date.tm_mon;
    // Days are counted in the calendar, not as 86400 seconds, so a day of 23 or 25 hours does no
    // harm. mktime carries the excess: 31 January plus 1 becomes 1 February.
    midnight.tm_mday = date.tm_mday + daysLater;
    // Lets mktime find out whether daylight saving applies; 0 would put summer midnights an hour
    // off.
    midnight.tm_isdst = -1;
    return std::mktime(&midnight);
}

std::string todayOnDevice() {
    return fmt::format("{:%F}", localDate(TimeUtil::localTime()));
}

}  // namespace game::player
