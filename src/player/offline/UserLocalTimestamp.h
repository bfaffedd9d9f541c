#pragma once

#include <string>

#include "platform/base/Value.h"

namespace game::player {

/// Writes server times and dates into the records of answers that are made offline. Maps are changed in place. Times
/// are in milliseconds, and a negative one stands for now. Dates are those of the device's time zone.
struct UserLocalTimestamp {
    UserLocalTimestamp() = delete;

    static constexpr double NOW = -1;

    /// The time as records hold it: rounded to whole milliseconds.
    static double stamp(double timeMs = NOW);

    /// Sets "livesRestored" in a whole reply, a user record or a lives map.
    static void updateLivesRestored(Value data, double timeMs = NOW);

    /// Set the date on which a record was added. False, with an error logged, for anything but a map.
    static bool updateLocationAdded(Value location, double timeMs = NOW);
    static bool updateLevelAdded(Value level, double timeMs = NOW);
    /// The same for all records of a reply or a user record. True when at least one was stamped.
    static bool updateAllLocationsAdded(Value data, double timeMs = NOW);
    static bool updateAllLevelsAdded(Value data, double timeMs = NOW);

    /// "2021-03-05".
    static std::string getMysqlDateFromTimestamp(double timeMs = NOW);
    /// "2021-03-05 09:07:03".
    static std::string getMysqlDateTimeFromTimestamp(double timeMs = NOW);
};

}  // namespace game::player
