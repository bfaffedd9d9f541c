#pragma once

#include <ctime>
#include <string>

namespace game::player {

/// The date and the time of day in the device's time zone, for a time in milliseconds since 1970-01-01 UTC. Times
/// outside the years 1970 to 9999, which only a damaged record holds, count as the nearer end of that range.
std::tm localDate(double timeMs);

/// The start of a day in the device's time zone, in seconds: of the day that the given time, in seconds, lies in, or of
/// one so many days later.
int64_t localMidnight(int64_t time, int daysLater = 0);

/// The date by the device's own clock, as "2021-03-05".
std::string todayOnDevice();

}  // namespace game::player
