/*
 * Turns a server time in seconds into the season or the Monday-based week around it. Times become
 * whole UTC days, the calendar arithmetic is done on these, and the bounds go back to seconds.
 * Each span includes its begin and excludes its end.
 */
#include "tools/standInServer/seasons.h"

#include <array>
#include <chrono>

namespace game::stand_in {

using namespace std::chrono;

namespace {

/// The Gregorian calendar's Easter Sunday.
sys_days easterOf(int year) {
    const int moonYear = year % 19;
    const int century = year / 100;
    const int skipped = century - century / 4;
    const int moon = (19 * moonYear + skipped - (8 * century + 13) / 25 + 15) % 30;
    // Lowers 29 to 28, and 28 to 27 if moonYear is above 10, so Easter never falls after April 25.
    // For 2024, fullMoon is 4 and weekday 1, which gives March 31.
    const int fullMoon = moon - moon / 28 * (1 - 29 / (moon + 1) * ((21 - moonYear) / 11));
    const int weekday = (year + year / 4 + fullMoon + 2 - skipped) % 7;
    return sys_days(std::chrono::year(year) / March / 28) + days(fullMoon - weekday);
}

int64_t toSeconds(sys_days day) {
    return duration_cast<seconds>(day.time_since_epoch()).count();
}

sys_days dayOf(int64_t time) {
    return floor<days>(sys_seconds(seconds(time)));
}

}  // namespace

std::optional<Season> findSeason(int64_t time) {
    const int thisYear = static_cast<int>(year_month_day(dayOf(time)).year());
    for (const int year : {thisYear - 1, thisYear}) {  // the new year is greeted from the old one on
        const auto starting = [year](month month, int day) { return sys_days(std::chrono::year(year) / month / day); };
        struct Span {
            const char* name;
            sys_days begin;
            int length;
        };
        // Christmas ends as NewYear begins. No spans overlap, so their order here doesn't matter.
        const Span spans[] = {
            {"StValentinesDay", starting(February, 9), 7},  {"Easter", easterOf(year) - days(4), 7},
            {"IndependenceDay", starting(July, 1), 7},      {"Halloween", starting(October, 26), 7},
            {"ThanksgivingDay", starting(November, 22), 7}, {"Christmas", starting(December, 20), 9},
            {"NewYear", starting(December, 29), 7},
        };
        for (const Span& span : spans) {
            if (const Season season{span.name, toSeconds(span.begin), toSeconds(span.begin + days(span.length))};
                season.begin <= time && time < season.end) {
                return season;
            }
        }
    }
    return std::nullopt;
}

Week::Week(int64_t time) {
    const sys_days today = dayOf(time);
    // The difference is 0 to 6 days, so a Sunday goes back six days, not forward one.
    const sys_days monday = today - (weekday(today) - Monday);
    begin = toSeconds(monday);
    end = toSeconds(monday + days(7));
}

}  // namespace game::stand_in
