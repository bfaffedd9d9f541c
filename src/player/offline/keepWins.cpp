#include "player/offline/keepWins.h"

#include <algorithm>
#include <initializer_list>

#include "match3/levels/LocationManager.h"
#include "player/offline/NumberedRecords.h"

namespace game::player {

namespace {

/// Whether the known record of a level or location has more stars, say, than the received one.
bool hasMore(const Value& known, const Value& received, std::initializer_list<const char*> achievements) {
    constexpr int MOST_STARS = 3;
    const auto amount = [](const Value& value) {
        const int number = value.asBool() ? 1 : value.asInt();
        return number > MOST_STARS ? 0 : number;
    };
    return std::ranges::any_of(achievements,
                               [&](const char* key) { return amount(known[key]) > amount(received[key]); });
}

/// Puts the known record in the place of the received one, to be uploaded with the next sync.
void keepRecord(NumberedRecords& records, const Value& known) {
    Value record = known.clone();
    record.set(NumberedRecords::NEED_SYNC, true);
    records.put(record);
}

}  // namespace

bool keepWins(const Value& known, const Value& received) {
    bool lacksWins = false;
    const match3::LocationManager& map = match3::LocationManager::getInstance();
    NumberedRecords levels("level");
    levels.assign(received["levels"]);
    for (const Value& record : known["levels"].items()) {
        const int number = record["level"].asInt();
        const auto location = map.getLocationFromLevel(number, true);
        if (!location || location->isEvent) {
            continue;
        }
        const Value other = levels.find(number);
        const bool isBetter = hasMore(record, other, {"star", "completed"});
        if (isBetter || other.isNull()) {  // the last win has opened a level
            keepRecord(levels, record);
        }
        lacksWins |= isBetter;
    }
    NumberedRecords locations("location");
    locations.assign(received["locations"]);
    for (const Value& record : known["locations"].items()) {
        const int number = record["location"].asInt();
        if (map.isLocationExist(number) && !map.getLocationById(number)->isEvent &&
            hasMore(record, locations.find(number), {"opened", "completed"})) {
            keepRecord(locations, record);
            lacksWins = true;
        }
    }
    return lacksWins;
}

}  // namespace game::player
