/*
 * Works out how long a run lasts and when an event may next start, from the dates, weekdays and
 * week numbers in its definition. The start search first applies the begin date, then moves on to
 * a matching day, and compares with the end date last, because the move can carry the time past
 * it.
 */
#include "player/events/eventCalendar.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/Numbers.h"
#include "platform/base/clampedSum.h"
#include "platform/util/Cc.h"
#include "player/events/GameEventsManager.h"
#include "player/time/TimeUtil.h"
#include "player/time/localDate.h"

namespace game::player {

namespace {

/// The time itself on a day that the requirements accept, else the start of the next such day. Days are those of the
/// device's time zone, by which the requirements are checked too.
int64_t firstMatchingDay(int64_t time, const GlobalRequirementItem& days, const GlobalRequirementItem* weeks) {
    // Limits the search, so that requirements which no day meets can't keep it running.
    constexpr int mostTries = 60;
    const auto accepts = [&](int64_t when) {
        const auto seconds = static_cast<double>(when);
        // The weekday is asked for in seconds and the week number in milliseconds. Without a week
        // requirement any week will do.
        return days.checkValueIsEqual(TimeUtil::dayOfWeekFromTime(seconds)) &&
               (!weeks || weeks->checkValueIsEqual(TimeUtil::instance().weekNumberMod4(seconds * 1000)));
    };
    int64_t found = time;
    for (int day = 1; day <= mostTries && !accepts(found); ++day) {
        // Each try counts from the original time. From Wednesday 15:00 with Friday required, day 1
        // gives Thursday 00:00, which is refused, and day 2 gives Friday 00:00.
        found = localMidnight(time, day);
    }
    return found;
}

}  // namespace

int calcDurationForEvent(const GameEventData& definition) {
    const TimeUtil& time = TimeUtil::instance();
    const auto isToday = [&](const GlobalRequirementItem& item) {
        return item.type == GlobalRequirementItem::DAY_OF_WEEK && item.value == time.dayOfWeek();
    };
    // Only a run whose required weekday is today gets shortened. Tournaments and events without
    // duration keep the configured value.
    if (definition.duration == 0 || definition.isTournamentEvent() ||
        std::ranges::none_of(definition.requirements.requirements, isToday)) {
        return definition.duration;
    }
    // The start of today lies in the past, so the second term is negative. At 10:00 a duration of
    // 86400 becomes 86400 - 36000 = 50400 seconds.
    return clampedSum(definition.duration, time.secondsUntil(localMidnight(time.wholeServerSeconds())));
}

std::optional<int64_t> findNextStart(const GameEventData& definition, int64_t earliest) {
    const GlobalRequirements& requirements = definition.requirements;
    // A dateBegin of 0 sets no lower limit.
    int64_t time = definition.dateBegin > 0 ? std::max(earliest, definition.dateBegin) : earliest;
    if (const GlobalRequirementItem* days = requirements.getByType(GlobalRequirementItem::DAY_OF_WEEK)) {
        time = firstMatchingDay(time, *days, requirements.getByType(GlobalRequirementItem::WEEK_NUMBER_MOD4));
    }
    // The end is exclusive: a start exactly at dateEnd is refused. A dateEnd of 0 means no end.
    return definition.dateEnd > 0 && time >= definition.dateEnd ? std::nullopt : std::optional(time);
}

std::optional<int64_t> calcEventNextStartTimeUnixTimeSeconds(const GameEventData& definition, int64_t earliest) {
    const std::optional<int64_t> start = findNextStart(definition, earliest);
    if (!start) {
        Cc::logch(GameEventsManager::CHANNEL, fmt::format("{} will never start again because of dateEnd ({})",
                                                          definition.name, definition.dateEnd));
        return std::nullopt;
    }
    // Used for the log only. A start 129600 seconds away is shown as 1.5 days.
    const double days =
        (static_cast<double>(*start) - TimeUtil::instance().serverTimeSeconds()) / TimeUtil::SECONDS_IN_DAY;
    Cc::logch(GameEventsManager::CHANNEL,
              fmt::format("{} will start at {} - in {} days", definition.name, *start, numberToText(days)));
    return start;
}

}  // namespace game::player
