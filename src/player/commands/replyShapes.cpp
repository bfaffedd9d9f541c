/*
 * Tests the shape of replies without touching the player. The first three tests build on each
 * other: the diff test covers the container types, the user-data test adds two numbers, and the
 * whole-record test also demands the main parts. The login and configuration tests stand apart.
 */
#include "player/commands/replyShapes.h"

#include <algorithm>
#include <exception>

#include "match3/levels/LocationManager.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

namespace {

constexpr const char* MAP_ENTRIES[] = {"currency",       "lives",          "boosters",           "counters",
                                       "ended",          "openedLv",       "openedBonusLv",      "location",
                                       "rewardLocation", "analyticsFlags", "rewardBonusLocation"};
constexpr const char* RECORD_LISTS[] = {"levels", "locations", "changedLv"};

/// An empty list also counts: servers write empty maps that way.
bool isMapOrNothing(const Value& value) {
    return value.isNull() || value.isMap() || (value.isList() && value.size() == 0);
}

// An empty list passes, but one null or plain value among the records fails the whole list.
bool isRecordListOrNothing(const Value& value) {
    return value.isNull() || (value.isList() && std::ranges::all_of(value.items(), &Value::isMap));
}

}  // namespace

bool isWellFormedDiff(const Value& diff) {
    return std::ranges::all_of(MAP_ENTRIES, [&](const char* key) { return isMapOrNothing(diff[key]); }) &&
           std::ranges::all_of(RECORD_LISTS, [&](const char* key) { return isRecordListOrNothing(diff[key]); });
}

bool isWellFormedUserData(const Value& response) {
    // An absent currency passes, but one that is present needs a numeric "coins": {"currency": {}}
    // is refused.
    return isWellFormedDiff(response) && (!response.has("currency") || response["currency"]["coins"].isNumber()) &&
           (!response.has("lives") || response["lives"]["lives"].isNumber());
}

bool isWholeUserRecord(const Value& response) {
    // The explicit list tests are needed because the diff test lets null through. Empty lists
    // still pass.
    return isWellFormedUserData(response) && response.has("currency") && response.has("lives") &&
           response["levels"].isList() && response["locations"].isList();
}

bool isUsableLogin(const Value& response) {
    const std::string& server = response["apiHost"].asString();
    return (server.starts_with("http://") || server.starts_with("https://")) && !response["token"].asString().empty() &&
           shell::ApplicationConfig::runTypeOf(response) == shell::PlatformInfo::MOBILE;
}

bool isUsableConfiguration(const Value& response) {
    // A map of its own keeps this trial parse out of the LocationManager that the game plays on.
    match3::LocationManager map;
    try {
        match3::M3LevelCycleConfig cycle;
        cycle.parse(response["levelCycle"]);
        map.parseLocations(response["locations"].items(), cycle);
    } catch (const std::exception&) {
        return false;
    }
    // The existence test has to come first, as the location's pointer is used right after it.
    return map.isLocationExist(1) && map.getLocationById(1)->hasLevel(1);
}

}  // namespace game::player
