/*
 * Stamps times and dates into location, level and lives maps. Each public call accepts a time or
 * NOW, and stamp() turns either into whole milliseconds. The calls for whole lists unwrap the
 * reply, then run the stamp for a single record over its items.
 */
#include "player/offline/UserLocalTimestamp.h"

#include <fmt/format.h>

#include <cmath>

#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/time/TimeUtil.h"
#include "player/time/localDate.h"

namespace game::player {

namespace {

bool isMapToStamp(const Value& data, std::string_view operation) {
    if (!data.isMap()) {
        Cc::error(fmt::format("UserLocalTimestamp :: {} : param `data` is null!", operation));
    }
    return data.isMap();
}

Value withoutReplyWrapper(Value data) {
    return data.has("response") ? data.edit("response") : data;
}

bool stampAll(Value data, std::string_view listKey, std::string_view operation, bool (*stampOne)(Value, double),
              double timeMs) {
    if (!isMapToStamp(data, operation)) {
        return false;
    }
    Value records = withoutReplyWrapper(data).edit(listKey);
    if (!records.isList()) {
        Cc::error(fmt::format("UserLocalTimestamp :: {} : no {} found in `data`!", operation, listKey));
        return false;
    }
    bool stamped = false;
    for (Value& record : records.editItems()) {
        // The operator doesn't short-circuit, so later records are still stamped after a success,
        // and one unusable item doesn't stop the rest.
        stamped |= stampOne(record, timeMs);
    }
    return stamped;
}

}  // namespace

double UserLocalTimestamp::stamp(double timeMs) {
    // Only negative times are replaced, so 0 stays 0, and 1234.5 becomes 1235.
    return std::floor((timeMs < 0 ? TimeUtil::instance().serverTimeMs() : timeMs) + 0.5);
}

void UserLocalTimestamp::updateLivesRestored(Value data, double timeMs) {
    constexpr const char* KEY = "livesRestored";
    Value record = withoutReplyWrapper(data);
    // In a user record "lives" is a map and the stamp belongs inside it. In a lives map the same
    // key holds the count, so the map itself is used, as it is when it already has the stamp.
    Value lives = record["lives"].isMap() && !record.has(KEY) ? record.edit("lives") : record;
    if (!isMapToStamp(lives, "updateLivesRestored")) {
        return;
    }
    const double time = stamp(timeMs);
    Cc::log(fmt::format("UserLocalTimestamp :: updateLivesRestored : {} => {}", toInt64(lives[KEY].asDouble() / 1000),
                        toInt64(time / 1000)));
    lives.set(KEY, time);
}

bool UserLocalTimestamp::updateLocationAdded(Value location, double timeMs) {
    if (!isMapToStamp(location, "updateLocationAdded")) {
        return false;
    }
    const double time = stamp(timeMs);
    // The date is made from the stamped time and not from the argument, so that "added" and
    // "addedMs" describe the same moment even for NOW.
    const std::string date = getMysqlDateFromTimestamp(time);
    Cc::log(fmt::format("UserLocalTimestamp :: updateLocationAdded : #{} : {} => {}, {} => {}",
                        location["location"].toText(), location["added"].toText(), date, location["addedMs"].toText(),
                        numberToText(time)));
    location.set("added", date);
    location.set("addedMs", time);
    return true;
}

bool UserLocalTimestamp::updateLevelAdded(Value level, double timeMs) {
    if (!isMapToStamp(level, "updateLevelAdded")) {
        return false;
    }
    level.set("added", getMysqlDateFromTimestamp(timeMs));
    return true;
}

bool UserLocalTimestamp::updateAllLocationsAdded(Value data, double timeMs) {
    return stampAll(data, "locations", "updateAllLocationsAdded", updateLocationAdded, timeMs);
}

bool UserLocalTimestamp::updateAllLevelsAdded(Value data, double timeMs) {
    return stampAll(data, "levels", "updateAllLevelsAdded", updateLevelAdded, timeMs);
}

std::string UserLocalTimestamp::getMysqlDateFromTimestamp(double timeMs) {
    const std::tm date = localDate(stamp(timeMs));
    // The tm fields count years from 1900 and months from 0: 121, 2 and 5 give "2021-03-05".
    return fmt::format("{}-{:02}-{:02}", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
}

std::string UserLocalTimestamp::getMysqlDateTimeFromTimestamp(double timeMs) {
    // The time is fixed once for both parts. Reading the clock twice around midnight could join
    // one day's date with the other day's hour.
    const double time = stamp(timeMs);
    const std::tm date = localDate(time);
    return fmt::format("{} {:02}:{:02}:{:02}", getMysqlDateFromTimestamp(time), date.tm_hour, date.tm_min, date.tm_sec);
}

}  // namespace game::player
